import type {
  CreateKind,
  DesktopPlaybackBridge,
  DesktopAuthState,
  DesktopTrackState,
  MiniPlayerCommand,
  MiniPlayerState,
  OfflineManagerBridge,
} from './bridgeTypes';

// All messages between host and page by channel name. Thanks to the types, host and preload script can't use a channel
// that isn't listed here.

/** From the host to the page in the main window; `miniState` goes to the mini player. */
export type HostMessages = {
  playPause: [];
  next: [];
  previous: [];
  volumeUp: [];
  volumeDown: [];
  seekForward: [];
  seekBackward: [];
  toggleQueue: [];
  navigate: [path: string, kind: 'navigate' | CreateKind];
  logout: [];
  relayedMiniCommand: [command: MiniPlayerCommand, ...values: unknown[]];
  miniOpened: [];
  miniClosed: [];
  miniState: [state: MiniPlayerState];
};

/** From a page to the host, without a response. */
export type PageMessages = {
  setAuthState: [state: DesktopAuthState];
  setPlaying: [playing: boolean];
  setTrackState: [state: DesktopTrackState];
  setLanguage: [language: string];
  openMini: [];
  closeMini: [];
  syncMiniState: [state: MiniPlayerState];
  miniReady: [];
  miniCommand: [command: MiniPlayerCommand, ...values: unknown[]];
};

/** From a page to the host, with a response. */
export type PageRequests = OfflineManagerBridge &
  Pick<DesktopPlaybackBridge, 'findStatus'> & { isMiniOpen(): Promise<boolean> };
