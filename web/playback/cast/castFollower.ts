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
import { findFreshUrl, resolveTrackUrl } from '../sound/resolveTrackUrl';
import type { CastSession, SpeakerMedia } from './castSender';

/** Number of tracks that a speaker gets: the current one and the next 20. */
const LOADED_TRACKS = 21;
const CHECK_MS = 1_000;

/** Ends casting. The page gets the track at the speaker's position, but doesn't play it until the user clicks Play. */
export const leaveCast = (): AppThunk => (dispatch, getState) => {
  if (selectSoundSource(getState()) === 'cast') dispatch(updatePlayingStatus(false));
  dispatch(setCasting(false));
};

async function withAddresses(tracks: Track[], findUrl = resolveTrackUrl): Promise<Track[]> {
  const files = await Promise.all(tracks.map(track => findUrl(track).catch(() => '')));
  if (!files[0]) throw new Error('The track has no address');
  return tracks.map((track, place) => ({ ...track, file: files[place] ?? '' })).filter(({ file }) => file);
}

/** Keeps the speaker in step with the player's state, and the state with the speaker's reports. */
export function createCastFollower(
  { dispatch, getState }: Pick<AppStore, 'dispatch' | 'getState'>,
  clock: Clock,
) {
  let session: CastSession | null = null;
  let stopChecks = () => {};
  let media: SpeakerMedia | null = null;
  /** Id of the track that the speaker plays or is loading. */
  let speakerTrackId: string | undefined;
  /** Ids of the tracks that the speaker will play next by itself. After a reload of the page they are unknown. */
  let speakerNextIds: string[] | undefined;
  /** The newest load, while it is pending. Until it ends, the speaker reports the previous track. */
  let load: object | null = null;
  let hasFailed = false;
  let isFollowingSpeaker = false;
  /** The user has just chosen a speaker: it plays even if the page was paused. */
  let isStarting = false;
  let lastCommands: { playing: boolean; volume?: number } = { playing: false };

  const shouldPlay = () => isStarting || getState().player.playing;

  function adopt(playing: SpeakerMedia, isPlaying: boolean) {
    media = playing;
    lastCommands = { playing: isPlaying };
  }

  function sendCommands({ play, pause, setVolume }: SpeakerMedia) {
    const { playing, volume, muted } = getState().player;
    if (playing !== lastCommands.playing) (playing ? play : pause)();
    if (volume !== lastCommands.volume) setVolume(volume, muted);
    lastCommands = { playing, volume };
  }

  const seeking = {
    actionCreator: setTime,
    effect({ payload }: ReturnType<typeof setTime>) {
      if (payload.shouldSeek) media?.seek(payload.time);
    },
  };

  async function loadTrack(track: QueuedTrack, { getMedia, isConnected, load: loadTracks }: CastSession) {
    const own = (load = {});
    speakerTrackId = track.id;
    hasFailed = false;
    try {
      let playing = getMedia();
      let isPlaying = !playing?.isPaused();
      if (playing?.getTrack()?.id !== track.id) {
        const upcoming = selectPlayableQueue(getState()).slice(0, LOADED_TRACKS - 1);
        let tracks = await withAddresses([track, ...upcoming]);
        if (load !== own) return;
        const isStarted = shouldPlay();
        playing = await loadTracks(tracks, isStarted).catch(async error => {
          if (load !== own || !isConnected()) throw error;
          // The URLs may have expired.
          tracks = await withAddresses([track, ...upcoming], findFreshUrl);
          if (load !== own) throw error;
          return loadTracks(tracks, isStarted);
        });
        speakerNextIds = toIds(tracks.slice(1));
        isPlaying = shouldPlay();
        // The user has paused or resumed while the speaker was loading.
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
      // Prevents a retry until the user clicks Play.
      hasFailed = true;
      speakerTrackId = undefined;
      dispatch(updatePlayingStatus(false));
      // If the connection to the speaker is lost, `check` shows a message of its own.
      if (isConnected()) showDeviceCommandError();
    }
  }

  /** The speaker has moved on by itself to another track of its queue. */
  async function followSpeaker(playing: SpeakerMedia, { id }: Track) {
    isFollowingSpeaker = true;
    speakerTrackId = id;
    speakerNextIds = speakerNextIds?.slice(speakerNextIds.indexOf(id) + 1);
    adopt(playing, lastCommands.playing);
    const { currentTrack, queue } = getState().player;
    const entry = queue.find(each => each.id === id);
    await dispatch(entry && entry !== queue[0] ? playEntry(entry) : moveOnFrom(currentTrack));
    isFollowingSpeaker = false;
    // If the player has moved on to another track than the speaker, the speaker has to load that one.
    follow();
  }

  /**
   * A clicked track is loaded before the queue is known. This adds the queue later, so that the speaker can continue.
   */
  async function appendQueue(playing: SpeakerMedia) {
    const upcoming = selectPlayableQueue(getState()).slice(0, LOADED_TRACKS - 1);
    if (speakerNextIds?.length !== 0 || upcoming.length === 0) return;
    speakerNextIds = toIds(upcoming);
    try {
      await playing.append(await withAddresses(upcoming));
    } catch (error) {
      logError('Error adding songs to cast:', error);
      speakerNextIds = undefined;
    }
  }

  /** If the speaker's next track isn't the player's, loads the player's next track as soon as the current one ends. */
  function handOver(playing: SpeakerMedia, { duration }: Track) {
    // The speaker knows the exact duration, but reports it only after a while.
    const left = ((duration || getState().player.duration) - playing.getTime()) * 1_000;
    const [next] = selectPlayableQueue(getState());
    if (left > CHECK_MS || playing.isPaused() || next?.id === speakerNextIds?.[0]) return;
    const ending = getState().player.currentTrack;
    const own = session;
    clock.after(left, () => {
      // The user may have paused or left the speaker meanwhile.
      if (session === own && getState().player.playing) void dispatch(moveOnFrom(ending));
    });
  }

  function check() {
    if (!session || load || isFollowingSpeaker) return;
    if (!session.isConnected()) {
      dispatch(leaveCast());
      showLastingToast('warning', i18next.t('Cast device lost', { ns: 'controls' }));
      return;
    }
    const playing = session.getMedia();
    if (!playing) {
      // The speaker has nothing to play any more, so it gets the current track again.
      speakerTrackId = undefined;
      follow();
      return;
    }
    const track = playing.getTrack();
    if (!track || !speakerTrackId) return;
    if (track.id !== speakerTrackId) {
      void followSpeaker(playing, track);
      return;
    }
    // Each play has a media object of its own, also if the same track is repeated, and only the newest accepts commands.
    media = playing;
    const time = Math.floor(playing.getTime());
    if (time !== getState().player.currentTime) dispatch(setTime({ time }));
    void appendQueue(playing);
    handOver(playing, track);
  }

  function end() {
    if (!session) return;
    const ended = session;
    session = media = load = null;
    speakerTrackId = speakerNextIds = undefined;
    stopChecks();
    dispatch(removeListener(seeking));
    ended.end();
    // Casting also ends when the zone gets a device. In that case `leaveCast()` hasn't run yet.
    if (getState().player.casting) dispatch(leaveCast());
  }

  /** To be called after every change of the state. */
  function follow() {
    if (!session || isFollowingSpeaker) return;
    if (selectSoundSource(getState()) !== 'cast') {
      end();
      return;
    }
    const { currentTrack, playing } = getState().player;
    if (!currentTrack) {
      media?.pause();
      media = null;
      speakerTrackId = undefined;
    } else if (currentTrack.id !== speakerTrackId && (playing || !hasFailed)) {
      void loadTrack(currentTrack, session);
    } else if (media) {
      sendCommands(media);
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
