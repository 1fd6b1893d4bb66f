/*
 * Builds the templates of the tray, dock and application menus from playback and login state plus
 * callbacks. Nothing here remembers that state: labels and `enabled` flags are fixed while a
 * template is built, so a change only shows after building again. The three menus share
 * `playItem`, which keeps its label and condition the same everywhere. `translate` and `canCreate`
 * are lookups that the caller binds to the current language and user before handing them in.
 */
import type { BaseWindow, MenuItemConstructorOptions } from 'electron';
import type { Language } from '../web/texts/languages';
import type { CreateKind } from './bridgeTypes';
import labelsInEveryLanguage from './menuLabels.json';

// The menus as plain data, so that they can be tested without Electron.

type Labels = typeof labelsInEveryLanguage.en;
type LabelKey = keyof Labels;
/**
 * Narrower than `translate`, which takes any string: a key missing from the English table is a
 * compile error in the templates.
 */
type Translate = (key: LabelKey) => string;
type Template = MenuItemConstructorOptions[];

/**
 * The annotation makes compilation fail if a language is missing or lacks one of the English
 * labels.
 */
const menuLabels: Record<Language, Labels> = labelsInEveryLanguage;

/**
 * `Object.hasOwn` instead of `in`, because `in` would accept inherited names such as `constructor`
 * as languages.
 */
export const isMenuLanguage = (code: unknown): code is Language =>
  typeof code === 'string' && Object.hasOwn(menuLabels, code);

/**
 * Looks in the given language, then in English, and finally returns the key itself. For example,
 * `xx` and `file` give `File`, while `en` and `toString` give `toString`. An empty label would be
 * kept, since `??` only passes over null and undefined.
 */
export function translate(lang: string, key: string): string {
  const labels: NodeJS.Dict<string> = isMenuLanguage(lang) ? menuLabels[lang] : menuLabels.en;
  const english: NodeJS.Dict<string> = menuLabels.en;
  // A plain `table[key]` would return the inherited function for a key such as `toString`.
  const own = (table: NodeJS.Dict<string>) => (Object.hasOwn(table, key) ? table[key] : undefined);
  return own(labels) ?? own(english) ?? key;
}

type Creator = { isUserLoggedIn: boolean; userRole?: string | null; userPermissions?: readonly string[] };

/** Only location admins are limited by their permissions. */
export function canCreate({ isUserLoggedIn, userRole, userPermissions = [] }: Creator, type: CreateKind) {
  if (!isUserLoggedIn) return false;
  // A location admin needs `playlist:create` to create playlists, and can create nothing if no
  // permissions are given. Any other role, even a missing one, passes.
  return userRole !== 'location-admin' || userPermissions.includes(`${type}:create`);
}

type PlaybackState = { isUserLoggedIn: boolean; isPlaying: boolean; hasCurrentTrack: boolean };
type TrackState = PlaybackState & { hasNextTrack: boolean; hasPreviousTrack: boolean };

/**
 * `as const` keeps the type a literal; a plain `string` would not fit Electron's union of item
 * types.
 */
const separator = { type: 'separator' } as const;

/**
 * The label names what a click will do, not the current state: it says pause while music plays.
 * Without a login or a track the item is greyed out.
 */
const playItem = (
  t: Translate,
  { isPlaying, isUserLoggedIn, hasCurrentTrack }: PlaybackState,
  click: () => void,
) => ({
  label: t(isPlaying ? 'pause' : 'play'),
  enabled: isUserLoggedIn && hasCurrentTrack,
  click,
});

type TrayMenu = PlaybackState & {
  t: Translate;
  onPlayPause: () => void;
  onShowApp: () => void;
  onQuit: () => void;
};

/**
 * Showing and quitting have no `enabled` condition, so both work without a login.
 */
export const buildTrayMenuTemplate = ({
  t,
  onPlayPause,
  onShowApp,
  onQuit,
  ...state
}: TrayMenu): Template => [
  playItem(t, state, onPlayPause),
  separator,
  { label: t('showApp'), click: onShowApp },
  { label: t('quit'), click: onQuit },
];

type DockMenu = TrackState & {
  t: Translate;
  onPlayPause: () => void;
  onNext: () => void;
  onPrevious: () => void;
};

export const buildDockMenuTemplate = ({
  t,
  onPlayPause,
  onNext,
  onPrevious,
  ...state
}: DockMenu): Template => [
  playItem(t, state, onPlayPause),
  { label: t('nextTrack'), enabled: state.isUserLoggedIn && state.hasNextTrack, click: onNext },
  { label: t('previousTrack'), enabled: state.isUserLoggedIn && state.hasPreviousTrack, click: onPrevious },
  separator,
];

type AppMenu = TrackState & {
  isMac: boolean;
  appName: string;
  t: Translate;
  canCreate: (type: CreateKind) => boolean;
  isBrandAdmin: boolean;
  /** Pages of the service's website. */
  links: Record<'helpCenter' | 'company' | 'product' | 'download' | 'privacy' | 'terms', string>;
  /**
   * `kind` tells apart the items for creating something, which all go to `/create`; ordinary pages
   * pass `navigate`.
   */
  onNavigate: (path: string, kind: 'navigate' | CreateKind) => void;
  onLogout: () => void;
  onGoBack: () => void;
  onGoForward: () => void;
  onToggleQueue: () => void;
  onPlayPause: () => void;
  onNext: () => void;
  onPrevious: () => void;
  onSeekForward: () => void;
  onSeekBackward: () => void;
  onVolumeUp: () => void;
  onVolumeDown: () => void;
  onShowMainWindow: () => void;
  onOpenExternal: (url: string) => void;
};

/** Electron's menu role "zoom" exists on macOS only. */
function zoom(window: BaseWindow | undefined) {
  // Without a window both calls are skipped, so the click does nothing.
  if (window?.isMaximized()) window.unmaximize();
  else window?.maximize();
}

export function buildAppMenuTemplate(menu: AppMenu): Template {
  const { t, isMac, isUserLoggedIn, hasCurrentTrack, hasNextTrack, hasPreviousTrack, links } = menu;

  // Added to the result on macOS only. The permissions item is left out for users who aren't brand
  // admins, not merely disabled.
  const appMenu: Template = [
    { role: 'about' },
    separator,
    {
      label: t('preferences'),
      accelerator: 'CmdOrCtrl+,',
      enabled: isUserLoggedIn,
      click: () => menu.onNavigate('/account', 'navigate'),
    },
    ...(menu.isBrandAdmin
      ? [
          {
            label: t('permissions'),
            enabled: isUserLoggedIn,
            click: () => menu.onNavigate('/permissions', 'navigate'),
          },
        ]
      : []),
    separator,
    { label: t('logOut'), enabled: isUserLoggedIn, click: menu.onLogout },
    separator,
    { role: 'hide' },
    { role: 'hideOthers' },
    { role: 'unhide' },
    separator,
    { role: 'quit' },
  ];

  // `canCreate` is asked while the template is built, not on click, so new permissions need a
  // rebuilt menu.
  const creation = (key: LabelKey, accelerator: string, kind: CreateKind) => ({
    label: t(key),
    accelerator,
    enabled: menu.canCreate(kind),
    click: () => menu.onNavigate('/create', kind),
  });

  // The roles let Electron carry out the action in the focused page and supply the usual
  // shortcuts; only the labels are replaced, to follow the page's language.
  const edit: Template = [
    { role: 'undo', label: t('undo') },
    { role: 'redo', label: t('redo') },
    separator,
    { role: 'cut', label: t('cut') },
    { role: 'copy', label: t('copy') },
    { role: 'paste', label: t('paste') },
    { role: 'delete', label: t('delete') },
    separator,
    { role: 'selectAll', label: t('selectAll') },
  ];

  // Going back and forward is always enabled, since the history isn't part of the state. The
  // callbacks have to check whether there is a page to go to.
  const view: Template = [
    { role: 'resetZoom', label: t('actualSize') },
    { role: 'zoomIn', label: t('zoomIn') },
    { role: 'zoomOut', label: t('zoomOut') },
    separator,
    { role: 'togglefullscreen', label: t('enterFullScreen') },
    separator,
    { label: t('goBack'), accelerator: 'CmdOrCtrl+[', click: menu.onGoBack },
    { label: t('goForward'), accelerator: 'CmdOrCtrl+]', click: menu.onGoForward },
    separator,
    {
      label: t('toggleQueue'),
      accelerator: 'CmdOrCtrl+Q',
      enabled: isUserLoggedIn,
      click: menu.onToggleQueue,
    },
  ];

  // Adds the login to each command's own condition. With a login but no next track, `nextTrack` is
  // grey while the volume items, which pass `true`, stay usable.
  const command = (key: LabelKey, accelerator: string, isPossible: boolean, click: () => void) => ({
    label: t(key),
    accelerator,
    enabled: isUserLoggedIn && isPossible,
    click,
  });

  const playback: Template = [
    {
      ...playItem(t, menu, menu.onPlayPause),
      // Only displayed: the page handles the key itself, and a registered accelerator would keep users from typing
      // spaces. macOS registers every accelerator that it displays.
      ...(isMac ? {} : { accelerator: 'Space', registerAccelerator: false }),
    },
    separator,
    command('nextTrack', 'CmdOrCtrl+Right', hasNextTrack, menu.onNext),
    command('previousTrack', 'CmdOrCtrl+Left', hasPreviousTrack, menu.onPrevious),
    command('seekForward', 'CmdOrCtrl+Shift+Right', hasCurrentTrack, menu.onSeekForward),
    command('seekBackward', 'CmdOrCtrl+Shift+Left', hasCurrentTrack, menu.onSeekBackward),
    separator,
    command('volumeUp', 'CmdOrCtrl+Up', true, menu.onVolumeUp),
    command('volumeDown', 'CmdOrCtrl+Down', true, menu.onVolumeDown),
  ];

  // Electron passes the focused window as the second argument of `click`, which the replacement
  // for the zoom role relies on.
  const window: Template = [
    { role: 'close', label: t('close') },
    { role: 'minimize', label: t('minimize') },
    isMac ? { role: 'zoom', label: t('zoom') } : { label: t('zoom'), click: (_, shown) => zoom(shown) },
    separator,
    { role: 'togglefullscreen', label: t('fullScreen') },
    separator,
    ...(isMac ? [{ role: 'front' } as const] : []),
    separator,
    { label: t('mainWindow'), accelerator: 'CmdOrCtrl+Shift+M', click: menu.onShowMainWindow },
  ];

  const link = (key: LabelKey, url: string) => ({ label: t(key), click: () => menu.onOpenExternal(url) });

  const help: Template = [
    link('helpCenter', links.helpCenter),
    separator,
    link('aboutUs', links.company),
    separator,
    link('orvaliaWebapp', links.product),
    link('downloadOtherPlatforms', links.download),
    separator,
    link('privacyPolicy', links.privacy),
    link('termsOfService', links.terms),
  ];

  // macOS takes the first menu as the application's own, so that one must stay in front. The roles
  // `window` and `help` let macOS add its own entries, such as the search field in the help menu.
  return [
    ...(isMac ? [{ label: menu.appName, submenu: appMenu }] : []),
    {
      label: t('file'),
      submenu: [
        creation('newStation', 'CmdOrCtrl+N', 'station'),
        creation('newPlaylist', 'CmdOrCtrl+Shift+N', 'playlist'),
        creation('newSchedule', 'CmdOrCtrl+Alt+N', 'schedule'),
      ],
    },
    { label: t('edit'), submenu: edit },
    { label: t('view'), submenu: view },
    { label: t('playback'), submenu: playback },
    { label: t('window'), role: 'window', submenu: window },
    { label: t('help'), role: 'help', submenu: help },
  ];
}
