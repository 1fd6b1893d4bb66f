import { StyleProvider } from '@ant-design/cssinjs';
import { ConfigProvider } from 'antd';
import type { Locale } from 'antd/es/locale';
import englishLocale from 'antd/es/locale/en_US';
import { useEffect, useState, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Provider } from 'react-redux';
import { isMiniPlayerWindow } from '../core/pages/routes';
import type { AppStore } from '../core/store/storeTypes';
import { ErrorBoundary } from '../kit/pageParts/ErrorBoundary';
import { SpinnerOverlay } from '../kit/waiting/SpinnerOverlay';
import { lastingStyles } from '../kit/theme/lastingStyles';
import { orvaliaTheme } from '../kit/theme/theme';
import { loadModule } from '../texts/loadModule';
import { App } from './App';
import { Failure, loadedComponent, useComponentLoad, useAutomaticRetry } from './loadedPage';
import { lazy, preload } from './modules';
import { PageRouter } from './PageRouter';
import { SessionGate } from './SessionGate';

const MiniPlayerPage = loadedComponent(
  lazy(() => import('../playback/miniPlayer/MiniPlayerPage'), 'MiniPlayerPage'),
  { isQuiet: true },
);

/** Development builds show samples of many components at "/kit". */
const KitPage =
  import.meta.env.DEV && location.pathname === '/kit'
    ? loadedComponent(lazy(() => import('./KitPage'), 'KitPage'))
    : null;

/** Only the main window has pages and a session. */
export const isMainWindow = () => !isMiniPlayerWindow() && !KitPage;

/** The root component. The window of the mini player shows a single page. */
export function AppRoot({ store }: { store: AppStore }) {
  return (
    <Provider store={store}>
      <StyleProvider cache={lastingStyles}>
        <Kit>
          <ErrorBoundary fallback={retry => <Failure onRetry={retry} reloadsPage />}>
            <Content />
          </ErrorBoundary>
          <SpinnerOverlay />
        </Kit>
      </StyleProvider>
    </Provider>
  );
}

function Content() {
  if (!isMainWindow()) return <PageRouter>{KitPage ? <KitPage /> : <MiniPlayerPage />}</PageRouter>;
  return (
    <SessionGate>
      <App />
    </SessionGate>
  );
}

/** Theme and locale of Ant Design. */
function Kit({ children }: { children: ReactNode }) {
  return (
    <ConfigProvider
      theme={orvaliaTheme}
      locale={useKitLocale()}
      wave={{ disabled: true }}
      form={{ scrollToFirstError: { block: 'center', focus: true } }}
    >
      <Toasts />
      {children}
    </ConfigProvider>
  );
}

/**
 * English while another locale loads, not `undefined`: Ant Design would remount the whole page for its first locale.
 */
function useKitLocale(): Locale {
  const { language } = useTranslation().i18n;
  const [locale, setLocale] = useState<Locale>(englishLocale);
  useEffect(() => {
    let isWanted = true;
    const show = (known = englishLocale) => isWanted && setLocale(known);
    if (language === 'en') show();
    else
      loadModule(() => import('../kit/theme/kitLocale')).then(
        ({ getKitLocale }) => show(getKitLocale(language)),
        () => show(),
      );
    return () => {
      isWanted = false;
    };
  }, [language]);
  return locale;
}

const toasts = preload(lazy(() => import('./Toasts'), 'Toasts'));

/** Messages that are shown before this component has loaded are queued. */
function Toasts() {
  const { Arrived, failures, retry } = useComponentLoad(toasts);
  useAutomaticRetry(Arrived ? 0 : failures, retry);
  return Arrived && <Arrived />;
}
