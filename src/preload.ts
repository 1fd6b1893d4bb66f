/*
 * Builds the three objects of functions and the constants that the page finds on its `window`.
 * Functions made by `tell` and `miniCommand` send a message without waiting for an answer, those
 * made by `ask` return a promise of the host's answer, and those made by `listen` subscribe to a
 * host message and return a function that ends the subscription. The channel's name is bound when
 * the objects are built, so a caller supplies values but no channel.
 */
import { contextBridge, ipcRenderer } from 'electron';
import type {
  DesktopPlaybackBridge,
  MiniPlayerBridge,
  MiniPlayerCommand,
  OfflineManagerBridge,
  On,
} from './bridgeTypes';
import type { HostMessages, PageMessages, PageRequests } from './messages';

// This script runs before the page in every window, in an isolated context. The page gets the functions that the script
// exposes, but can't use the IPC channels directly.

const listen =
  <Name extends keyof HostMessages>(name: Name): On<HostMessages[Name]> =>
  listener => {
    // The IPC event gives access to the sender, so the page gets `null` in its place. The
    // message's values therefore start at the listener's second parameter.
    const heard = (_event: unknown, ...values: unknown[]) =>
      listener(null, ...(values as HostMessages[Name]));
    ipcRenderer.on(name, heard);
    // Removal works by identity, so this must pass `heard`, the function that was registered.
    // Passing `listener` would remove nothing.
    return () => {
      ipcRenderer.removeListener(name, heard);
    };
  };

/**
 * Ends all subscriptions to the named channels at once, also those whose own unsubscribe function
 * was never called. Calling such a function later does no harm.
 */
const forget = (names: readonly (keyof HostMessages)[]) => () => {
  for (const name of names) ipcRenderer.removeAllListeners(name);
};

const tell =
  <Name extends keyof PageMessages>(name: Name) =>
  (...values: PageMessages[Name]) =>
    ipcRenderer.send(name, ...values);

/**
 * The cast links the untyped `invoke` to the signature in `PageRequests`, so the compiler doesn't
 * check the host's answer here. The promise rejects if the host's handler throws.
 */
const ask = <Name extends keyof PageRequests>(name: Name) =>
  ((...values: unknown[]) => ipcRenderer.invoke(name, ...values)) as PageRequests[Name];

/**
 * All these commands share one channel and are told apart by the first value: `seek(30)` sends
 * `'seek', 30` on `miniCommand`.
 */
const miniCommand =
  <Values extends unknown[]>(command: MiniPlayerCommand) =>
  (...values: Values) =>
    ipcRenderer.send('miniCommand' satisfies keyof PageMessages, command, ...values);

/**
 * A channel that gets an `on…` entry here also has to be listed in `removeAllListeners`, or its
 * listeners would outlive that call.
 */
const desktopPlayback: DesktopPlaybackBridge = {
  setAuthState: tell('setAuthState'),
  setPlaying: tell('setPlaying'),
  setTrackState: tell('setTrackState'),
  setLanguage: tell('setLanguage'),
  findStatus: ask('findStatus'),
  onPlayPause: listen('playPause'),
  onNext: listen('next'),
  onPrevious: listen('previous'),
  onVolumeUp: listen('volumeUp'),
  onVolumeDown: listen('volumeDown'),
  onSeekForward: listen('seekForward'),
  onSeekBackward: listen('seekBackward'),
  onToggleQueue: listen('toggleQueue'),
  onNavigate: listen('navigate'),
  onLogout: listen('logout'),
  onMiniCmd: listen('relayedMiniCommand'),
  onMiniOpened: listen('miniOpened'),
  removeAllListeners: forget([
    'playPause',
    'next',
    'previous',
    'volumeUp',
    'volumeDown',
    'seekForward',
    'seekBackward',
    'toggleQueue',
    'navigate',
    'logout',
    'relayedMiniCommand',
    'miniOpened',
  ]),
};

const miniPlayer: MiniPlayerBridge = {
  open: tell('openMini'),
  close: tell('closeMini'),
  isOpen: ask('isMiniOpen'),
  syncState: tell('syncMiniState'),
  onState: listen('miniState'),
  onClosed: listen('miniClosed'),
  ready: tell('miniReady'),
  playPause: miniCommand('play-pause'),
  next: miniCommand('next'),
  previous: miniCommand('previous'),
  setVolume: miniCommand('volume'),
  seek: miniCommand('seek'),
  likeTrack: miniCommand('like'),
  unlikeTrack: miniCommand('unlike'),
  banTrack: miniCommand('ban'),
  unbanTrack: miniCommand('unban'),
  removeListeners: forget(['miniState', 'miniClosed']),
};

const offlineManager: OfflineManagerBridge = {
  getManifests: ask('getManifests'),
  downloadItem: ask('downloadItem'),
  removeTrackFromItem: ask('removeTrackFromItem'),
  updateItemMetadata: ask('updateItemMetadata'),
  cancelDownload: ask('cancelDownload'),
  deleteItem: ask('deleteItem'),
  checkDownloaded: ask('checkDownloaded'),
  enqueuePlayedTrack: ask('enqueuePlayedTrack'),
  getPlayedTracksQueue: ask('getPlayedTracksQueue'),
  clearPlayedTracksQueue: ask('clearPlayedTracksQueue'),
};

/**
 * Widened to `string` because Node's own type has no `'win64'`, and the comparison below wouldn't
 * compile.
 */
const platform: string = process.platform;

/**
 * The flag that `IN_DESKTOP_DEV` looks for can reach `process.argv` through the
 * `additionalArguments` of the window.
 */
const bridge = {
  IN_DESKTOP_ENV: true,
  IN_DESKTOP_DEV: process.argv.includes('--orvalia-unpackaged'),
  IS_MAC: platform === 'darwin',
  IS_WINDOWS: platform === 'win32' || platform === 'win64',
  IS_MAS: process.mas === true,
  desktopPlayback,
  miniPlayer,
  offlineManager,
  RENDERER_READY: true,
};

// Each key becomes a global of the page, such as `window.IS_MAC`. This call throws if the window
// has no context isolation.
for (const [name, value] of Object.entries(bridge)) contextBridge.exposeInMainWorld(name, value);
