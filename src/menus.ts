import path from 'node:path';
import { app, Menu, nativeImage, Tray } from 'electron';
import type { Language } from '../web/texts/languages';
import type { CreateKind } from './bridgeTypes';
import { hostConfig } from './config';
import { hostFolder, isMac } from './environment';
import {
  buildAppMenuTemplate,
  buildDockMenuTemplate,
  buildTrayMenuTemplate,
  canCreate,
  translate,
} from './menuTemplates';
import { openExternalSafely } from './ownPages';
import { getMainWindow, sendToMain, showOrCreateMainWindow } from './windows';

/** Reported by the page, shown in the menus. */
type MenuState = {
  isUserLoggedIn: boolean;
  userRole: string | null;
  userPermissions: string[];
  isBrandAdmin: boolean;
  isPlaying: boolean;
  hasCurrentTrack: boolean;
  hasNextTrack: boolean;
  hasPreviousTrack: boolean;
  appLanguage: Language;
};

const menuState: MenuState = {
  isUserLoggedIn: false,
  userRole: null,
  userPermissions: [],
  isBrandAdmin: false,
  isPlaying: false,
  hasCurrentTrack: false,
  hasNextTrack: false,
  hasPreviousTrack: false,
  appLanguage: 'en',
};

let tray: Tray | undefined;

/** Translates a label into the page's language. */
export const t = (key: string) => translate(menuState.appLanguage, key);

/** Whether the main window's page, which is still loading, has to start playing as soon as it has a track. */
let isPlayPending = false;

/** Without a main window, opens a new one, which then starts to play. */
export function playOrPause() {
  if (getMainWindow()) return sendToMain('playPause');
  isPlayPending = true;
  showOrCreateMainWindow();
}

export function startPendingPlay() {
  if (isPlayPending && !menuState.isPlaying) sendToMain('playPause');
  isPlayPending = false;
}

/** In a shop nobody may be there to press Play after a crash: if music was playing, the reloaded page continues it. */
export function pageGone({ isReloading }: { isReloading: boolean }) {
  isPlayPending = isReloading && (isPlayPending || menuState.isPlaying);
  updateMenus({ isPlaying: false });
}

const commands = {
  onPlayPause: playOrPause,
  onNext: () => sendToMain('next'),
  onPrevious: () => sendToMain('previous'),
};

const website = hostConfig.WEBSITE_URL || hostConfig.PUBLIC_BASE_URL;
const links = {
  helpCenter: `${hostConfig.HELP_URL || hostConfig.PUBLIC_BASE_URL}/hc/en-us`,
  company: website,
  product: hostConfig.PUBLIC_BASE_URL,
  download: `${website}/download/`,
  privacy: `${website}/privacy-policy/`,
  terms: `${website}/terms-of-service/`,
};

function goThroughHistory(direction: 'Back' | 'Forward') {
  const history = getMainWindow()?.webContents.navigationHistory;
  if (direction === 'Back' && history?.canGoBack()) history.goBack();
  if (direction === 'Forward' && history?.canGoForward()) history.goForward();
}

export function createAppMenu() {
  const template = buildAppMenuTemplate({
    ...menuState,
    ...commands,
    t,
    isMac,
    links,
    appName: app.name,
    canCreate: (type: CreateKind) => canCreate(menuState, type),
    onNavigate(route, kind) {
      // The window may be hidden or minimised.
      if (getMainWindow()) showOrCreateMainWindow();
      sendToMain('navigate', route, kind);
    },
    onLogout() {
      // The page may ask about unsaved work, and the window may be hidden or minimised.
      if (getMainWindow()) showOrCreateMainWindow();
      sendToMain('logout');
    },
    onGoBack: () => goThroughHistory('Back'),
    onGoForward: () => goThroughHistory('Forward'),
    onToggleQueue: () => sendToMain('toggleQueue'),
    onSeekForward: () => sendToMain('seekForward'),
    onSeekBackward: () => sendToMain('seekBackward'),
    onVolumeUp: () => sendToMain('volumeUp'),
    onVolumeDown: () => sendToMain('volumeDown'),
    onShowMainWindow: showOrCreateMainWindow,
    onOpenExternal: openExternalSafely,
  });
  Menu.setApplicationMenu(Menu.buildFromTemplate(template));
  createDockMenu();
}

function createDockMenu() {
  app.dock?.setMenu(Menu.buildFromTemplate(buildDockMenuTemplate({ ...menuState, ...commands, t })));
}

function updateTrayMenu() {
  tray?.setContextMenu(
    Menu.buildFromTemplate(
      buildTrayMenuTemplate({
        ...menuState,
        t,
        onPlayPause: commands.onPlayPause,
        onShowApp: showOrCreateMainWindow,
        onQuit: () => app.quit(),
      }),
    ),
  );
}

function createTrayIcon() {
  const icon = nativeImage
    .createFromPath(path.join(hostFolder, 'assets/trayicon.png'))
    .resize({ width: 16, height: 16 });
  // macOS recolours template images for light and dark menu bars. Elsewhere the icon's own colour suits both.
  icon.setTemplateImage(true);
  return icon;
}

export function createTray() {
  tray = new Tray(createTrayIcon());
  updateTrayMenu();
  tray.setToolTip('Orvalia');
  tray.on('click', showOrCreateMainWindow);
}

/** Merges a report of the page into the state. Rebuilds the menus if something has changed, or if `always` is set. */
export function updateMenus(report: Partial<MenuState>, { always = false } = {}) {
  // Otherwise the music would start when the next user signs in.
  if (report.isUserLoggedIn === false) isPlayPending = false;
  const isChanged = Object.entries(report).some(
    ([name, value]) => menuState[name as keyof MenuState] !== value,
  );
  if (!isChanged && !always) return;
  Object.assign(menuState, report);
  createAppMenu();
  updateTrayMenu();
}
