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

/** There the track may lie on disk. */
const DEAD_ON_DESKTOP_S = 6;

/** So much of a track is more than its begin. */
const HEARD_S = 0.5;

const APP_TITLE = 'Orvalia Web App';

type Store = { getState: () => RootState; dispatch: AppDispatch };

/** What the page has to make heard. */
const readMusic = (state: RootState) => ({
  source: selectSoundSource(state),
  track: state.player.currentTrack,
  isPlaying: state.player.playing,
  shallPlay: selectIsPlayingOrLoading(state),
  volume: state.player.volume,
  muted: state.player.muted,
});

/**
 * The sound follows the player's state, however that changes: what the state says plays in this page
 * is heard, and nothing else ever is. Gives the engine and the function to call after each action.
 */
export function createSoundFollower(
  { getState, dispatch }: Store,
  elements: readonly [HTMLAudioElement, HTMLAudioElement],
  clock: Clock,
) {
  let heard = readMusic(getState());
  let seenPlayer = getState().player;
  let seenZone = selectCurrentZone(getState());

  /** "lost": it needs a fresh address before it can sound again. */
  let address: 'none' | 'coming' | 'loaded' | 'lost' = 'none';
  let url = '';
  let search = {};
  let measured: QueuedTrack | null = null;
  /** The entry of the queue that was given an address ahead. */
  let renewed: number | undefined;
  /** Behind a preview a schedule waits for its next slot. */
  let isWaiting = false;

  const recovery = createRecovery(dispatch);
  const lose = (goOn: () => void) => {
    address = 'lost';
    // What is paused can wait until it is played.
    if (heard.isPlaying) goOn();
  };

  const engine = createSoundEngine(
    elements,
    clock,
    {
      time(seconds) {
        const { currentTime } = getState().player;
        // A file that breaks off at once has begun, too.
        if (seconds - currentTime > HEARD_S) recovery.succeed();
        if (seconds !== currentTime) dispatch(syncPlaybackTime(seconds));
      },
      duration(seconds) {
        // A fresh address in the middle of a track begins no new play.
        if (isSameEntry(measured, heard.track)) return;
        measured = heard.track;
        const { currentTime } = getState().player;
        dispatch(setDuration(seconds));
        // It was taken up where somebody else has left it.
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
        // The last track plays to its end.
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
      failed: isDead => lose(() => heard.track && void recovery.recover(heard.track, url, isDead)),
    },
    isDesktopApp() ? DEAD_ON_DESKTOP_S : undefined,
  );
  engine.setPlayerVolume(heard.volume);

  const watchForStalls = createStallWatch(
    engine.isSounding,
    isStalled => {
      // The bars that mark what plays stand still.
      document.documentElement.toggleAttribute('data-stalled', isStalled);
      if (getState().player.isStalled !== isStalled) dispatch(setStalled(isStalled));
    },
    clock,
  );

  async function bring(track: QueuedTrack) {
    const own = (search = {});
    recovery.stop();
    address = 'coming';
    engine.prepareForTrackChange();
    const goWithout = (failure?: unknown) => {
      if (search === own) lose(() => recovery.goWithout(track, failure));
    };
    // Without waiting for anything when possible: the sound comes before the screen is drawn anew.
    const found = knownTrackUrl(track) ?? (await findFreshUrl(track).catch(goWithout));
    if (search !== own) return;
    if (found) take(track, found);
    else if (found === '') goWithout();
  }

  /** The state decides once more: while the address was on its way somebody may have paused. */
  function take(track: QueuedTrack, found: string) {
    url = found;
    address = 'loaded';
    const { playing, currentTime, volume } = getState().player;
    const options = {
      ...playerCrossfadeOptions(getState()),
      startAt: currentTime,
      previewDuration: track.isPreview ? track.duration : undefined,
    };
    if (playing) engine.play(url, volume, options);
    else engine.loadAudioFile(url, options);
  }

  function silence() {
    search = {};
    address = 'none';
    recovery.stop();
    engine.pauseAudio();
  }

  function resume(track: QueuedTrack) {
    if (address === 'loaded') engine.startAudio();
    else if (address === 'lost') void recovery.renewAddress(track);
    else if (address === 'none') void bring(track);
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
      if (before.source === 'page') silence();
    } else if (before.source !== 'page' && isSame && isPlaying) {
      // It was playing elsewhere: the page does not begin of itself.
      dispatch(updatePlayingStatus(false));
    } else if (!isSame || before.source !== 'page') {
      if (!isPlaying) engine.pauseAudio();
      void bring(track);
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
      // The press itself, however long the music takes to come.
      if (heard.source === 'page' && heard.shallPlay && !before.shallPlay) engine.unlock();
      watchForStalls(heard.source === 'page' && heard.isPlaying);
    }
    if (setDuration.match(action)) resetListenedSeconds();
    if (setCurrentTrackFile.match(action) && heard.track && heard.source === 'page') void bring(heard.track);
    if (setTime.match(action) && action.payload.shouldSeek && heard.source === 'page')
      engine.setCurrentTimeForPlayer(action.payload.time);
  }

  return { engine, follow };
}
