import { createAppAsyncThunk } from '../../core/store/createAppAsyncThunk';
import type { RootState } from '../../core/store/rootState';
import type { AppThunk } from '../../core/store/storeTypes';
import { toRemoteCrossfade } from '../../core/zones/deviceRules';
import { findPendingChoice } from '../../core/zones/zonesOperations';
import {
  applyPause,
  applyRemoteCrossfade,
  applyResumePlaying,
  applyToggleMute,
  applyVolume,
  updatePlayingStatus,
} from '../state/playerChanges';
import { moveOnFrom } from '../queue/queueOperations';
import { reportNowPlaying } from '../reports/reportNowPlaying';
import { isOutsideOfSlots, isPausedMusicOver } from '../schedule/slotRules';
import { lastPress, newPress } from '../start/press';
import { showWhyNothingPlays } from '../start/obstacleToasts';
import { isRemoteOnline, isRemotePlaybackActive } from '../state/playerSelectors';
import type { QueuedTrack, RemoteCrossfade } from '../state/playerTypes';
import { isPreviewUrlCurrent } from '../previews/previewCache';
import { isLicensedPreview, reloadCurrentTrack } from '../previews/previewReload';
import { controlDevice } from '../device/remoteCommands';

// In a zone with a device, the functions of this file send commands to the device. Otherwise they control the page or
// the cast speaker.

const toPercent = (volume: number) => ({ volume: Math.round(volume * 100) });

export const setPause = createAppAsyncThunk(
  'player/setPause',
  async (_: void, { dispatch, getState }): Promise<void> => {
    newPress();
    if (!isRemotePlaybackActive(getState())) dispatch(applyPause());
    else
      await dispatch(
        controlDevice('playing', { type: 'pause', params: {} }, applyPause(), applyResumePlaying()),
      );
  },
);

const goOnWith =
  (track: QueuedTrack): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const hasExpired = isLicensedPreview(track) && !isPreviewUrlCurrent(track.isrc, track.file);
    if (!getState().player.casting && hasExpired) {
      dispatch(updatePlayingStatus(true));
      await dispatch(reloadCurrentTrack());
    } else {
      dispatch(applyResumePlaying());
      dispatch(reportNowPlaying(track));
    }
  };

/** While music or a zone is loading, there is no point in resuming: the resumed track would soon be replaced. */
export const isMusicOrZoneLoading = ({ player }: RootState) =>
  player.loading || findPendingChoice() !== undefined;

export const resumePlaying = createAppAsyncThunk(
  'player/resumePlaying',
  async (_: void, { dispatch, getState }): Promise<void> => {
    // Not `newPress()`, which would cancel music that is still loading: that music should play, not the paused track.
    const press = lastPress();
    const choice = findPendingChoice();
    if (choice) await choice;
    if (!press.isNewest()) return;
    if (isRemotePlaybackActive(getState())) {
      // Between the slots of a schedule the device has nothing to play.
      const isBetweenSlots = isOutsideOfSlots(getState());
      if (isBetweenSlots) showWhyNothingPlays(getState(), getState().player.mediaToPlay);
      const change = isBetweenSlots ? applyPause() : applyResumePlaying();
      await dispatch(controlDevice('playing', { type: 'resume', params: {} }, change, applyPause()));
      return;
    }
    const { currentTrack } = getState().player;
    if (currentTrack && !isPausedMusicOver(getState())) return dispatch(goOnWith(currentTrack));
    await dispatch(moveOnFrom(currentTrack));
  },
);

export const setVolume = createAppAsyncThunk(
  'player/setVolume',
  async ({ volume }: { volume: number }, { dispatch, getState }): Promise<void> => {
    const change = applyVolume({ volume });
    if (!isRemotePlaybackActive(getState())) dispatch(change);
    else if (isRemoteOnline(getState())) {
      const wayBack = applyVolume({ volume: getState().player.volume });
      const command = { type: 'set_volume', params: toPercent(volume) } as const;
      await dispatch(controlDevice('volume', command, change, wayBack));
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
      await dispatch(controlDevice('volume', command, applyToggleMute(), applyToggleMute()));
    }
  },
);

/** Only for zones with a device. The page's own crossfade is `setCrossfadeEnabled`. */
export const setRemoteCrossfade = createAppAsyncThunk(
  'player/setRemoteCrossfade',
  async ({ enabled, durationS }: RemoteCrossfade, { dispatch, getState }): Promise<void> => {
    const crossfade = toRemoteCrossfade({ enabled, crossFadeDuration: durationS });
    if (!crossfade || !isRemotePlaybackActive(getState()) || !isRemoteOnline(getState())) return;
    const wayBack = applyRemoteCrossfade(getState().player.remoteCrossfade);
    const command = { type: 'set_crossfade', params: crossfade } as const;
    await dispatch(controlDevice('crossfade', command, applyRemoteCrossfade(crossfade), wayBack));
  },
);
