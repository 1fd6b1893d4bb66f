import type { UnknownAction } from '@reduxjs/toolkit';
import { isDesktopApp } from '../../core/config';
import { isDesktopOffline } from '../../core/service/network';
import type { RootState } from '../../core/store/rootState';
import type { AppDispatch } from '../../core/store/storeTypes';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { createSoundEngine } from './soundEngine';
import type { Clock } from '../../core/clock';
import { resetListenedSeconds } from '../reports/listenedTime';
import {
  applyPause,
  applyResumePlaying,
  setCurrentTrackFile,
  setDuration,
  setStalled,
  setTime,
  syncPlaybackTime,
  updatePlayingStatus,
} from '../state/playerChanges';
import {
  playerCrossfadeOptions,
  selectPlayableQueue,
  selectIsPlayingOrLoading,
  selectSoundSource,
} from '../state/playerSelectors';
import type { QueuedTrack } from '../state/playerTypes';
import { moveOnFrom, refreshNextUrl } from '../queue/queueOperations';
import { isSameEntry } from '../queue/queuedTracks';
import { findFreshUrl, knownTrackUrl } from './resolveTrackUrl';
import { createStallWatch } from './stallWatch';
import { createRecovery } from './soundRecovery';

/**
 * Seconds without playback or data after which the connection counts as lost. Shorter than in browsers, because the
 * desktop application can continue with a downloaded copy of the track.
 */
const DEAD_ON_DESKTOP_S = 6;

/** Seconds that a track must play to count as working. */
const HEARD_S = 0.5;

const APP_TITLE = 'Orvalia Web App';

type Store = { getState: () => RootState; dispatch: AppDispatch };

/** The part of the state that the sound depends on. */
const readMusic = (state: RootState) => ({
  source: selectSoundSource(state),
  track: state.player.currentTrack,
  isPlaying: state.player.playing,
  shouldPlay: selectIsPlayingOrLoading(state),
  volume: state.player.volume,
  muted: state.player.muted,
});

/**
 * Keeps the sound in step with the player's state: the page plays what the state says, and nothing else. Returns the
 * engine, and the function to call after each action.
 */
export function createSoundFollower(
  { getState, dispatch }: Store,
  elements: readonly [HTMLAudioElement, HTMLAudioElement],
  clock: Clock,
) {
  let heard = readMusic(getState());
  let seenPlayer = getState().player;
  let seenZone = selectCurrentZone(getState());

  /** State of the current track's URL. "lost": it has failed, and a new one is needed. */
  let urlState: 'none' | 'coming' | 'loaded' | 'lost' = 'none';
  let url = '';
  let search = {};
  let measured: QueuedTrack | null = null;
  /** `queueId` of the next track, once a new URL was requested for it. */
  let renewed: number | undefined;
  /** A schedule was waiting for its next slot when the preview started, and waits again afterwards. */
  let isWaiting = false;

  const recovery = createRecovery(dispatch);
  const markUrlLost = (goOn: () => void) => {
    urlState = 'lost';
    // A paused track gets a new URL when it is played.
    if (heard.isPlaying) goOn();
  };

  const engine = createSoundEngine(
    elements,
    clock,
    {
      time(seconds) {
        const { currentTime } = getState().player;
        // Some broken files start to play and then fail at once.
        if (seconds - currentTime > HEARD_S) recovery.succeed();
        if (seconds !== currentTime) dispatch(syncPlaybackTime(seconds));
      },
      duration(seconds) {
        // A new URL in the middle of a track doesn't count as another play.
        if (isSameEntry(measured, heard.track)) return;
        measured = heard.track;
        const { currentTime } = getState().player;
        dispatch(setDuration(seconds));
        // `setDuration` resets the position. A track that continues, for example after casting, gets its position back.
        if (currentTime > 0) dispatch(syncPlaybackTime(currentTime));
      },
      upcoming(broken) {
        const [next] = selectPlayableQueue(getState());
        const known = next && knownTrackUrl(next);
        const isGood = known !== undefined && known !== broken;
        if (next && !isGood && !isDesktopOffline() && renewed !== next.queueId) {
          renewed = next.queueId;
          void dispatch(refreshNextUrl(next));
        }
        return known;
      },
      crossfadePoint() {
        // Without a next track there is no crossfade: the current one plays to its end.
        if (!heard.track || selectPlayableQueue(getState()).length === 0) return false;
        void dispatch(moveOnFrom(heard.track));
        return true;
      },
      ended() {
        if (heard.track?.isPreview && !isWaiting) {
          dispatch(updatePlayingStatus(false));
          dispatch(syncPlaybackTime(0));
        } else if (heard.track) {
          void dispatch(moveOnFrom(heard.track));
        }
      },
      blocked: () => dispatch(applyPause()),
      released: () => heard.source === 'page' && dispatch(applyResumePlaying()),
      failed: isDead => markUrlLost(() => heard.track && void recovery.recover(heard.track, url, isDead)),
    },
    isDesktopApp() ? DEAD_ON_DESKTOP_S : undefined,
  );
  engine.setPlayerVolume(heard.volume);

  const watchForStalls = createStallWatch(
    engine.isSounding,
    isStalled => {
      // Stops the animation of the bars beside the playing track.
      document.documentElement.toggleAttribute('data-stalled', isStalled);
      if (getState().player.isStalled !== isStalled) dispatch(setStalled(isStalled));
    },
    clock,
  );

  async function loadTrack(track: QueuedTrack) {
    const own = (search = {});
    recovery.stop();
    urlState = 'coming';
    engine.prepareForTrackChange();
    const continueWithoutUrl = (failure?: unknown) => {
      if (search === own) markUrlLost(() => recovery.continueWithoutUrl(track, failure));
    };
    // No `await` if the URL is known: the sound starts before components re-render.
    const found = knownTrackUrl(track) ?? (await findFreshUrl(track).catch(continueWithoutUrl));
    if (search !== own) return;
    if (found) applyUrl(track, found);
    else if (found === '') continueWithoutUrl();
  }

  /** Reads the state again: the user may have paused while the URL was loading. */
  function applyUrl(track: QueuedTrack, found: string) {
    url = found;
    urlState = 'loaded';
    const { playing, currentTime, volume } = getState().player;
    const options = {
      ...playerCrossfadeOptions(getState()),
      startAt: currentTime,
      previewDuration: track.isPreview ? track.duration : undefined,
    };
    if (playing) engine.play(url, volume, options);
    else engine.loadAudioFile(url, options);
  }

  function stopTrack() {
    search = {};
    urlState = 'none';
    recovery.stop();
    engine.pauseAudio();
  }

  function resume(track: QueuedTrack) {
    if (urlState === 'loaded') engine.startAudio();
    else if (urlState === 'lost') void recovery.renewUrl(track);
    else if (urlState === 'none') void loadTrack(track);
  }

  function pause() {
    recovery.stop();
    engine.pauseAudio();
  }

  function followTitle(before: typeof heard) {
    const { isPlaying, track } = heard;
    if (isPlaying && track && !(before.isPlaying && isSameEntry(before.track, track))) {
      document.title = `${track.title} | ${track.artistName}`;
    } else if (before.isPlaying && !isPlaying) {
      document.title = APP_TITLE;
    }
  }

  function followVolume(before: typeof heard) {
    if (heard.volume !== before.volume) engine.setPlayerVolume(heard.volume);
    if (heard.muted !== before.muted) (heard.muted ? engine.mute : engine.unmute)();
  }

  function followSound(before: typeof heard) {
    const { source, track, isPlaying } = heard;
    const isSame = isSameEntry(before.track, track);
    if (source !== 'page' || !track) {
      if (before.source === 'page') stopTrack();
    } else if (before.source !== 'page' && isSame && isPlaying) {
      // The track was playing on a device or a cast speaker: the page doesn't continue it by itself.
      dispatch(updatePlayingStatus(false));
    } else if (!isSame || before.source !== 'page') {
      if (!isPlaying) engine.pauseAudio();
      void loadTrack(track);
    } else if (isPlaying !== before.isPlaying) {
      if (isPlaying) resume(track);
      else pause();
    }
  }

  function follow(action: UnknownAction) {
    const state = getState();
    const zone = selectCurrentZone(state);
    if (state.player !== seenPlayer || zone !== seenZone) {
      seenPlayer = state.player;
      seenZone = zone;
      const before = heard;
      heard = readMusic(state);
      if (!isSameEntry(before.track, heard.track)) resetListenedSeconds();
      if (!before.track?.isPreview) isWaiting = before.isPlaying && !before.track;
      engine.setCrossfade(playerCrossfadeOptions(state));
      followVolume(before);
      followTitle(before);
      followSound(before);
      // Browsers allow sound only during the click, but the music may take longer to load.
      if (heard.source === 'page' && heard.shouldPlay && !before.shouldPlay) engine.unlock();
      watchForStalls(heard.source === 'page' && heard.isPlaying);
    }
    if (setDuration.match(action)) resetListenedSeconds();
    if (setCurrentTrackFile.match(action) && heard.track && heard.source === 'page')
      void loadTrack(heard.track);
    if (setTime.match(action) && action.payload.shouldSeek && heard.source === 'page')
      engine.setCurrentTimeForPlayer(action.payload.time);
  }

  return { engine, follow };
}
