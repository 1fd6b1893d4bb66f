import type { Reducer } from '@reduxjs/toolkit';
import { ConfigProvider } from 'antd';
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { playerName } from '../core/config';
import { isMiniPlayerWindow } from '../core/routes';
import { createStores } from '../core/store';
import '../kit/base/tokens.css';
import { orvaliaTheme } from '../kit/base/theme';
import type { PlayerState } from '../playback/playerTypes';
import { startTexts } from '../texts/language';
import { AppRoot } from './AppRoot';
import { startSessionGate } from './sessionGate';

startTexts({
  playerName,
  dudezidPlayer: playerName,
  tessivPlayer: playerName,
  dudezidPlayerCompact: playerName,
});

const firstPlayerState: PlayerState = {
  generation: 0,
  playing: false,
  muted: false,
  currentTime: 0,
  duration: 0,
  wasTracked: false,
  sendingTrack: false,
  mediaToPlay: null,
  currentTrack: null,
  volume: 0.5,
  lastNonZeroVolume: 0.2,
  queue: [],
  lastPlayedTracks: [],
  shuffleServedIds: [],
  shuffleCycle: [],
  shufflePending: [],
  casting: false,
  castMedia: null,
  loadingRecentlyPlayed: false,
  loading: false,
  loadingTrackId: null,
  crossfadeEnabled: true,
  crossfadeDuration: 6,
  canLikeTrack: true,
  canBanTrack: true,
  remoteDeviceMode: false,
  remoteLiveProgress: false,
  remoteDeviceOnline: null,
  remoteDeviceOnlineByZoneId: {},
  remoteDeviceTransitioning: false,
  remoteCrossfade: null,
};
const playerReducer: Reducer<PlayerState> = (state = firstPlayerState) => state;

const { store, miniPlayerStore } = createStores({ playerReducer });
const isMiniPlayer = isMiniPlayerWindow();
if (!isMiniPlayer) startSessionGate(store);

// Dialogs and messages that are opened outside of components.
ConfigProvider.config({
  holderRender: content => (
    <ConfigProvider theme={orvaliaTheme} wave={{ disabled: true }}>
      {content}
    </ConfigProvider>
  ),
});

const root = document.getElementById('root');
if (root)
  createRoot(root).render(
    <StrictMode>
      <AppRoot store={isMiniPlayer ? miniPlayerStore : store} />
    </StrictMode>,
  );
