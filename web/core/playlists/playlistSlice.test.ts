/*
 * Tests the playlist page's state together with its thunks and effects, on a store whose service
 * answers come from a table. Tests change that table between requests to simulate edits made
 * elsewhere, and hold single answers back to control which request ends first. Most of them open
 * playlist 'a', start a reload or a change, and then compare the state, the requests sent or the
 * pages opened. Effects run in the background after a dispatch, so their results are waited for
 * with `vi.waitFor`.
 */
import type { Middleware } from '@reduxjs/toolkit';
import { expect, it, vi } from 'vitest';
import { pageHistory } from '../pages/pageHistory';
import { startSession } from '../service/session';
import { hasFailed } from '../store/followLoad';
import { tracksLeftPlaylist } from '../store/serviceEvents';
import { type Answers, createTestStore, noAnswer, refuse } from '../store/testStore';
import { editPlaylist } from './editPlaylist';
import {
  fetchPlaylist,
  refreshPlaylist,
  refreshTracks,
  refreshPlaylistAndTracks,
  searchTracks,
} from './playlistOperations';
import { playlistActions } from './playlistSlice';

const { setPlaylist } = playlistActions;

/**
 * Builds the answer to a request for tracks. The tracks hold nothing but ids, which is enough for
 * the comparisons here.
 */
const tracksOf = (...ids: string[]) => ({ tracks: ids.map(id => ({ id })), waitingTracks: [] });

/** Holds responses back until the test releases them, numbered in the order of the requests. */
function createHolder() {
  const releases: (() => void)[] = [];
  return {
    // The answer is chosen when the request is made. Changing the table later doesn't alter an
    // answer that is already held.
    hold: (answer: unknown) => new Promise(resolve => releases.push(() => resolve(answer))),
    // Does nothing if no request has that number yet. One test below relies on this.
    release: (at: number) => releases[at]?.(),
    // Waits until exactly this many answers are held, so that a test doesn't release one before
    // its request has been sent.
    waitFor: (count: number) => vi.waitFor(() => expect(releases).toHaveLength(count)),
  };
}

/**
 * Creates a store on the page of playlist 'a'. `changed` replaces single answers, and `state` is
 * passed on to the test store.
 */
function openStore(changed: Answers = {}, state: Parameters<typeof createTestStore>[0] = {}) {
  const location = { pathname: '/playlist/a', assign: vi.fn(), replace: vi.fn() };
  vi.stubGlobal('location', location);
  // The reset removes calls that an earlier test may have left on the same spy.
  const goTo = vi.spyOn(pageHistory, 'replace').mockReset().mockReturnValue();
  // Returned to the tests as well: an entry that they replace applies to the requests that follow.
  const answers: Answers = {
    'GET /playlists/a': { id: 'a', name: 'A' },
    'GET /playlists/b': { id: 'b', name: 'B' },
    'GET /playlists/a/tracks': tracksOf('a1', 'a2'),
    'GET /playlists/b/tracks': tracksOf('b1'),
    'GET /tracks': [],
    ...changed,
  };
  const test = createTestStore({ answers, ...state });
  return { ...test, answers, location, goTo, read: () => test.store.getState().playlist };
}

it.each([
  { what: 'a late response', answer: { id: 'a', name: 'A' } },
  { what: 'a late 404', answer: refuse(404) },
])('$what for the former playlist does not change the page of the next one', async ({ answer }) => {
  const { hold, release, waitFor } = createHolder();
  const { store, goTo, read } = openStore({ 'GET /playlists/a': () => hold(answer) });
  const first = store.dispatch(fetchPlaylist('a'));
  await waitFor(1);
  // Closing the page empties `loads`, so the held request is no longer awaited when its answer
  // arrives.
  store.dispatch(setPlaylist({ playlist: null }));
  await store.dispatch(fetchPlaylist('b'));
  // Released only after playlist 'b' is shown. If the answer were still accepted, it would replace
  // 'b' or open the home page.
  release(0);
  await first;

  expect(read()).toMatchObject({ loading: false, playlist: { name: 'B' }, tracks: [{ id: 'b1' }] });
  expect(goTo).not.toHaveBeenCalled();
});

it('a late 404 does not open the home page if the user has left the playlist', async () => {
  const { hold, release, waitFor } = createHolder();
  const { store, goTo } = openStore({ 'GET /playlists/a': () => hold(refuse(404)) });
  const load = store.dispatch(fetchPlaylist('a'));
  await waitFor(1);
  // After this, `isAwaited` in `loadBy` returns false, so the 404 is thrown without a call of
  // `leaveIfGone`. No other playlist has to be opened for that.
  store.dispatch(setPlaylist({ playlist: null }));
  release(0);
  await load;
  expect(goTo).not.toHaveBeenCalled();
});

// `way` lists the expected calls with their arguments: `[['/']]` is one call with '/', and `[]` is
// none.
it.each([
  { status: 404, way: [['/']] },
  { status: 403, way: [['/']] },
  { status: 503, way: [] },
])('after a $status the page opens $way without a reload', async ({ status, way }) => {
  // Only the tracks fail. The record and the tracks are loaded with `Promise.all`, so the playlist
  // must not appear without its tracks.
  const { store, location, goTo, read } = openStore({ 'GET /playlists/a/tracks': refuse(status) });
  await store.dispatch(fetchPlaylist('a'));
  expect(goTo.mock.calls).toEqual(way);
  expect(location.assign).not.toHaveBeenCalled();
  expect(read()).toMatchObject({ loading: false, playlist: null });
  // The failure is still known because the rejected case keeps `loads` when it resets the rest of
  // the state.
  expect(hasFailed(read().loads, 'playlist')).toBe(true);
});

// A temporary failure must leave the shown playlist as it is. For the 404 only the navigation
// matters: an empty `shown` matches any state.
it.each([
  { status: 503, way: [], shown: { playlist: { name: 'A' }, tracks: [{ id: 'a1' }, { id: 'a2' }] } },
  { status: 404, way: [['/']], shown: {} },
])('if a reload of the open playlist gets a $status, the page opens $way', async ({ status, way, shown }) => {
  const { store, answers, goTo, read } = openStore();
  await store.dispatch(fetchPlaylist('a'));
  // Only the record fails. The stored record lists no tracks while the page shows 'a1,a2', so the
  // tracks are requested afterwards and arrive normally.
  answers['GET /playlists/a'] = refuse(status);
  await store.dispatch(refreshPlaylistAndTracks('a'));
  expect(goTo.mock.calls).toEqual(way);
  expect(read()).toMatchObject(shown);
});

it.each([
  { change: 'that has ended', isHeld: false },
  { change: 'that is still pending', isHeld: true },
])('tracks are loaded again after a change $change', async ({ isHeld }) => {
  const { hold, release, waitFor } = createHolder();
  const { store, answers, read } = openStore();
  await store.dispatch(fetchPlaylist('a'));
  // This answer still contains 'a1', so it becomes stale as soon as the track is removed.
  answers['GET /playlists/a/tracks'] = () => hold(tracksOf('a1', 'a2'));
  const load = store.dispatch(refreshTracks('a'));
  await waitFor(1);
  // In the pending case the change itself is the second held answer, and `release(1)` ends it. In
  // the other case there is no second one, and `release(1)` does nothing.
  const change = editPlaylist('a', () => (isHeld ? hold(null) : Promise.resolve()));
  store.dispatch(playlistActions.removeTrack({ id: 'a1' }));
  if (!isHeld) await change;
  // Only a request that is sent from now on gets this answer, so a reload that ends with 'a2'
  // alone must not have used the first one.
  answers['GET /playlists/a/tracks'] = tracksOf('a2');
  release(0);
  // There is no event to wait for, because nothing should change on the page. The pause gives a
  // wrongly accepted answer time to appear.
  await new Promise(resolve => setTimeout(resolve, 20));
  expect(read().tracks).toMatchObject([{ id: 'a2' }]);
  release(1);
  await load;
  expect(read().tracks).toMatchObject([{ id: 'a2' }]);
});

it('a playlist opens during a long change, and is reloaded afterwards', async () => {
  const { hold, release, waitFor } = createHolder();
  const { store, answers, read } = openStore();
  const change = editPlaylist('a', () => hold(null));
  // The change must have started before the playlist is opened, or the test would not cover a load
  // during a change.
  await waitFor(1);
  // Resolves although the change is still held, which shows that opening a playlist doesn't wait
  // in the queue of changes.
  await store.dispatch(fetchPlaylist('a'));
  expect(read().tracks).toHaveLength(2);
  answers['GET /playlists/a'] = { id: 'a', tracks: ['a1', 'a2', 'a3'] };
  answers['GET /playlists/a/tracks'] = tracksOf('a1', 'a2', 'a3');
  // Ends the change. The effect that waits for pending changes then reloads the record, finds
  // three ids against two shown tracks, and reloads the tracks too.
  release(0);
  await change;
  await vi.waitFor(() => expect(read().tracks).toHaveLength(3));
});

it('a change that is still waiting is not sent after another user has signed in', async () => {
  const { hold, release, waitFor } = createHolder();
  // Occupies the queue of playlist 'a', so that the second change has to wait.
  const first = editPlaylist('a', () => hold(null));
  const send = vi.fn(async () => {});
  const second = editPlaylist('a', send);
  await waitFor(1);
  // The session changes after both were queued. The first change is already running and still
  // resolves, but the second must reject before its task is called.
  startSession('of another user');
  release(0);
  await first;
  await expect(second).rejects.toMatchObject({ name: 'AbortError' });
  expect(send).not.toHaveBeenCalled();
});

it('notifies the player of tracks that another computer has removed', async () => {
  const left: unknown[] = [];
  // Takes the place of the player in the store. It has to pass each action on with `next`, or the
  // reducers would not receive it.
  const playerMiddleware: Middleware = () => next => action => {
    if (tracksLeftPlaylist.match(action)) left.push(action.payload);
    return next(action);
  };
  const { store, answers } = openStore({}, { playerMiddleware });
  await store.dispatch(fetchPlaylist('a'));
  answers['GET /playlists/a'] = { id: 'a', tracks: ['a2', 'a3'] };
  answers['GET /playlists/a/tracks'] = tracksOf('a2', 'a3');
  await store.dispatch(refreshPlaylistAndTracks('a'));
  // 'a1' was shown and is missing after the reload. 'a3' is new, so it is not reported.
  expect(left).toEqual([{ playlistId: 'a', trackIds: ['a1'] }]);
});

it("an empty response does not remove tracks that the playlist's record still lists", async () => {
  const { store, answers, read } = openStore({ 'GET /playlists/a': { id: 'a', tracks: ['a1', 'a2'] } });
  await store.dispatch(fetchPlaylist('a'));
  // The answer has no tracks, but the record still lists 'a1' and 'a2', so the page keeps both.
  answers['GET /playlists/a/tracks'] = {};
  await store.dispatch(refreshTracks('a'));
  expect(read().tracks).toHaveLength(2);
  // Now the record lists no tracks either. Its empty list differs from the shown 'a1,a2', so the
  // tracks are requested again, and this time the empty answer is accepted.
  answers['GET /playlists/a'] = { id: 'a' };
  await store.dispatch(refreshPlaylistAndTracks('a'));
  expect(read().tracks).toEqual([]);
});

it('if a 401 ends the session, only the sign-in page opens', async () => {
  const tokenData = { token: 'test-token', refreshToken: '', expiresAt: 0, refreshTokenExpiresAt: 0 };
  const { store, location } = openStore(
    { 'GET /playlists/a': refuse(401) },
    { state: { auth: { tokenData } } },
  );
  await store.dispatch(fetchPlaylist('a'));
  expect(location.replace).toHaveBeenCalledWith('/login');
  expect(location.assign).not.toHaveBeenCalled();
});

it('shows the newest of two reloads, whichever ends last', async () => {
  const { hold, release, waitFor } = createHolder();
  const { store, answers, read } = openStore();
  await store.dispatch(fetchPlaylist('a'));
  // The older reload gets one track and the newer one three, so the final count tells which answer
  // is shown.
  answers['GET /playlists/a/tracks'] = () => hold(tracksOf('a1'));
  const older = store.dispatch(refreshTracks('a'));
  await waitFor(1);
  answers['GET /playlists/a/tracks'] = () => hold(tracksOf('a1', 'a2', 'a3'));
  const newer = store.dispatch(refreshTracks('a'));
  await waitFor(2);
  // The newer answer arrives first. The older one then comes last and must be ignored.
  release(1);
  await newer;
  release(0);
  await older;
  expect(read().tracks).toHaveLength(3);
});

it('reloads only the open playlist', async () => {
  const { store, requests } = openStore();
  await store.dispatch(fetchPlaylist('a'));
  const before = requests.length;
  // Playlist 'b' is not open, so the condition in `whileOpen` stops both thunks before they send
  // anything.
  await Promise.all([store.dispatch(refreshPlaylist('b')), store.dispatch(refreshTracks('b'))]);
  expect(requests).toHaveLength(before);
});

it("reloads the playlist's record if it does not list the loaded tracks", async () => {
  const { store, answers, sentTo, read } = openStore({
    'GET /playlists/a': { id: 'a', tracks: ['a1', 'a2'] },
  });
  await store.dispatch(fetchPlaylist('a'));
  await store.dispatch(refreshTracks('a'));
  // The record lists the same ids as the loaded tracks, so the only request for it is the one that
  // opened the playlist.
  expect(sentTo('GET /playlists/a')).toHaveLength(1);

  answers['GET /playlists/a'] = { id: 'a', tracks: ['a1', 'a2', 'a3'] };
  answers['GET /playlists/a/tracks'] = tracksOf('a1', 'a2', 'a3');
  // Only the tracks are reloaded here. The effect compares 'a1,a2' of the record with the loaded
  // 'a1,a2,a3' and requests the record itself.
  await store.dispatch(refreshTracks('a'));
  await vi.waitFor(() => expect(read().playlist?.tracks).toHaveLength(3));
});

it('keeps all objects if a reload brings no changes', async () => {
  const { store, read } = openStore();
  await store.dispatch(fetchPlaylist('a'));
  const { playlist, tracks, waitingTracks } = read();
  await Promise.all([store.dispatch(refreshPlaylist('a')), store.dispatch(refreshTracks('a'))]);
  // `toBe` compares identity, not content. Equal data must keep the former objects, or everything
  // that selects them would update for no reason.
  expect(read().playlist).toBe(playlist);
  expect(read().tracks).toBe(tracks);
  expect(read().waitingTracks).toBe(waitingTracks);
});

// A `minBPM` of 0 counts as unknown, so no range is sent even though `maxBPM` is 120. With the
// permission for explicit tracks the parameter is left out, which the query reports as null.
it.each([
  { minBPM: 0, permissions: [], sent: { bpm: [], explicit: 'false' } },
  { minBPM: 90, permissions: ['track:explicit:play' as const], sent: { bpm: ['90', '120'], explicit: null } },
])('recommends tracks that fit the playlist and the user ($sent)', async ({ minBPM, permissions, sent }) => {
  const user = { id: 'u', email: '', role: 'location' as const, permissions };
  const metrics = { minBPM, maxBPM: 120, genres: ['pop'], moods: [], duration: 0 };
  const { store, sentTo, read } = openStore(
    { 'GET /playlists/a': { id: 'a', metrics }, 'GET /tracks': [{ id: 'new' }] },
    { state: { auth: { user } } },
  );
  await store.dispatch(fetchPlaylist('a'));
  // Opening the playlist triggers the recommendations through an effect, which the dispatch above
  // doesn't wait for.
  await vi.waitFor(() => expect(read().recommedations).toHaveLength(1));
  const query = sentTo('GET /tracks')[0]?.query;
  expect(query?.get('excludePlaylist')).toBe('a');
  expect(query?.getAll('bpmRange[]')).toEqual(sent.bpm);
  expect(query?.get('explicit')).toBe(sent.explicit);
});

it('searches our own catalogue if the search in others fails', async () => {
  const lists = { stations: [], playlists: [], preMadeStations: [], preMadePlaylists: [] };
  const { store, sentTo, read } = openStore({
    'POST /playlists/search': noAnswer,
    'GET /search': { titles: [{ id: 't', title: 'Rain' }], ...lists },
  });
  // The external search gets no answer, so the thunk falls back to the search in titles with a
  // limit of 30.
  await store.dispatch(searchTracks('rain'));
  expect(read()).toMatchObject({ searchTerm: 'rain', searchResults: [{ id: 't' }] });
  expect(sentTo('GET /search')[0]?.query.toString()).toContain('filters=titles&limit=30');

  // An empty text clears the results without a request, so the number of external searches stays
  // at 1.
  await store.dispatch(searchTracks(''));
  expect(read()).toMatchObject({ searchTerm: '', searchResults: [] });
  expect(sentTo('POST /playlists/search')).toHaveLength(1);
});
