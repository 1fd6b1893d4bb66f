import { App as KitApp, ConfigProvider } from 'antd';
import { useEffect, type ReactNode } from 'react';
import { Provider } from 'react-redux';
import { useAppSelector } from '../core/hooks';
import { isMiniPlayerWindow } from '../core/routes';
import type { AppStore } from '../core/storeTypes';
import { positionToasts, setToastApi } from '../core/toasts';
import { getKitLocale } from '../kit/base/kitLocale';
import { useWindowSize } from '../kit/base/mediaQueries';
import { SpinnerOverlay } from '../kit/base/SpinnerOverlay';
import { orvaliaTheme } from '../kit/base/theme';
import { App } from './App';
import { loadedPlace } from './loadedPage';
import { PageRouter } from './PageRouter';
import { SessionGate } from './SessionGate';

const MiniPlayerPage = loadedPlace('miniPlayer');

/** The page's root, drawn once. The mini player's window shows one page and has no session of its own. */
export function AppRoot({ store }: { store: AppStore }) {
  return (
    <Provider store={store}>
      <Kit>
        {isMiniPlayerWindow() ? (
          <PageRouter>
            <MiniPlayerPage />
          </PageRouter>
        ) : (
          <SessionGate>
            <App />
          </SessionGate>
        )}
        <SpinnerOverlay />
      </Kit>
    </Provider>
  );
}

const TOAST_SECONDS = 4;

/** Look, language and messages of the component library. */
function Kit({ children }: { children: ReactNode }) {
  const locale = getKitLocale(useAppSelector(state => state.language.language));
  const { height } = useWindowSize();
  return (
    <ConfigProvider theme={orvaliaTheme} locale={locale} wave={{ disabled: true }}>
      <KitApp component={false} message={{ top: Math.max(height - 120, 80), duration: TOAST_SECONDS }}>
        <ToastApiRegistrar height={height} />
        {children}
      </KitApp>
    </ConfigProvider>
  );
}

/** Lets code outside of components show messages in the page's own look. */
function ToastApiRegistrar({ height }: { height: number }) {
  const { message } = KitApp.useApp();
  useEffect(positionToasts, [height]);
  useEffect(() => {
    setToastApi(message);
    return () => setToastApi(null);
  }, [message]);
  return null;
}
