import {
  createElement,
  useCallback,
  useEffect,
  useLayoutEffect,
  useState,
  type ComponentType,
  type ReactNode,
} from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation } from 'react-router';
import { isDesktopApp } from '../core/config';
import { logError } from '../core/log';
import { LoadError } from '../kit/pageParts/EmptyState';
import { ErrorBoundary } from '../kit/pageParts/ErrorBoundary';
import { fetchPart, type Load } from './modules';
import { reportFailure } from './startUp/renderErrors';
import './loadedPage.css';

/** Loads a component. If it has been loaded before, `Arrived` is set at once. */
export function useComponentLoad<Props>(load: Load<Props>) {
  const [{ isLoading, failures }, setState] = useState({ isLoading: !load.arrived, failures: 0 });

  useLayoutEffect(() => {
    if (!isLoading) return;
    let isMounted = true;
    const finish = (hasFailed: boolean) =>
      isMounted && setState(state => ({ isLoading: false, failures: state.failures + Number(hasFailed) }));
    fetchPart(load).then(
      () => finish(false),
      (error: unknown) => {
        logError('A part of the page could not be loaded:', error);
        reportFailure(error);
        finish(true);
      },
    );
    return () => {
      isMounted = false;
    };
  }, [load, isLoading]);

  const retry = useCallback(() => setState(state => ({ ...state, isLoading: true })), []);
  return { Arrived: load.arrived, isLoading, failures, retry };
}

const FIRST_RETRY_MS = 2_000;
const MAX_RETRY_MS = 60_000;

/** Retries without a click: when a shop opens before its network works, nobody may be at the screen. */
export function useAutomaticRetry(failures: number, retry: () => void) {
  useEffect(() => {
    if (failures === 0) return;
    const pause = Math.min(FIRST_RETRY_MS * 2 ** (failures - 1), MAX_RETRY_MS);
    const timer = setTimeout(retry, pause);
    addEventListener('online', retry);
    return () => {
      clearTimeout(timer);
      removeEventListener('online', retry);
    };
  }, [failures, retry]);
}

/** Reloads the page if the server responds: after a deployment, only a reload gets the names of the new chunks. */
async function reloadIfServed(otherwise: () => void) {
  const isServed = () =>
    fetch(location.href, { cache: 'no-store' }).then(
      ({ ok }) => ok,
      () => false,
    );
  // The desktop application loads the page from a file, which can't be requested.
  if (isDesktopApp() || (await isServed())) location.reload();
  else otherwise();
}

/**
 * Replaces a page or panel that can't be shown; the rest of the page keeps working. With `reloadsPage`, "Try again"
 * reloads the whole page, not only this part.
 */
export function Failure({ onRetry, reloadsPage }: { onRetry: () => void; reloadsPage?: boolean }) {
  const { t } = useTranslation(['errors', 'guide']);
  return (
    <div className="loading-failure">
      <LoadError
        title={t('Page not available')}
        text={t('GUIDE_LOAD_ERROR')}
        onRetry={reloadsPage ? () => void reloadIfServed(onRetry) : onRetry}
        onReturn={onRetry}
      />
    </div>
  );
}

type LoadedOptions = { whileLoading?: ReactNode; isQuiet?: boolean; isFrame?: boolean };

/**
 * Returns a component that loads another one on demand and renders it. With `isQuiet`, a failure shows no error, only
 * `whileLoading`. `isFrame` is for the layout, whose chunk all signed-in pages import: retries reload the whole page,
 * because browsers remember that a chunk has failed to load.
 */
export function loadedComponent<Props extends object>(
  load: Load<Props>,
  { whileLoading = null, isQuiet = false, isFrame = false }: LoadedOptions = {},
): ComponentType<Props> {
  return function Loaded(props) {
    const { pathname } = useLocation();
    const { Arrived, isLoading, failures, retry } = useComponentLoad(load);
    const retryAlone = useCallback(() => (isFrame ? void reloadIfServed(retry) : retry()), [retry]);
    useAutomaticRetry(Arrived ? 0 : failures, retryAlone);
    /**
     * The number of failures at the last click on "Try again". After a click, `whileLoading` replaces the error
     * message; during automatic retries the message stays.
     */
    const [failuresAtClick, setFailuresAtClick] = useState(0);
    if (Arrived) {
      const showFailure = (again: () => void) => (isQuiet ? whileLoading : <Failure onRetry={again} />);
      return (
        <ErrorBoundary fallback={showFailure} resetKey={pathname}>
          {createElement(Arrived, props)}
        </ErrorBoundary>
      );
    }
    if (isQuiet || (isLoading && failures === failuresAtClick)) return whileLoading;
    const retryAfterClick = () => {
      setFailuresAtClick(failures);
      retry();
    };
    return <Failure onRetry={retryAfterClick} reloadsPage={isFrame || failuresAtClick > 0} />;
  };
}
