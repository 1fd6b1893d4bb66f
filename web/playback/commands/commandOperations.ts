import { createAppAsyncThunk } from '../../core/store/createAppAsyncThunk';
import type { AppThunk } from '../../core/store/storeTypes';
import { toRemoteCrossfade } from '../../core/zones/deviceRules';
import { setZoneCrossfade } from '../../core/zones/zonesActions';
import { findPendingChoice } from '../../core/zones/zonesOperations';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import {
  applyPause,
  applyRemoteCrossfade,
  applyResumePlaying,
  applyToggleMute,
  applyVolume,
  updatePlayingStatus,
} from '../state/playerChanges';
import { nextTrack } from '../queue/queueOperations';
import { reportNowPlaying } from '../reports/reportNowPlaying';
import { isOutsideOfSlots, isPausedMusicOver } from '../schedule/slotRules';
import { tellSilence } from '../start/tellObstacle';
import { isRemoteOnline, isRemotePlaybackActive } from '../state/playerSelectors';
import type { QueuedTrack, RemoteCrossfade } from '../state/playerTypes';
import { isPreviewUrlCurrent } from '../previews/previewCache';
import { isLicensedPreview, reloadCurrentTrack } from '../previews/previewReload';
import { PLAYING, type Setting, steerDevice } from '../device/remoteCommands';

// On a device zone these are commands to the device, elsewhere they act on the page or the cast session.

const VOLUME: Setting = {
  name: 'volume',
  restore: ({ player: { lastNonZeroVolume, muted, volume } }) => [
    applyVolume({ volume: lastNonZeroVolume }),
    applyVolume({ volume: muted ? 0 : volume }),
  ],
};

const CROSSFADE: Setting = {
  name: 'crossfade',
  restore: state => {
    const zone = selectCurrentZone(state);
    return [
      applyRemoteCrossfade(state.player.remoteCrossfade),
      ...(zone ? [setZoneCrossfade({ zoneId: zone.id, crossfade: zone.crossfade ?? {} })] : []),
    ];
  },
};

const toPercent = (volume: number) => ({ volume: Math.round(volume * 100) });

export const setPause = createAppAsyncThunk(
  'player/setPause',
  async (_: void, { dispatch, getState }): Promise<void> => {
    if (!isRemotePlaybackActive(getState())) dispatch(applyPause());
    else await dispatch(steerDevice(PLAYING, { type: 'pause', params: {} }, [applyPause()]));
  },
);

const goOnWith =
  (track: QueuedTrack): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    dispatch(reportNowPlaying(track));
    const hasExpired = isLicensedPreview(track) && !isPreviewUrlCurrent(track.isrc, track.file);
    if (!getState().player.casting && hasExpired) {
      dispatch(updatePlayingStatus(true));
      await dispatch(reloadCurrentTrack());
    } else {
      dispatch(applyResumePlaying());
    }
  };

export const resumePlaying = createAppAsyncThunk(
  'player/resumePlaying',
  async (_: void, { dispatch, getState }): Promise<void> => {
    const choice = findPendingChoice();
    if (choice) await choice;
    if (isRemotePlaybackActive(getState())) {
      // Outside of its slots a schedule gives the device nothing to go on with.
      const isSilent = isOutsideOfSlots(getState());
      if (isSilent) tellSilence(getState(), getState().player.mediaToPlay);
      const change = isSilent ? [] : [applyResumePlaying()];
      await dispatch(steerDevice(PLAYING, { type: 'resume', params: {} }, change));
      return;
    }
    const { currentTrack, startNumber } = getState().player;
    if (currentTrack && !isPausedMusicOver(getState())) return dispatch(goOnWith(currentTrack));
    await dispatch(nextTrack(currentTrack));
    const { player } = getState();
    // In a zone that was still being taken over the first track stands ready by now.
    const isReady = !currentTrack && !player.playing && player.startNumber === startNumber;
    if (isReady && player.currentTrack && !player.pausedWhileLoading)
      await dispatch(goOnWith(player.currentTrack));
  },
);

export const setVolume = createAppAsyncThunk(
  'player/setVolume',
  async ({ volume }: { volume: number }, { dispatch, getState }): Promise<void> => {
    const change = applyVolume({ volume });
    if (!isRemotePlaybackActive(getState())) dispatch(change);
    else if (isRemoteOnline(getState())) {
      await dispatch(steerDevice(VOLUME, { type: 'set_volume', params: toPercent(volume) }, [change]));
    }
  },
);

export const toggleMute = createAppAsyncThunk(
  'player/toggleMute',
  async (_: void, { dispatch, getState }): Promise<void> => {
    const { muted, volume, lastNonZeroVolume } = getState().player;
    const target = muted || volume === 0 ? lastNonZeroVolume || 1 : 0;
    if (!isRemotePlaybackActive(getState())) dispatch(applyToggleMute());
    else if (isRemoteOnline(getState())) {
      const command = { type: 'set_volume', params: toPercent(target) } as const;
      await dispatch(steerDevice(VOLUME, command, [applyToggleMute()]));
    }
  },
);

/** Only for device zones; the page's own crossfade is a setting of the player. */
export const setRemoteCrossfade = createAppAsyncThunk(
  'player/setRemoteCrossfade',
  async ({ enabled, durationS }: RemoteCrossfade, { dispatch, getState }): Promise<void> => {
    const zone = selectCurrentZone(getState());
    const crossfade = toRemoteCrossfade({ enabled, crossFadeDuration: durationS });
    if (!zone || !crossfade || !isRemotePlaybackActive(getState()) || !isRemoteOnline(getState())) return;
    await dispatch(
      steerDevice(CROSSFADE, { type: 'set_crossfade', params: crossfade }, [
        applyRemoteCrossfade(crossfade),
        setZoneCrossfade({
          zoneId: zone.id,
          crossfade: { enabled, crossFadeDuration: crossfade.durationS },
        }),
      ]),
    );
  },
);
