import type {
  CreateKind,
  DesktopPlaybackBridge,
  DesktopAuthState,
  DesktopTrackState,
  MiniPlayerCommand,
  MiniPlayerState,
  OfflineManagerBridge,
} from './bridgeTypes';

// Every message between host and page by the name of its channel. Types only: the bridge script and
// the host can't name a channel that isn't listed here.

/** Host to main page, but for `miniState`, which goes to the mini player. */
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

/** Page to host, without an answer. */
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

/** Page to host, answered. */
export type PageRequests = OfflineManagerBridge &
  Pick<DesktopPlaybackBridge, 'findStatus'> & { isMiniOpen(): Promise<boolean> };
