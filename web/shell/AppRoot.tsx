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
import { early, lazy } from './modules';
import { PageRouter } from './PageRouter';
import { SessionGate } from './SessionGate';

const MiniPlayerPage = loadedComponent(
  lazy(() => import('../playback/miniPlayer/MiniPlayerPage'), 'MiniPlayerPage'),
  { isQuiet: true },
);

/** Developers see all pieces of the interface at "/kit". */
const KitPage =
  import.meta.env.DEV && location.pathname === '/kit'
    ? loadedComponent(lazy(() => import('./KitPage'), 'KitPage'))
    : null;

/** The one with pages and a session. */
export const isMainWindow = () => !isMiniPlayerWindow() && !KitPage;

/** The page's root, drawn once. The mini player's window shows one page and has no session of its own. */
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

/** Look and language of the component library. */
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

/** English is built in. Never none: the library would then draw the whole page anew with the first other one. */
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

const toasts = early(lazy(() => import('./Toasts'), 'Toasts'));

/** What is said before they have arrived waits for them. */
function Toasts() {
  const { Arrived, failures, retry } = useComponentLoad(toasts);
  useAutomaticRetry(Arrived ? 0 : failures, retry);
  return Arrived && <Arrived />;
}
