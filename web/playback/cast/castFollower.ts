import { addListener, removeListener } from '@reduxjs/toolkit';
import i18next from 'i18next';
import { logError } from '../../core/log';
import type { AppStore, AppThunk } from '../../core/store/storeTypes';
import { showDeviceCommandError, showLastingToast } from '../../core/toasts';
import type { Track } from '../../core/tracks/trackTypes';
import { setPause } from '../commands/commandOperations';
import { setCasting, setTime, updatePlayingStatus } from '../state/playerChanges';
import { selectPlayableQueue, selectSoundSource } from '../state/playerSelectors';
import type { QueuedTrack } from '../state/playerTypes';
import { moveOnFrom, playEntry } from '../queue/queueOperations';
import type { Clock } from '../../core/clock';
import { toIds } from '../queue/queuedTracks';
import { resolveTrackUrl } from '../sound/resolveTrackUrl';
import type { CastSession, ReceiverMedia } from './castSender';

/** The current track and those after it. */
const LOADED_TRACKS = 21;
const CHECK_MS = 1_000;

/** The page takes the track up where the receiver was, and waits for the user to go on. */
export const leaveCast = (): AppThunk => (dispatch, getState) => {
  if (selectSoundSource(getState()) === 'cast') dispatch(updatePlayingStatus(false));
  dispatch(setCasting(false));
};

async function withAddresses(tracks: Track[]): Promise<Track[]> {
  const files = await Promise.all(tracks.map(track => resolveTrackUrl(track).catch(() => '')));
  if (!files[0]) throw new Error('The track has no address');
  return tracks.map((track, place) => ({ ...track, file: files[place] ?? '' })).filter(({ file }) => file);
}

/** The receiver follows the player's state, as the page's own sound does; and the state its reports. */
export function createCastFollower(
  { dispatch, getState }: Pick<AppStore, 'dispatch' | 'getState'>,
  clock: Clock,
) {
  let session: CastSession | null = null;
  let stopChecks = () => {};
  let media: ReceiverMedia | null = null;
  /** The id of the track that the receiver plays or is being given. */
  let receiverHas: string | undefined;
  /** The ids of those that it goes on with by itself, where that is known. */
  let receiverNext: string[] | undefined;
  /** The newest load while it runs: until it ends, the receiver reports the track before. */
  let load: object | null = null;
  let hasFailed = false;
  let isMovingAlong = false;
  /** Whoever chooses a speaker wants to hear it. */
  let isStarting = false;
  /** What the receiver was told last. */
  let told: { playing: boolean; volume?: number } = { playing: false };

  const shallPlay = () => isStarting || getState().player.playing;

  function adopt(playing: ReceiverMedia, isPlaying: boolean) {
    media = playing;
    told = { playing: isPlaying };
  }

  function steer({ play, pause, setVolume }: ReceiverMedia) {
    const { playing, volume, muted } = getState().player;
    if (playing !== told.playing) (playing ? play : pause)();
    if (volume !== told.volume) setVolume(volume, muted);
    told = { playing, volume };
  }

  const seeking = {
    actionCreator: setTime,
    effect({ payload }: ReturnType<typeof setTime>) {
      if (payload.shouldSeek) media?.seek(payload.time);
    },
  };

  async function give(track: QueuedTrack, { getMedia, isConnected, load: loadTracks }: CastSession) {
    const own = (load = {});
    receiverHas = track.id;
    hasFailed = false;
    try {
      let playing = getMedia();
      let isPlaying = !playing?.isPaused();
      if (playing?.getTrack()?.id !== track.id) {
        const upcoming = selectPlayableQueue(getState()).slice(0, LOADED_TRACKS - 1);
        const tracks = await withAddresses([track, ...upcoming]);
        if (load !== own) return;
        const isStarted = shallPlay();
        playing = await loadTracks(tracks, isStarted);
        receiverNext = toIds(tracks.slice(1));
        isPlaying = shallPlay();
        // The user was quicker.
        if (load === own && isPlaying !== isStarted) (isPlaying ? playing.play : playing.pause)();
      }
      if (load !== own || !playing) return;
      load = null;
      isStarting = false;
      adopt(playing, isPlaying);
      dispatch(updatePlayingStatus(isPlaying));
    } catch (error) {
      if (load !== own) return;
      logError('Error loading media to cast:', error);
      load = null;
      isStarting = false;
      // Paused, so that the user can try again.
      hasFailed = true;
      receiverHas = undefined;
      dispatch(updatePlayingStatus(false));
      // Of one that is gone the next check tells.
      if (isConnected()) showDeviceCommandError();
    }
  }

  /** The receiver went on by itself, to whichever track of its queue. */
  async function moveAlong(playing: ReceiverMedia, { id }: Track) {
    isMovingAlong = true;
    receiverHas = id;
    receiverNext = receiverNext?.slice(receiverNext.indexOf(id) + 1);
    adopt(playing, told.playing);
    const { currentTrack, queue } = getState().player;
    const entry = queue.find(each => each.id === id);
    await dispatch(entry && entry !== queue[0] ? playEntry(entry) : moveOnFrom(currentTrack));
    isMovingAlong = false;
    // What follows here may be another one by now.
    follow();
  }

  /** A song that was pressed comes before those that follow it; alone it would be repeated. */
  async function giveMore(playing: ReceiverMedia) {
    const upcoming = selectPlayableQueue(getState()).slice(0, LOADED_TRACKS - 1);
    if (receiverNext?.length !== 0 || upcoming.length === 0) return;
    receiverNext = toIds(upcoming);
    try {
      await playing.append(await withAddresses(upcoming));
    } catch (error) {
      logError('Error adding songs to cast:', error);
      receiverNext = undefined;
    }
  }

  /** What the receiver does not have next it is given when the current track ends. */
  function handOver(playing: ReceiverMedia, { duration }: Track) {
    // The receiver knows it best, and not at once.
    const left = ((duration || getState().player.duration) - playing.getTime()) * 1_000;
    const [next] = selectPlayableQueue(getState());
    if (left > CHECK_MS || playing.isPaused() || next?.id === receiverNext?.[0]) return;
    const ending = getState().player.currentTrack;
    const own = session;
    clock.after(left, () => {
      // Somebody may have paused it meanwhile, or left the speaker.
      if (session === own && getState().player.playing) void dispatch(moveOnFrom(ending));
    });
  }

  function check() {
    if (!session || load || isMovingAlong) return;
    if (!session.isConnected()) {
      dispatch(leaveCast());
      showLastingToast('warning', i18next.t('Cast device lost', { ns: 'controls' }));
      return;
    }
    const playing = session.getMedia();
    if (!playing) {
      // Its music has ended by itself: it is given the current track again.
      receiverHas = undefined;
      follow();
      return;
    }
    const track = playing.getTrack();
    if (!track || !receiverHas) return;
    if (track.id !== receiverHas) {
      void moveAlong(playing, track);
      return;
    }
    const time = Math.floor(playing.getTime());
    if (time !== getState().player.currentTime) dispatch(setTime({ time }));
    void giveMore(playing);
    handOver(playing, track);
  }

  function end() {
    if (!session) return;
    const ended = session;
    session = media = load = null;
    receiverHas = receiverNext = undefined;
    stopChecks();
    dispatch(removeListener(seeking));
    ended.end();
    // A device plays now, or nobody is signed in any more.
    if (getState().player.casting) dispatch(leaveCast());
  }

  /** To be called after every change of the state. */
  function follow() {
    if (!session || isMovingAlong) return;
    if (selectSoundSource(getState()) !== 'cast') {
      end();
      return;
    }
    const { currentTrack, playing } = getState().player;
    if (!currentTrack) {
      media?.pause();
      media = null;
      receiverHas = undefined;
    } else if (currentTrack.id !== receiverHas && (playing || !hasFailed)) {
      void give(currentTrack, session);
    } else if (media) {
      steer(media);
    }
  }

  return {
    end,
    follow,
    async begin(granted: CastSession) {
      if (session) return;
      if (getState().player.playing) await dispatch(setPause());
      session = granted;
      isStarting = true;
      stopChecks = clock.every(CHECK_MS, check);
      dispatch(addListener(seeking));
      dispatch(setCasting(true));
      dispatch(setTime({ time: 0 }));
    },
  };
}
