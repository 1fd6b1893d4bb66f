// @vitest-environment happy-dom
import { isAction, type Middleware } from '@reduxjs/toolkit';
import { renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userLeft } from '../../core/auth/authActions';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import type { RootState } from '../../core/store/rootState';
import type { AppDispatch } from '../../core/store/storeTypes';
import { createTestStore } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import { tracksApi } from '../../core/tracks/tracksApi';
import { currentZoneChosen } from '../../core/zones/zonesActions';
import { FakeSound } from '../sound/fakeAudio';
import { playerActions } from '../state/playerActions';
import { playerSlice } from '../state/playerSlice';
import type { PlayerState } from '../state/playerTypes';
import { toQueued } from '../queue/queuedTracks';
import { createSoundFollower } from '../sound/soundFollower';
import { startCast, useCastToggle } from './castConnection';

/**
 * Gives each track its own URL, so a test can tell from a URL which track was loaded or heard.
 */
const fileOf = (id: string) => `http://sound.test/${id}`;
/**
 * The id is also the title, and this is what arrives in albumArtist, so the tests read from that
 * field which track was loaded.
 */
const trackOf = (id: string) =>
  toQueued(normalizeTrack({ id, title: id, artistName: 'Ada', duration: 200, file: fileOf(id) }));
/**
 * Uses a real timeout, which works because only the interval functions are faked. It gives pending
 * promises time to settle.
 */
const wait = () => new Promise(resolve => setTimeout(resolve, 10));

type Item = {
  contentId: string;
  duration?: number;
  metadata: { albumArtist: string; images: { url: string }[] };
};
/**
 * The name record is that of this test: classOf stores the first constructor argument of
 * LoadRequest and QueueItem under it.
 */
type LoadRequest = { record: Item; autoplay: boolean; queueData: { items: { record: Item }[] } };

/** A cast speaker, as the vendor's script represents it. */
class FakeSpeaker {
  /**
   * Includes refused requests, so its length is the number of attempts.
   */
  loads: LoadRequest[] = [];
  /**
   * Commands that reached the media now playing, as a name and, if there was a request, its JSON:
   * 'seek {"currentTime":90}'.
   */
  asked: string[] = [];
  time = 0;
  /**
   * Makes loads and additions to the queue fail, but not commands such as pause.
   */
  isRefusing = false;
  /**
   * A load fails if its first track has this URL. The other items of the queue are not checked.
   */
  expiredUrl = '';
  session = {
    status: 'connected',
    media: [] as object[],
    // Recorded before the decision, so that tests can count refused loads too. An accepted load
    // plays at once and hands over the new media object.
    loadMedia: (request: LoadRequest, settle: (media?: object) => void, fail: (error: Error) => void) => {
      this.loads.push(request);
      const isExpired = request.record.contentId === this.expiredUrl;
      if (this.isRefusing || isExpired) return fail(new Error('refused'));
      this.play(request.record);
      settle(this.session.media[0]);
    },
    stop: () => {
      this.session.status = 'stopped';
    },
  };

  /** The speaker moves on by itself to an item of its queue. */
  goOn(place: number) {
    // Place 0 is the track that was loaded, so 1 is the next one. Beyond the end of the queue
    // nothing happens.
    const item = this.loads.at(-1)?.queueData.items[place];
    if (item) this.play(item.record);
  }

  play(record: Item) {
    const hear = (name: string) => (request: object | null) => {
      // Speakers refuse commands for media that they no longer play.
      if (this.session.media[0] !== media) return;
      this.asked.push(request ? `${name} ${JSON.stringify(request)}` : name);
    };
    // A new object for each track, even for the same track again. Its playerState stays 'PLAYING'
    // after a pause, since the fake only records commands.
    const media = {
      media: record,
      playerState: 'PLAYING',
      getEstimatedTime: () => this.time,
      play: hear('play'),
      pause: hear('pause'),
      seek: hear('seek'),
      setVolume: hear('volume'),
      // Adds to the queue of the last load, so goOn can reach the new items afterwards.
      queueInsertItems: (
        { added }: { added: { record: Item }[] },
        settle: () => void,
        fail: (error: Error) => void,
      ) => {
        if (this.isRefusing) return fail(new Error('refused'));
        this.loads.at(-1)?.queueData.items.push(...added);
        settle();
      },
    };
    this.session.media = [media];
  }
}

let speaker: FakeSpeaker;
/**
 * Set by initialize. Calling it plays the part of the cast script when it finds an existing
 * session.
 */
let reportSession: (session: object) => void;

/**
 * Makes a class that stores its constructor arguments under the given names, by position: with
 * 'level' and 'muted', new Volume(0, true) gives { level: 0, muted: true }. Other fields have to
 * be assigned later by the code under test.
 */
const classOf = (...names: string[]) =>
  class {
    constructor(...values: unknown[]) {
      names.forEach((name, place) => Object.assign(this, { [name]: values[place] }));
    }
  };
/**
 * One object serves all tests. It reads the variable speaker only when called, so each test gets
 * its own speaker.
 */
const chrome = {
  cast: {
    isAvailable: true,
    initialize(config: { onSession: typeof reportSession }, done: () => void) {
      reportSession = config.onSession;
      done();
    },
    requestSession: (done: (session: object) => void) => done(speaker.session),
    SessionRequest: classOf(),
    ApiConfig: classOf('request', 'onSession'),
    Image: classOf('url'),
    Volume: classOf('level', 'muted'),
    media: {
      MediaInfo: classOf('contentId'),
      MusicTrackMediaMetadata: classOf(),
      QueueItem: classOf('record'),
      QueueData: classOf(),
      LoadRequest: classOf('record'),
      SeekRequest: classOf(),
      VolumeRequest: classOf('volume'),
      QueueInsertItemsRequest: classOf('added'),
    },
  },
};

const zone = { _id: 'z', id: 'z', name: '', active: true, isStreaming: false };
/**
 * Replaced by start. Until then it does nothing, so the cleanup can call it in any case.
 */
let stop = () => {};

/**
 * Sets up a store with track a playing and b and c queued, unless the test overrides this, and
 * connects both outputs: the page's fake sound through the middleware, and the speaker through
 * startCast. The result has two ways to pass time: sound.pass for the page's sound, and pass for
 * the intervals of casting.
 */
async function start(player: Partial<PlayerState> = {}) {
  const sound = new FakeSound();
  const playerMiddleware: Middleware<object, RootState, AppDispatch> = api => {
    const { follow } = createSoundFollower(api, sound.elements, sound.clock);
    return next => action => {
      // The reducer runs first, so the follower sees the state that results from the action.
      const result = next(action);
      // Thunks are functions and not actions, so they are not passed to the follower.
      if (isAction(action)) follow(action);
      return result;
    };
  };
  const { store } = createTestStore({
    answers: { 'POST /zones/:id/playing': {}, 'GET /next': [] },
    state: {
      zones: { currentZone: zone },
      player: { currentTrack: trackOf('a'), queue: ['b', 'c'].map(trackOf), duration: 200, ...player },
    },
    playerReducer: playerSlice.reducer,
    playerMiddleware,
  });
  stop = startCast(store);
  const { result } = renderHook(useCastToggle);
  // The hook gives null until casting is available, and toggle would do nothing before that.
  await vi.waitFor(() => expect(result.current).not.toBeNull());
  return {
    store,
    sound,
    player: () => store.getState().player,
    heard: () => Object.keys(sound.heard),
    async toggle() {
      // Reads the hook's latest value at each call, not the one from the start.
      await result.current?.();
      await wait();
    },
    // Waits before and after moving the clock: first for open work to finish, then for what the
    // intervals have started.
    async pass(seconds: number) {
      await wait();
      vi.advanceTimersByTime(seconds * 1_000);
      await wait();
    },
  };
}

beforeEach(() => {
  vi.stubGlobal('chrome', chrome);
  speaker = new FakeSpeaker();
  // Timeouts stay real, because wait depends on them.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
});
afterEach(() => {
  // Runs while the intervals are still faked, so that an interval is cleared on the clock that
  // created it.
  stop();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it('the speaker gets the current track and the next twenty, and the page stops playing', async () => {
  const queue = Array.from({ length: 40 }, (_, place) => trackOf(`q${place}`));
  const { store, player, toggle, sound, heard, pass } = await start({ queue });
  await store.dispatch(playerActions.resumePlaying());
  await wait();
  await sound.pass(1);
  // The page itself plays before casting, which gives meaning to the check for silence further
  // down.
  expect(heard()).toEqual([fileOf('a')]);
  await toggle();
  expect(player()).toMatchObject({ casting: true, playing: true, currentTime: 0 });
  const [load] = speaker.loads;
  expect(speaker.loads).toHaveLength(1);
  expect(load).toMatchObject({ autoplay: true, record: { contentId: fileOf('a'), duration: 200 } });
  expect(load?.record.metadata).toMatchObject({ albumArtist: 'a', images: [{ url: DEFAULT_COVER_IMAGE }] });
  // The current track and 20 of the 40 queued ones.
  expect(load?.queueData.items).toHaveLength(21);
  await sound.pass(1);
  expect(heard()).toEqual([]);

  speaker.time = 12.7;
  await pass(1);
  // The position is kept in whole seconds: 12.7 becomes 12.
  expect(player().currentTime).toBe(12);
  await store.dispatch(playerActions.toggleMute());
  expect(speaker.asked.at(-1)).toBe('volume {"volume":{"level":0,"muted":true}}');
});

it('the speaker pauses, seeks and resumes with the player', async () => {
  const { store, toggle, pass } = await start();
  await toggle();
  speaker.time = 12;
  await pass(1);
  // Drops the commands sent while connecting, so the list below holds just those of the three
  // actions.
  speaker.asked = [];
  await store.dispatch(playerActions.setPause());
  store.dispatch(playerActions.setTime({ time: 90, shouldSeek: true }));
  await store.dispatch(playerActions.resumePlaying());
  expect(speaker.asked).toEqual(['pause', 'seek {"currentTime":90}', 'play']);
});

it('after a disconnect the page shows the current track at its position, paused', async () => {
  const { store, player, toggle, pass, sound, heard } = await start();
  await store.dispatch(playerActions.resumePlaying());
  await pass(0);
  await sound.pass(3);
  await toggle();
  // Moves on while casting, so the disconnect has to keep track b and its position, not what the
  // page played before.
  await store.dispatch(playerActions.nextTrack());
  speaker.time = 50;
  await pass(1);
  await toggle();
  expect(speaker.session.status).toBe('stopped');
  expect(player()).toMatchObject({
    casting: false,
    playing: false,
    currentTrack: { id: 'b' },
    currentTime: 50,
  });
  // Lets the page's sound run on, to show that it stays silent and the position doesn't move until
  // the user resumes.
  await sound.pass(1);
  expect(heard()).toEqual([]);
  expect(player().currentTime).toBe(50);
  await store.dispatch(playerActions.resumePlaying());
  await sound.pass(1);
  expect(heard()).toEqual([fileOf('b')]);
});

it('the player follows when the speaker moves on by itself, without loading the track again', async () => {
  const { player, toggle, pass } = await start();
  await toggle();
  // Item 2 is c, so the speaker skips b. That is why only a appears among the last played tracks.
  speaker.goOn(2);
  await pass(1);
  expect(player()).toMatchObject({ currentTrack: { id: 'c', title: 'c' }, playing: true });
  expect(player().lastPlayedTracks.map(({ id }) => id)).toEqual(['a']);
  // More intervals pass, in case the player would answer the change by loading c itself.
  await pass(3);
  expect(player().currentTrack?.id).toBe('c');
  expect(speaker.loads).toHaveLength(1);
});

// With moved 0 the order stays b, c, which the speaker already has, so one load is enough. With
// moved 1 the next track is c, while the speaker would go on with b, so the player has to load c.
it.each([
  { queue: 'the one that the speaker has', goesOnWith: 'b', moved: 0, given: ['a'] },
  { queue: 'another one', goesOnWith: 'c', moved: 1, given: ['a', 'c'] },
])('plays a track to its end, then the next one: $queue', async ({ goesOnWith, moved, given }) => {
  const { store, player, toggle, pass } = await start();
  await toggle();
  store.dispatch(playerActions.reorderQueue({ from: 0, to: moved }));
  const loaded = () => speaker.loads.map(({ record }) => record.metadata.albumArtist);
  await pass(1);
  // 0.6 seconds before the end of the 200. The next load must not come yet.
  speaker.time = 199.4;
  await pass(1);
  expect(loaded()).toEqual(['a']);
  // The track ends.
  await pass(0.6);
  // In the other case the speaker is left alone, so the change can come only from the player.
  if (moved === 0) speaker.goOn(1);
  speaker.time = 0;
  await pass(1);
  expect(loaded()).toEqual(given);
  expect(player()).toMatchObject({ currentTrack: { id: goesOnWith }, playing: true });
});

// A speaker that takes the added tracks goes on to b by itself. One that refuses them needs a
// second load, for b.
it.each([
  { answer: 'takes', given: ['a'] },
  { answer: 'refuses', given: ['a', 'b'] },
])('continues after a single track, also if the speaker $answer more', async ({ answer, given }) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // With an empty queue, the first load holds nothing that could follow track a.
  const { store, player, toggle, pass } = await start({ queue: [] });
  await toggle();
  store.dispatch(playerActions.addTracksToQueue({ tracks: ['b', 'c'].map(trackOf) }));
  speaker.isRefusing = answer === 'refuses';
  await pass(1);
  // Only the addition is refused. The later load of b has to succeed, or the player could not
  // continue.
  speaker.isRefusing = false;
  speaker.time = 199.4;
  await pass(1);
  await pass(0.6);
  // The queue has become a, b, c, so place 1 is b.
  if (answer === 'takes') speaker.goOn(1);
  speaker.time = 0;
  await pass(1);
  expect(player()).toMatchObject({ currentTrack: { id: 'b' }, playing: true });
  expect(speaker.loads.map(({ record }) => record.metadata.albumArtist)).toEqual(given);
});

it('the speaker gets new URLs if those of the tracks have expired', async () => {
  vi.spyOn(tracksApi, 'getTrackUrl').mockImplementation(async id => `${fileOf(id)}?new`);
  const { player, toggle } = await start();
  // The first load, with the old URL of a, is refused. The next one has a new URL and is accepted.
  speaker.expiredUrl = fileOf('a');
  await toggle();
  // Checks all three items, since the URLs of queued tracks may be as old as that of the current
  // one.
  expect(speaker.loads.at(-1)?.queueData.items.map(({ record }) => record.contentId)).toEqual(
    ['a', 'b', 'c'].map(id => `${fileOf(id)}?new`),
  );
  expect(player()).toMatchObject({ casting: true, playing: true });
});

it('pauses a speaker that plays the same track a second time', async () => {
  const { store, toggle, pass } = await start({ queue: [trackOf('a')] });
  await toggle();
  // The URL is the same, but the media object is new, and the old one would ignore the pause. A
  // comparison by URL alone would miss this change.
  speaker.goOn(1);
  await pass(1);
  await store.dispatch(playerActions.setPause());
  expect(speaker.asked.at(-1)).toBe('pause');
});

it('the speaker gets the current track again when its queue has ended', async () => {
  const { player, toggle, pass } = await start();
  await toggle();
  // An empty list means that nothing is loaded any more, although the session is still connected.
  speaker.session.media = [];
  await pass(1);
  // Index 1 is the second load; the first came from connecting.
  expect(speaker.loads[1]).toMatchObject({ autoplay: true, record: { contentId: fileOf('a') } });
  expect(player()).toMatchObject({ currentTrack: { id: 'a' }, playing: true });
});

it.each(['pauses', 'disconnects'])(
  'the track stays the current one when the user %s just before its end',
  async what => {
    const { store, player, toggle, pass } = await start();
    await toggle();
    // Makes c the next track, which the speaker doesn't expect. This is the case in which the
    // player itself changes tracks at the end, and so the one that has to be called off.
    store.dispatch(playerActions.reorderQueue({ from: 0, to: 1 }));
    speaker.time = 199.4;
    await pass(1);
    if (what === 'pauses') await store.dispatch(playerActions.setPause());
    else await toggle();
    // The moment at which the track would have ended. Neither a pause nor a disconnect may be
    // followed by the next track.
    await pass(0.6);
    expect(player()).toMatchObject({ currentTrack: { id: 'a' }, playing: false });
  },
);

// The change of status is in a function because this table is built before beforeEach has created
// a speaker. The other two cases are told apart by words in their names.
it.each([
  ['the speaker is switched off', () => (speaker.session.status = 'disconnected')],
  ['the zone gets a device', undefined],
  ['the user signs out', undefined],
])('casting ends when %s', async (what, happen) => {
  const tell = vi.spyOn(toasts, 'showLastingToast').mockReturnValue();
  const { store, player, toggle, pass } = await start();
  await toggle();
  happen?.();
  if (what.includes('zone')) store.dispatch(currentZoneChosen({ ...zone, streamingDevice: 'd' }));
  if (what.includes('user')) store.dispatch(userLeft());
  await pass(1);
  expect(player()).toMatchObject({ casting: false });
  // Only stop() changes the status in the last two cases, so this shows that the speaker was told
  // to end. In the first case it is 'disconnected' already.
  expect(speaker.session.status).not.toBe('connected');
  // Only the loss of the speaker needs a message: linking a device and signing out are actions of the user.
  expect(tell).toHaveBeenCalledTimes(what.includes('speaker') ? 1 : 0);
});

it('a track that the speaker refuses is shown as paused, and loaded again on Play', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { store, player, toggle } = await start();
  speaker.isRefusing = true;
  await toggle();
  // The session itself remains after a refusal; only playback stops.
  expect(player()).toMatchObject({ casting: true, playing: false });
  speaker.isRefusing = false;
  await store.dispatch(playerActions.resumePlaying());
  await wait();
  // The refused load counts as the first.
  expect(speaker.loads).toHaveLength(2);
  expect(player().playing).toBe(true);
});

it('logs no error for a load that a newer one has replaced', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const { store, player, toggle } = await start();
  await toggle();
  const replaced: ((error: Error) => void)[] = [];
  // An arrow function, so it still works on its speaker after being taken off the session and put
  // back.
  const { loadMedia } = speaker.session;
  // Leaves the load open and keeps its failure callback, to call it once a newer load has taken
  // its place.
  speaker.session.loadMedia = (_request, _settle, fail) => void replaced.push(fail);
  // Not awaited, because the load of b stays open.
  void store.dispatch(playerActions.nextTrack());
  await wait();
  speaker.session.loadMedia = loadMedia;
  void store.dispatch(playerActions.nextTrack());
  await wait();
  expect(replaced).toHaveLength(1);
  // The failure of b arrives when c already plays. It must neither pause the player nor be logged.
  replaced.forEach(fail => fail(new Error('cancelled')));
  await wait();
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 'c' } });
  expect(log).not.toHaveBeenCalledWith('Error loading media to cast:', expect.anything());
});

it('after a reload of the page, the session continues without loading the track again', async () => {
  const { player } = await start();
  // The speaker already plays the player's current track, without any load from this page.
  speaker.play({ contentId: fileOf('a'), metadata: { albumArtist: 'a', images: [] } });
  reportSession(speaker.session);
  await wait();
  expect(player()).toMatchObject({ casting: true, playing: true });
  // A load here would start the track again from the page, although it never stopped on the
  // speaker.
  expect(speaker.loads).toEqual([]);
});

it('ignores existing sessions after a sign-out', async () => {
  const { player } = await start();
  // The callback given to initialize can still be called after this, so it has to ignore the
  // session. The cleanup calls stop a second time, which must do no harm.
  stop();
  reportSession(speaker.session);
  await wait();
  expect(player().casting).toBe(false);
});
