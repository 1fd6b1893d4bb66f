import { useEffect, useEffectEvent, useState, type RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { isAndroid } from '../../core/config';
import { useLoad } from '../../core/requests/useLoad';
import { canReach } from '../../core/service/canReach';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import { LoadError } from '../../kit/pageParts/EmptyState';
import { Skeleton } from '../../kit/waiting/Skeleton';
import './SignInFrame.css';

/** Time for the page in the frame to load, once the server has answered. */
const ANDROID_WAIT_MS = 2_000;

type SignInFrameProps = {
  frame: RefObject<HTMLIFrameElement | null>;
  url: string;
  title: string;
  isLoading: boolean;
  onLoad: () => void;
};

export function SignInFrame({ frame, url, title, isLoading, onLoad }: SignInFrameProps) {
  const { t } = useTranslation(['login', 'errors']);
  const [attempts, setAttempts] = useState(0);
  // Frames don't report errors, so a request checks whether the server responds. The status doesn't matter: some
  // servers refuse the request, although the frame can load.
  const reachability = useLoad([url, attempts] as const, ([address]) =>
    canReach(address, TIMEOUT_MS.signInForm),
  );
  const isReachable = reachability.status === 'answered' && reachability.answer;
  const finishLoading = useEffectEvent(onLoad);
  useEffect(() => {
    if (!isReachable || !isAndroid()) return;
    // On Android, `OpenInAppRedirect` clicks a link to the app. After that, the frame may never fire `load`.
    const timer = setTimeout(() => finishLoading(), ANDROID_WAIT_MS);
    return () => clearTimeout(timer);
  }, [isReachable]);
  return (
    <>
      {/* A new element for each URL: a new `src` would add an entry to the browser's history. */}
      <iframe
        key={`${attempts} ${url}`}
        ref={frame}
        className="sign-in-frame"
        src={url}
        title={title}
        onLoad={onLoad}
      />
      {isLoading && (
        <div className="sign-in-frame-loading" role="status" aria-live="polite">
          <Skeleton width={120} height={32} />
          <Skeleton width="70%" height={16} />
          <Skeleton width="100%" height={48} />
          <Skeleton width="100%" height={48} />
          <Skeleton width="100%" height={48} />
          <span className="sign-in-frame-message">
            <span className="spinner-wrapper loading" />
            {t('loadingMessage')}
          </span>
        </div>
      )}
      {reachability.status === 'answered' && !reachability.answer && (
        <div className="sign-in-frame-lost">
          <LoadError title={t('Page not available')} onRetry={() => setAttempts(attempts + 1)} />
        </div>
      )}
    </>
  );
}
