import './startUp/disableDevTools';
import { StyleProvider } from '@ant-design/cssinjs';
import { ConfigProvider } from 'antd';
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { playerName } from '../core/config';
import { setLeaveQuestion } from '../core/pages/unsavedWork';
import { isMiniPlayerWindow } from '../core/pages/routes';
import { startServiceWatch } from '../core/service/network';
import { createStores } from '../core/store/store';
import { ignoreSecondClicks } from '../kit/buttons/doubleClicks';
import { askToLeave } from '../kit/dialogs/askToLeave';
import '../kit/theme/tokens.css';
import { lastingStyles } from '../kit/theme/lastingStyles';
import { orvaliaTheme } from '../kit/theme/theme';
import { keepFocus } from '../kit/screen/keepFocus';
import { showWidthToStyles } from '../kit/screen/windowWidth';
import { startDeviceEffects } from '../playback/device/deviceEffects';
import { startQueueEffects } from '../playback/queue/queueEffects';
import { playerMiddleware } from '../playback/state/playerMiddleware';
import { playerSlice } from '../playback/state/playerSlice';
import { startTexts } from '../texts/language';
import { AppRoot, isMainWindow } from './AppRoot';
import { startSessionGate } from './sessionGate';
import { startOutsideScripts } from './startUp/outsideScripts';
import { renderErrors } from './startUp/renderErrors';
import { followLanguage } from './startUp/pageLanguage';
import { removeServiceWorkers } from './startUp/serviceWorkers';
import { reportWebVitals } from './startUp/webVitals';
import { collapseLibraryOnNarrowWindow, suppressInstallPrompt } from './startUp/windowWatch';

startTexts({
  playerName,
  dudezidPlayer: playerName,
  tessivPlayer: playerName,
  dudezidPlayerCompact: playerName,
});

// The theme of dialogs and messages that are opened outside of components.
ConfigProvider.config({
  holderRender: content => (
    <StyleProvider cache={lastingStyles}>
      <ConfigProvider theme={orvaliaTheme} wave={{ disabled: true }}>
        {content}
      </ConfigProvider>
    </StyleProvider>
  ),
});

const { store, miniPlayerStore, listen } = createStores({
  playerReducer: playerSlice.reducer,
  playerMiddleware,
});
const shownStore = isMiniPlayerWindow() ? miniPlayerStore : store;
followLanguage(shownStore);
// The mini player needs none of this: it sends no requests and plays no sound.
if (isMainWindow()) {
  startServiceWatch();
  startQueueEffects(listen);
  startDeviceEffects(listen);
  startSessionGate(store);
  collapseLibraryOnNarrowWindow(store);
  suppressInstallPrompt();
  startOutsideScripts();
}

ignoreSecondClicks(window);
keepFocus();
setLeaveQuestion(
  leave =>
    void askToLeave(
      'Your changes on this page are not saved yet. If you leave now, they will be lost.',
      leave,
    ),
);
showWidthToStyles();
const root = document.getElementById('root');
if (root)
  createRoot(root, renderErrors).render(
    <StrictMode>
      <AppRoot store={shownStore} />
    </StrictMode>,
  );

removeServiceWorkers();
reportWebVitals();
