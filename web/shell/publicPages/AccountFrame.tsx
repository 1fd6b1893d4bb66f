import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { LoadError } from '../../kit/pageParts/EmptyState';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { useReach } from './useReach';
import './AccountFrame.css';

type AccountFrameProps = {
  frame: RefObject<HTMLIFrameElement | null>;
  url: string;
  title: string;
  isLoading: boolean;
  onLoad: () => void;
};

export function AccountFrame({ frame, url, title, isLoading, onLoad }: AccountFrameProps) {
  const { t } = useTranslation(['login', 'errors', 'guide']);
  const { isOutOfReach, lookNow } = useReach(url);
  if (isOutOfReach) {
    return (
      <div className="account-frame-lost">
        <LoadError title={t('Page not available')} text={t('GUIDE_LOAD_ERROR')} onRetry={lookNow} />
      </div>
    );
  }
  return (
    <>
      {/* A new element for each address: another page in the same one would add to the browser's history. */}
      <iframe key={url} ref={frame} className="account-frame" src={url} title={title} onLoad={onLoad} />
      {isLoading && (
        <div className="account-frame-loading" role="status" aria-live="polite">
          <Skeleton width={120} height={32} />
          <Skeleton width="70%" height={16} />
          <Skeleton width="100%" height={48} />
          <Skeleton width="100%" height={48} />
          <Skeleton width="100%" height={48} />
          <span className="account-frame-message">
            <span className="spinner-wrapper loading" />
            {t('loadingMessage')}
          </span>
        </div>
      )}
    </>
  );
}
