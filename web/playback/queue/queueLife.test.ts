// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { userRecognized } from '../../core/auth/authActions';
import { bannedSongsActions } from '../../core/library/bannedSongsSlice';
import { fetchMyPlaylists } from '../../core/library/libraryOperations';
import { likedSongsActions } from '../../core/library/likedSongsSlice';
import { playlistActions } from '../../core/playlists/playlistSlice';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { tracksLeftPlaylist } from '../../core/store/serviceEvents';
import type { AppDispatch } from '../../core/store/storeTypes';
import { type Answers, refuse } from '../../core/store/testStore';
import { skipToNext } from '../commands/systemCommands';
import {
  createPlayer,
  fileOf,
  many,
  openPlaylist,
  playlist,
  tracksOf,
  trackOf,
  zone,
} from '../playerTesting';
import { playerActions } from '../state/playerActions';
import { takeOutOfQueue } from './changeQueue';
import { reloadQueueOf } from './refillQueue';

// Spies must not leak into the next test, even when one fails.
afterEach(() => vi.restoreAllMocks());

/**
 * Has the right to explicit tracks, which some tests withdraw by recognizing the same user with
 * empty permissions.
 */
const user: User = { id: 'u', email: '', role: 'location', permissions: ['track:explicit:play'] };
const rude = { ...trackOf('rude'), isExplicit: true };

const toMarks = (ids: string[]) => ({
  items: tracksOf(...ids),
  ids: Object.fromEntries(ids.map(id => [id, true as const])),
  hasFetched: true,
});

/** The fake service returns 20 tracks from the playlist's saved index on, and starts over at its end. */
function playList(id: string, ids: string[], answers: Answers = {}) {
  // The playlist as the service knows it. The handlers below read both variables when they are
  // called, so later answers follow each change.
  let [list, index] = [ids, 0];
  // All tracks that can be served, including those that join a list later. An id that is missing
  // here silently drops out in toTracks.
  const records = new Map([...tracksOf(...ids, ...many('new ', 5)), rude].map(track => [track.id, track]));
  const toTracks = (some: string[]) => some.flatMap(each => records.get(each) ?? []);
  const record = () => ({ ...playlist, id, _id: id, tracks: list }) as Playlist;
  const isPlaylist = id === 'p1';
  // With the list a, b, c and the index 1, GET /next answers b, c, a. A short list is returned
  // once and not repeated up to 20 tracks.
  const page = createPlayer(
    {
      'GET /next': () => toTracks([...list.slice(index), ...list.slice(0, index)]).slice(0, 20),
      'GET /zones/:id': { ...zone, mediaToPlay: { type: 'playlist', id } },
      'PATCH /playlists/:id': ({ body }) => {
        // The parentheses are needed: a statement that starts with a brace would be read as a
        // block.
        ({ index } = body as { index: number });
        return record();
      },
      ...answers,
    },
    {
      state: {
        auth: { user },
        playlist: isPlaylist ? { playlist: record(), tracks: toTracks(ids) } : {},
        likedSongs: toMarks(id === 'liked-tracks' ? ids : []),
      },
    },
  );
  const { dispatch } = page.store;
  return {
    ...page,
    queue: () => page.player().queue.map(track => track.id),
    start: () => dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id } })),
    // Gives follow-up requests 0.1 seconds to end before the current track is read, so that
    // consecutive calls don't overlap.
    async next() {
      await dispatch(skipToNext());
      await page.pass(0.1);
      return page.player().currentTrack?.id;
    },
    /** Changes the playlist as this page or another computer would. */
    change(changed: string[]) {
      // The service's list changes first. A reload that the dispatch sets off then already gets
      // the new order.
      list = changed;
      dispatch(playlistActions.updatePlaylist({ playlist: record() }));
    },
  };
}

it("after a single track from a search the zone's own media continue", async () => {
  const { store, sound, heard, pass, player } = createPlayer();
  sound.files[fileOf('found')] = { duration: 20 };
  await store.dispatch(playerActions.startPlayingContext({ songs: tracksOf('found'), index: 0 }));
  // Collects each different mix of audible tracks in the order of its first appearance. Sorting
  // the names gives the same mix the same key. The track lasts 20 seconds and 25 are watched,
  // which includes the change.
  const seen = new Set<string>();
  for (let second = 0; second < 25; second += 1) {
    await pass(1);
    seen.add(heard().sort().join('+'));
  }
  // The middle entry demands an overlap of both tracks. A silent moment between them would add a
  // further entry and fail the test.
  expect([...seen]).toEqual(['found', 'found+n1', 'n1']);
  expect(player()).toMatchObject({ playing: true, mediaToPlay: zone.mediaToPlay });
});

it('tracks that are added to a playlist of one track play next', async () => {
  const { start, next, change, pass } = playList('p1', ['a']);
  await start();
  await pass(0.1);
  // The only known track, a, is also the last one and is playing, so the longer list counts as
  // grown and the queue is reloaded. Without that, a would be repeated before the new tracks.
  change(['a', 'new 1', 'new 2']);
  await pass(0.1);
  expect(await next()).toBe('new 1');
  expect(await next()).toBe('new 2');
  expect(await next()).toBe('a');
});

it('if the service had no next track, it is asked again at the end of the current one', async () => {
  let served = tracksOf();
  const { store, player, pass } = createPlayer({ 'GET /next': () => served });
  await store.dispatch(playerActions.startPlayingContext({ songs: tracksOf('a'), index: 0 }));
  await pass(0.1);
  // Nothing waits and no request is open, so b can only come from a new request.
  expect(player()).toMatchObject({ queue: [], isQueuePending: false });
  served = tracksOf('b');
  void store.dispatch(playerActions.nextTrack());
  await pass(0.1);
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 'b' } });
});

it('all liked tracks play before the first one is repeated', async () => {
  // More than two answers of 20 tracks can hold, so the queue has to continue correctly beyond
  // them. The 46th track shows where the next round begins.
  const liked = many('l', 45);
  const { start, next, player } = playList('liked-tracks', liked);
  await start();
  const played = [player().currentTrack?.id];
  while (played.length < 46) played.push(await next());
  expect(played).toEqual([...liked, 'l1']);
});

it.each([{ delayMs: 10 }, { delayMs: 300 }])(
  'Next plays all tracks of a shuffled playlist in each round, also if the next ones take $delayMs ms',
  async ({ delayMs }) => {
    const tracks = many('p', 6);
    const shuffled = { ...playlist, shuffle: true, tracks };
    const { store, player, pass } = createPlayer(
      {
        'GET /next': () => new Promise(resolve => setTimeout(resolve, delayMs, tracksOf(...tracks))),
        'GET /zones/:id': { ...zone, mediaToPlay: { type: 'playlist', id: 'p1' } },
        'PATCH /playlists/:id': shuffled,
      },
      { state: { playlist: { playlist: shuffled, tracks: tracksOf(...tracks) } } },
    );
    await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id: 'p1' } }));
    const played = [player().currentTrack?.id];
    // There are more clicks than tracks needed, because a click may find the next track not loaded
    // yet. The loop ends after 18 tracks, three rounds of six.
    for (let click = 0; click < 60 && played.length < 18; click += 1) {
      void store.dispatch(playerActions.nextTrack());
      await pass(0);
      const id = player().currentTrack?.id;
      // A click that has changed nothing so far is not counted as another play.
      if (id !== played.at(-1)) played.push(id);
    }
    // Sorted, because each round may have its own order but must contain all six tracks.
    for (const start of [0, 6, 12]) expect(played.slice(start, start + 6).toSorted()).toEqual(tracks);
  },
);

it('a playlist plays all its tracks, even if its page was closed after a change of the order', async () => {
  const ids = many('p', 30);
  const { start, next, change, store, player } = playList('p1', ids, { 'GET /playlists': [playlist] });
  await store.dispatch(fetchMyPlaylists());
  await start();
  const played = [player().currentTrack?.id];
  // The first track moves to the end, and then the open playlist is taken out of the store. The 30
  // tracks exceed one answer of 20, so the queue must continue without that page's data.
  change([...ids.slice(1), 'p1']);
  store.dispatch(playlistActions.setPlaylist({ playlist: null }));
  while (played.length < 30) played.push(await next());
  // Thirty different ids in thirty plays mean that no track was repeated or left out. The order
  // itself is not checked.
  expect(new Set(played).size).toBe(30);
});

const ban = (id: string) => bannedSongsActions.addSong({ song: { id } });

// Each case starts with a playing and b, rude and c in the queue, and names what must be left
// after its action. Without an id it uses the playlist p1.
it.each([
  { what: 'a track is banned', act: (dispatch: AppDispatch) => dispatch(ban('b')), queue: ['rude', 'c'] },
  {
    what: 'tracks are removed from the playlist',
    act: (dispatch: AppDispatch) =>
      dispatch(tracksLeftPlaylist({ playlistId: 'p1', trackIds: ['b', 'rude'] })),
    queue: ['c'],
  },
  {
    what: 'tracks are removed from another playlist',
    // The queued b comes from p1, so leaving p2 must not affect it.
    act: (dispatch: AppDispatch) => dispatch(tracksLeftPlaylist({ playlistId: 'p2', trackIds: ['b'] })),
    queue: ['b', 'rude', 'c'],
  },
  {
    what: 'the playlist now skips explicit tracks',
    // Here the user keeps the right to explicit tracks; the playlist's own setting alone takes
    // rude out.
    act: (dispatch: AppDispatch) =>
      dispatch(
        playlistActions.updatePlaylist({
          playlist: { ...playlist, tracks: ['a', 'b', 'rude', 'c'], skipExplicit: true },
        }),
      ),
    queue: ['b', 'c'],
  },
  {
    what: 'the user may no longer hear explicit tracks',
    act: (dispatch: AppDispatch) => dispatch(userRecognized({ ...user, permissions: [] })),
    queue: ['b', 'c'],
  },
  {
    what: 'a liked track is unliked',
    id: 'liked-tracks',
    // Being liked matters only for entries whose media are the liked tracks. In an ordinary
    // playlist b would stay.
    act: (dispatch: AppDispatch) => dispatch(likedSongsActions.removeSong({ id: 'b' })),
    queue: ['rude', 'c'],
  },
])('when $what, the queue is $queue', async ({ id = 'p1', act, queue: expected }) => {
  const { start, queue, store } = playList(id, ['a', 'b', 'rude', 'c'], { 'GET /banned': refuse(503) });
  await start();
  expect(queue()).toEqual(['b', 'rude', 'c']);
  act(store.dispatch);
  // Read right after the dispatch, without waiting: the removal has to happen synchronously.
  expect(queue()).toEqual(expected);
});

it.each([
  { what: 'banned', act: ban('c') },
  { what: 'removed', act: tracksLeftPlaylist({ playlistId: 'p1', trackIds: ['c'] }) },
])('a track that is $what while the queue is loading is not in it', async ({ act }) => {
  let release = () => {};
  const held = new Promise<void>(resolve => (release = resolve));
  // Served once, then the answers are empty. Only this late response can bring c into the queue.
  const answers = [tracksOf('a', 'b', 'c', 'd')];
  const { start, queue, store, pass } = playList('p1', ['a', 'b', 'c', 'd'], {
    'GET /next': () => held.then(() => answers.pop() ?? []),
  });
  // Not awaited, as the response is still held back and the action below has to come before it.
  void start();
  await pass(0.1);
  // The queue doesn't contain c yet, so there is nothing to remove now. A ban is applied when the
  // tracks arrive, while a removal is repeated once the pending request has ended.
  store.dispatch(act);
  release();
  await pass(0.1);
  expect(queue()).toEqual(['b', 'd']);
});

it('a track that was banned while it played does not return to the queue with Previous', async () => {
  const { start, next, queue, store, pass } = playList('p1', ['a', 'b', 'c']);
  await start();
  await next();
  store.dispatch(ban('b'));
  await store.dispatch(playerActions.previousTrack());
  await pass(0.1);
  // After c the next round begins with a. The banned b is not put back in front of them.
  expect(queue()).toEqual(['c', 'a']);
});

it('Previous puts no track into the queue twice, even if the next cycle of a short playlist is there', async () => {
  const { start, next, queue, store, pass } = playList('p1', ['a', 'b', 'c']);
  await start();
  for (let step = 0; step < 2; step += 1) await next();
  for (let step = 0; step < 2; step += 1) await store.dispatch(playerActions.previousTrack());
  await pass(0.1);
  // Compares the queue with its own set of ids, so only duplicates can fail. With three tracks,
  // the next round may already be queued when Previous puts tracks back.
  expect(queue().toSorted()).toEqual([...new Set(queue())].toSorted());
});

it('Previous skips tracks that the user may no longer hear', async () => {
  const { start, next, player, store } = playList('p1', ['a', 'rude', 'b', 'c']);
  await start();
  await next();
  await next();
  // The right is withdrawn while b plays, so rude lies directly before it in the history and has
  // to be passed over to reach a.
  store.dispatch(userRecognized({ ...user, permissions: [] }));
  await store.dispatch(playerActions.previousTrack());
  expect(player().currentTrack?.id).toBe('a');
});

it('a track that is banned during a refused start is not in the queue afterwards', async () => {
  let answer: unknown = { id: 'z1' };
  const { start, queue, store, pass } = playList('p1', ['a', 'b', 'c', 'd'], {
    'PATCH /zones/:id': () => answer,
  });
  await start();
  // The handler reads this variable at each request: the first start is accepted, the second one
  // refused.
  answer = refuse(400);
  void store.dispatch(
    playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's9' }, track: trackOf('x') }),
  );
  // Falls between the start and its refusal. The tracks that come back afterwards must be checked
  // against this ban, too.
  store.dispatch(ban('c'));
  await pass(0.1);
  expect(queue()).toEqual(['a', 'b', 'd']);
});

it('a playlist starts with its whole queue, even if the page knows an older order', async () => {
  const { store, player, pass } = createPlayer(
    { 'GET /next': tracksOf(...many('q', 20).toReversed()) },
    {
      state: {
        ...openPlaylist,
        player: { mediaToPlay: { type: 'playlist', id: 'p1' } },
        yourLibrary: { myPlaylists: [{ ...playlist, id: 'p2', tracks: many('q', 20) }] },
      },
    },
  );
  // The service answers in the reverse of the order that the page has stored for p2.
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id: 'p2' } }));
  await pass(0.1);
  // Of the 20 tracks one is playing. A smaller number would mean that tracks were dropped because
  // of the outdated order.
  expect(player().queue).toHaveLength(19);
});

it('a queue that the user has emptied is filled again', async () => {
  const { start, queue, store, pass } = playList('p1', many('p', 25));
  await start();
  // Taking out everything also requests a refill. No track of that answer becomes the current one,
  // so all 20 are in the queue.
  store.dispatch(takeOutOfQueue(() => true));
  await pass(0.1);
  expect(queue()).toHaveLength(20);
});

it.each([
  {
    what: 'a start',
    begin: playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } }),
    stays: false,
  },
  {
    what: 'the start of a track that plays at once',
    begin: playerActions.startPlayingContext({
      mediaToPlay: { type: 'station', id: 's1' },
      track: trackOf('n1'),
    }),
    stays: false,
  },
  { what: 'a change of zone', begin: playerActions.initializePlayerFromZone(zone), stays: false },
  { what: 'a change of order', begin: reloadQueueOf('s0'), stays: true },
])(
  'tracks that the user adds during $what stay in the queue, each once; those from before stay: $stays',
  async ({ begin, stays }) => {
    const { store, player, pass } = createPlayer(
      {},
      { state: { player: { mediaToPlay: zone.mediaToPlay } } },
    );
    store.dispatch(playerActions.addTrackToQueue({ track: trackOf('old') }));
    // Not awaited, so that the next two tracks are added while this is still under way.
    store.dispatch(begin);
    store.dispatch(playerActions.addTrackToQueue({ track: trackOf('added') }));
    // The service's answer is expected to contain n19 as well, so the two must be merged into one
    // entry.
    store.dispatch(playerActions.addTrackToQueue({ track: trackOf('n19') }));
    await pass(0.2);
    const ids = player().queue.map(({ id }) => id);
    // The presence of n20 proves that the answer has arrived, which gives the checks below their
    // meaning.
    expect(ids).toEqual(expect.arrayContaining(['added', 'n20']));
    expect(ids.filter(id => id === 'n19')).toHaveLength(1);
    expect(ids.includes('old')).toBe(stays);
  },
);

it("after a track from a search the zone's old media follow until the new ones have loaded", async () => {
  // The handler may name a variable that is declared below it, because it runs only after that
  // declaration.
  const { store, player, pass } = createPlayer({ 'GET /next': () => next });
  let next: unknown = tracksOf('old 1', 'old 2');
  await store.dispatch(playerActions.startPlayingContext({ songs: tracksOf('found'), index: 0 }));
  await pass(0.1);
  // The request for the new station's tracks fails, so the two tracks loaded earlier must still be
  // there.
  next = refuse(503);
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } }));
  await pass(0.1);
  expect(player().queue.map(({ id }) => id)).toEqual(['old 1', 'old 2']);
});

it('Next can be clicked while the queue is loading, and moves on when it has loaded', async () => {
  let release = () => {};
  const held = new Promise<void>(resolve => (release = resolve));
  const { store, player, pass } = createPlayer({ 'GET /next': () => held.then(() => tracksOf('n1', 'n2')) });
  const mediaToPlay = { type: 'station', id: 's1' } as const;
  // The start brings its own first track, so n0 can play while the rest of the queue is held back.
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay, track: trackOf('n0') }));
  await pass(0.5);
  void store.dispatch(skipToNext());
  await pass(0.5);
  // The click has not stopped or restarted anything: n0 plays on while the move waits for a track.
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 'n0' } });
  // No second click follows. The arrival of the tracks alone has to carry out the waiting move.
  release();
  await pass(0.5);
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 'n1' } });
});
