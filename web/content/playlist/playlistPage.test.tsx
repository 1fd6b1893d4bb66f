// @vitest-environment happy-dom
import { act, cleanup, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { Link, Route, Routes, useLocation } from 'react-router';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userRecognized } from '../../core/auth/authActions';
import type { Permission, User } from '../../core/auth/authTypes';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { searchTracks } from '../../core/playlists/playlistOperations';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { noAnswer, refuse, type Answers, type FakeRequest } from '../../core/store/testStore';
import { resizeWindow } from '../../kit/screen/testWindow';
import { anna, draw } from '../../library/rows/rowTesting';
import { createCopy, openDesktop } from '../../library/offline/testHost';
import { doubleClick, findRow } from '../../library/tracks/trackTesting';
import { startTexts } from '../../texts/language';
import { PlaylistView, PremadePlaylistPage } from './PlaylistView';

// The tests find buttons and messages by their visible texts, so the texts have to be loaded
// before anything is drawn.
startTexts();
beforeEach(() => {
  resizeWindow(1300);
  // Several tests make requests fail on purpose, and the errors logged for them would clutter the
  // output.
  vi.spyOn(console, 'error').mockReturnValue();
});
afterEach(cleanup);

/**
 * The title contains the id, so sorting by title gives the same order as sorting by id.
 */
const toTracks = (...ids: string[]) => ids.map(id => ({ id, title: `Song ${id}`, artistName: 'Nora' }));
const explicit = (id: string) => ({ id, title: `Song ${id}`, isExplicit: true });

/**
 * Answers for a page that loads without trouble. `open` spreads a test's own answers over them, so
 * a test names just the requests that differ. The order b, a, c isn't alphabetical, so sorting by
 * title visibly changes it. The waiting track has no title, and its row reads '-'.
 */
const ANSWERS: Answers = {
  'GET /playlists/p': { id: 'p', name: 'Mornings', tracks: ['b', 'a', 'c'] },
  'GET /playlists/p/tracks': {
    tracks: toTracks('b', 'a', 'c'),
    waitingTracks: [{ sourceId: 'w', meta: { artist: 'Ida' } }],
  },
  'GET /playlists/:id/imports': [],
  'GET /playlists': [],
  'GET /playlists/shared': [],
  'GET /tracks': [],
  'PATCH /playlists/p': ({ body }: { body: unknown }) => ({ id: 'p', name: 'Mornings', ...(body as object) }),
};

/**
 * Prints the path and the navigation state as one text, so that a test can check both. Without a
 * state the text ends in 'null'.
 */
const Address = () => {
  const { pathname, state } = useLocation();
  return <output>{pathname + JSON.stringify(state)}</output>;
};

type Options = {
  path?: string;
  permissions?: Permission[];
  user?: Partial<User>;
  library?: Playlist[];
  shared?: Playlist[];
};

/**
 * Draws the page at `path` with a signed-in user, who has no permissions unless the test grants
 * some. `user` is spread last and can therefore override the permissions too. The link is there
 * for the import test, which needs a navigation that carries state.
 */
const open = (
  answers: Answers = {},
  { path = '/playlist/p', permissions = [], user, library = [], shared = [] }: Options = {},
) =>
  draw(
    <>
      <Address />
      <Link to="/playlist/p" state={{ openPlaylistImport: 'deezer' }} />
      <Routes>
        <Route path="/playlist/:playlistId" element={<PlaylistView />} />
        <Route path="/premade-playlist/:playlistId" element={<PremadePlaylistPage />} />
      </Routes>
    </>,
    {
      auth: { user: { ...anna, permissions, ...user } },
      yourLibrary: {
        myPlaylists: library,
        mySharedPlaylists: shared,
        myPlaylistsLoading: false,
      },
    },
    { ...ANSWERS, ...answers },
    path,
  );

const findElement = (selector: string) => {
  const element = document.querySelector<HTMLElement>(selector);
  if (!element) throw new Error(`There is no ${selector}`);
  return element;
};
/**
 * Reads the rows in document order, including the '-' of a track that waits for a licence.
 */
const readTitles = () => [...document.querySelectorAll('.song-title')].map(({ textContent }) => textContent);
const press = (name: string | RegExp) => fireEvent.click(screen.getByRole('button', { name }));
const MAY_DECIDE: Permission[] = ['track:explicit:play', 'playlist:explicit:override'];

/** A fake service with one playlist. Tests change `list` to simulate changes by other users. */
function serveList(...ids: string[]) {
  // The ids sit inside an object because the answers below read `list.ids` at each request. A test
  // can assign a new array at any time, and the next request sees it.
  const list = { ids };
  const readBody = (body: unknown) => body as { tracks?: string[]; sourceId?: string };
  const answers: Answers = {
    'GET /playlists/p': () => ({ id: 'p', name: 'Mornings', tracks: list.ids }),
    'GET /playlists/p/tracks': () => ({
      tracks: toTracks(...list.ids),
      waitingTracks: [{ sourceId: 'w', meta: { artist: 'Ida' } }],
    }),
    'PATCH /playlists/p': ({ body }: { body: unknown }) => {
      // A PATCH without `tracks`, such as one that changes another setting, leaves the ids alone.
      // One with `tracks` replaces the whole list, so an incomplete list would lose tracks.
      list.ids = readBody(body).tracks ?? list.ids;
      return { id: 'p', name: 'Mornings', tracks: list.ids };
    },
    'POST /playlists/p/addTracksBulk': ({ body }: { body: unknown }) => {
      const { tracks } = body as { tracks: { sourceId: string }[] };
      // The set drops ids that are already in the list. The single add below has no such check, so
      // a track that is sent twice would be listed twice.
      list.ids = [...new Set([...list.ids, ...tracks.map(({ sourceId }) => sourceId)])];
    },
    'POST /playlists/addTrackBulk': ({ body }: { body: unknown }) => {
      list.ids = [...list.ids, readBody(body).sourceId ?? ''];
    },
    'POST /playlists/p/removeTrack': ({ body }: { body: unknown }) => {
      list.ids = list.ids.filter(id => id !== readBody(body).sourceId);
    },
  };
  return { list, answers };
}

// Sorting turns b, a, c into a, b, c while the waiting row stays last. The saved ids must not
// include 'w', since that track isn't in the playlist yet.
it('saves a sorted order without tracks that wait for a licence', async () => {
  const { list, answers } = serveList('b', 'a', 'c');
  open(answers);
  await screen.findByTitle('Song a');
  expect(screen.queryByRole('button', { name: 'Save sort order' })).toBeNull();
  press('Title');
  expect(readTitles()).toEqual(['Song a', 'Song b', 'Song c', '-']);
  press('Save sort order');
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Save sort order' })).toBeNull());
  expect(list.ids).toEqual(['a', 'b', 'c']);
  expect(readTitles()).toEqual(['Song a', 'Song b', 'Song c', '-']);
});

// `now` is the list after other users' changes, and `saved` is what the service must hold in the
// end. Without 'a' in the list, the sorted a, b, c would restore it, so nothing is sent. An added
// 'n' goes behind the sorted ids: a, b, c, n. A response without tracks can't confirm any id and
// counts like a removal.
it.each([
  { others: 'a track was removed', now: ['b', 'c'], saved: ['b', 'c'], isTold: true },
  { others: 'a track was added', now: ['b', 'a', 'c', 'n'], saved: ['a', 'b', 'c', 'n'], isTold: false },
  { others: 'the response contains no tracks', tracks: null, saved: ['b', 'a', 'c'], isTold: true },
])('saving an order loses no track when $others', async ({ now, saved, isTold, ...record }) => {
  const { list, answers } = serveList('b', 'a', 'c');
  const serve = answers['GET /playlists/p'] as () => object;
  // `record` is what remains of the case after destructuring. In the last case it includes
  // `tracks: null`, which overrides the list in this response, while the rows still come from the
  // other request.
  const { sentTo } = open({ ...answers, 'GET /playlists/p': () => ({ ...serve(), ...record }) });
  await screen.findByTitle('Song a');
  // Must come after the page has loaded, so that the page still holds the old list when it saves.
  list.ids = now ?? list.ids;
  press('Title');
  press('Save sort order');
  await screen.findByText(
    isTold ? /^The songs of this playlist have changed/ : 'Sort order saved successfully',
  );
  expect(list.ids).toEqual(saved);
  expect(sentTo('PATCH /playlists/p')).toHaveLength(isTold ? 0 : 1);
  // The rows stay sorted by title even if nothing was saved. In the last case the service keeps b,
  // a, c, and the page shows a, b, c.
  const titles = saved.toSorted().map(id => `Song ${id}`);
  await waitFor(() => expect(readTitles()).toEqual([...titles, '-']));
});

it('adds a track only after a pending order has been saved', async () => {
  const { list, answers } = serveList('b', 'a', 'c');
  // The promise runs its callback at once, so `release` is already the real resolver when the test
  // calls it. Until then the PATCH stays unanswered.
  let release = () => {};
  const held = new Promise<void>(resolve => (release = resolve));
  const save = answers['PATCH /playlists/p'] as (request: FakeRequest) => unknown;
  const { sentTo } = open({
    ...answers,
    'GET /tracks': toTracks('n'),
    'PATCH /playlists/p': (request: FakeRequest) => held.then(() => save(request)),
  });
  const add = await screen.findByRole('button', { name: 'Add' });
  press('Title');
  press('Save sort order');
  fireEvent.click(add);
  await waitFor(() => expect(sentTo('PATCH /playlists/p')).toHaveLength(1));
  // The order is still being saved, so the add has to wait. If it were sent now, the PATCH with a,
  // b, c would replace the list afterwards and 'n' would be lost.
  expect(sentTo('POST /playlists/addTrackBulk')).toEqual([]);
  release();
  await waitFor(() => expect(list.ids).toEqual(['a', 'b', 'c', 'n']));
  await waitFor(() => expect(readTitles()).toContain('Song n'));
});

/**
 * Alt and the arrow key move a row down by one place.
 */
const moveDown = (title: string) => fireEvent.keyDown(findRow(title), { key: 'ArrowDown', altKey: true });

it('moves a track back if the request fails, but keeps later moves', async () => {
  const served = ['b', 'a', 'c'];
  // The number of requests still to be refused. It drops with each request, even below zero, so
  // after one refusal the others succeed until a test sets it again.
  let refusals = 1;
  // The answers contain copies of `served`, because the splice below changes that array in place
  // and would otherwise also change data that was already handed out.
  const { store } = open({
    'GET /playlists/p': () => ({ id: 'p', name: 'Mornings', tracks: [...served] }),
    'GET /playlists/p/tracks': () => ({ tracks: toTracks(...served) }),
    'POST /playlists/p/orderTrack': ({ body }: { body: unknown }) => {
      if (refusals-- > 0) return refuse(500);
      const { sourceId, newIndex } = body as { sourceId: string; newIndex: number };
      // The inner splice runs first and takes the track out, then the outer one inserts it at its
      // new index. Moving 'b' to 1 in b, a, c leaves a, c and then gives a, b, c.
      served.splice(newIndex, 0, ...served.splice(served.indexOf(sourceId), 1));
      return {};
    },
  });
  await screen.findByTitle('Song a');
  moveDown('Song b');
  // This is checked without waiting: the row moves before the service has answered.
  expect(readTitles()).toEqual(['Song a', 'Song b', 'Song c']);
  await waitFor(() => expect(readTitles()).toEqual(['Song b', 'Song a', 'Song c']));

  // The second move starts before the first has failed. On screen b, a, c becomes b, c, a and then
  // c, b, a. The failure of the first must not restore b, a, c over the later move. The service
  // only carries out the second, which gives a, b, c, and the reload has to bring the page to that
  // order.
  refusals = 1;
  moveDown('Song a');
  moveDown('Song b');
  await waitFor(() => expect(readTitles()).toEqual(served.map(id => `Song ${id}`)));
  // The player continues in the order of these ids.
  await waitFor(() => expect(store.getState().playlist.playlist?.tracks).toEqual(served));
});

// Here 'b' is already gone at the service when the user moves it. The refused move leads to a
// reload, which removes the row instead of just putting it back.
it('shows the changes of other users after a failed move, and when the window gets the focus', async () => {
  const { list, answers } = serveList('b', 'a', 'c', 'd');
  open({ ...answers, 'POST /playlists/p/orderTrack': refuse(404) });
  await screen.findByTitle('Song a');
  list.ids = ['a', 'c', 'd'];
  moveDown('Song b');
  await waitFor(() => expect(readTitles()).toEqual(['Song a', 'Song c', 'Song d', '-']));
  list.ids = ['d', 'a'];
  // No request of the user is involved this time: the focus event alone has to trigger the reload.
  act(() => void dispatchEvent(new Event('focus')));
  await waitFor(() => expect(readTitles()).toEqual(['Song d', 'Song a', '-']));
});

// 'Song c' is the last of three tracks, at index 2. A move to index 3 is capped at 2, its own
// place, so nothing is sent. The waiting row below can't be moved either.
it('tracks that wait for a licence stay at the end', async () => {
  const { sentTo } = open({ 'POST /playlists/p/orderTrack': {} });
  await screen.findByTitle('Song c');
  moveDown('Song c');
  moveDown('-');
  expect(readTitles()).toEqual(['Song b', 'Song a', 'Song c', '-']);
  expect(sentTo('POST /playlists/p/orderTrack')).toEqual([]);
});

// The controls are there, but using them opens the permissions dialog and leaves the order as it
// is.
it('changes nothing for a location admin without permission, and says so', async () => {
  const { store, sentTo } = open({}, { user: { role: 'location-admin' } });
  await screen.findByTitle('Song a');
  moveDown('Song b');
  press('Shuffle disabled');
  expect(store.getState().ui.permissionsModalOpen).toBe(true);
  expect(readTitles()[0]).toBe('Song b');
  expect(sentTo('PATCH /playlists/p')).toEqual([]);
});

it('plays the clicked row, even if other tracks are skipped or filtered out', async () => {
  const tracks = [explicit('x'), ...toTracks('a', 'b')];
  const { store, sentTo } = open({
    'GET /playlists/p': { id: 'p', tracks: ['x', 'a', 'b'], skipExplicit: true },
    'GET /playlists/p/tracks': { tracks },
  });
  await screen.findByTitle('Song b');
  // Explicit tracks are skipped in this playlist, so a double click on this row must not start it.
  // The check of the first PATCH below would otherwise find the index of 'x'.
  doubleClick(findRow('Song x'));
  press('Search');
  const tools = findElement('.playlist-toolbar');
  fireEvent.change(within(tools).getByRole('textbox'), { target: { value: 'song b' } });
  expect(readTitles()).toEqual(['Song b']);
  doubleClick(findRow('Song b'));
  await waitFor(() => expect(store.getState().player.currentTrack?.id).toBe('b'));
  // The index counts the whole playlist x, a, b, although the filter leaves one row on screen and
  // 'x' is skipped. An index into the visible rows would be 0 and play the wrong track.
  expect(sentTo('PATCH /playlists/p')[0]?.body).toEqual({ index: 2 });
});

it('continues in the order on screen, without skipped tracks', async () => {
  const tracks = [...toTracks('a', 'd', 'b'), explicit('c')];
  const { store } = open({
    'GET /playlists/p': { id: 'p', tracks: ['a', 'd', 'b', 'c'], skipExplicit: true },
    'GET /playlists/p/tracks': { tracks },
  });
  await screen.findByTitle('Song b');
  // The first click sorts ascending, the second descending: d, c, b, a. After 'd' the queue is
  // then b, a, because 'c' is explicit and skipped. The stored order would have given b alone.
  press('Title');
  press('Title');
  doubleClick(findRow('Song d'));
  await waitFor(() => expect(store.getState().player.currentTrack?.id).toBe('d'));
  expect(store.getState().player.queue.map(({ id }) => id)).toEqual(['b', 'a']);
});

it('asks about explicit tracks, and stays open if a request fails', async () => {
  // Reassigned once 'x' has been removed, so that a reload lists just 'y' as explicit.
  let listed = [explicit('x'), explicit('y')];
  const { sentTo } = open(
    {
      'GET /playlists/p': { id: 'p', tracks: ['x', 'y', 'a'], skipExplicit: false },
      'GET /playlists/p/tracks': () => ({ tracks: [...listed, ...toTracks('a')] }),
      'PATCH /playlists/p': refuse(500),
      'POST /playlists/p/removeTrack': ({ body }: { body: unknown }) => {
        if ((body as { sourceId: string }).sourceId !== 'x') return refuse(500);
        listed = [explicit('y')];
        return {};
      },
    },
    { permissions: MAY_DECIDE },
  );
  const dialog = await screen.findByRole('dialog');
  const choose = (name: RegExp) => fireEvent.click(within(dialog).getByRole('button', { name }));
  // Waits until the Allow button can be used, which shows that the previous request has ended and
  // the next choice can be clicked.
  const isReady = () =>
    waitFor(() =>
      expect(within(dialog).getByRole('button', { name: /^Allow/ })).toHaveProperty('disabled', false),
    );
  choose(/^Skip explicit/);
  await isReady();
  expect(sentTo('PATCH /playlists/p')[0]?.body).toEqual({ skipExplicit: true });
  choose(/^Remove all/);
  await isReady();
  // Both removals are sent even though the one for 'y' fails. One explicit track is left, so the
  // text in the dialog changes to the singular.
  await waitFor(() => expect(sentTo('POST /playlists/p/removeTrack')).toHaveLength(2));
  expect(screen.getByText('You have an explicit track in this playlist')).toBeTruthy();
  fireEvent.click(within(dialog).getByRole('button', { name: 'Close' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
});

it('search results stay while recommendations load', async () => {
  // The first request takes the only entry. Later ones find the array empty and get a promise that
  // never settles, which keeps the page in its loading state for the rest of the test.
  const recommendations: unknown[] = [toTracks('n')];
  const { store } = open({
    ...serveList('a').answers,
    'GET /tracks': () => recommendations.pop() ?? new Promise(() => {}),
    'POST /playlists/search': { titles: toTracks('x', 'y') },
  });
  await screen.findByTitle('Song n');
  await act(() => store.dispatch(searchTracks('song')));
  // Adding a track makes the page load new recommendations. Without an Add button the click would
  // land on the body, and the wait below would fail.
  fireEvent.click(screen.getAllByRole('button', { name: 'Add' })[0] ?? document.body);
  await waitFor(() => expect(store.getState().playlist.loadingRecommendations).toBe(true));
  expect(screen.getByTitle('Song y')).toBeTruthy();
});

// All 30 tracks arrive in one response, which is already more than the page shows, so asking for
// more would have no visible effect.
it('does not offer more recommendations than it can show', async () => {
  open({ 'GET /tracks': toTracks(...Array.from({ length: 30 }, (_, at) => `n${at}`)) });
  await screen.findByTitle('Song n0');
  expect(screen.queryByRole('button', { name: 'Get more recommendations' })).toBeNull();
});

it('adds a recommended track, and offers it again if the request fails', async () => {
  let isRefused = true;
  const { sentTo } = open({
    'GET /tracks': toTracks('n'),
    'POST /playlists/addTrackBulk': () => (isRefused ? refuse(500) : {}),
  });
  const add = await screen.findByRole('button', { name: 'Add' });
  fireEvent.click(add);
  await waitFor(() => expect(sentTo('POST /playlists/addTrackBulk')).toHaveLength(1));
  // After the refusal the same button has to become usable again, because the test clicks it a
  // second time.
  await waitFor(() => expect(add).toHaveProperty('disabled', false));
  isRefused = false;
  fireEvent.click(add);
  // The track shows at once, although the service doesn't list it yet, and it is sent only once.
  await waitFor(() => expect(readTitles()).toEqual(['Song b', 'Song a', 'Song c', 'Song n', '-']));
  await waitFor(() => expect(sentTo('GET /playlists').length).toBeGreaterThan(0));
  // Leaves time for a late reload or a repeated request, either of which would make the checks
  // below fail. The service still lists b, a, c, so a reload must not drop 'n'.
  await act(() => new Promise(resolve => setTimeout(resolve, 20)));
  // The slice leaves out the refused request. The comparison also checks the length, so exactly
  // one more may follow.
  expect(sentTo('POST /playlists/addTrackBulk').slice(1)).toMatchObject([
    { body: { sourceId: 'n', source: 'internal', playlistsIds: ['p'] } },
  ]);
  expect(readTitles()).toContain('Song n');
});

// The recommendation has the id 'w', which is also the `sourceId` of the waiting track in ANSWERS.
it('does not request a track again that waits for its licence', async () => {
  open({ 'GET /tracks': [{ id: 'w', title: 'Song w', source: 'spotify' }] });
  expect(await screen.findByRole('button', { name: 'Requested' })).toHaveProperty('disabled', true);
});

it("shows the library's copy of a pre-made playlist", async () => {
  // `preMadeOriginId` matches the id in the path, which is how the page can find this copy. It
  // then shows playlist 'p', and the pre-made one isn't requested.
  const copy = { ...normalizePlaylist({ id: 'p', name: 'Mornings' }), preMadeOriginId: 'pre' };
  const { sentTo } = open({}, { path: '/premade-playlist/pre', library: [copy] });
  expect(sentTo('GET /pre-mades/playlists/pre')).toEqual([]);
  await screen.findByTitle('Song a');
  expect(screen.getByRole('button', { name: 'Shuffle disabled' })).toBeTruthy();
});

const BRAND = { _id: 'brand', company_name: 'Velmira' };

// Two separate signs mark a playlist as shared: its place in the user's list of shared playlists,
// or an owner in the record itself. Each case gives just one of them, so each has to be enough
// alone.
it.each<{ by: string; record?: object } & Options>([
  { by: 'the list of shared playlists', shared: [normalizePlaylist({ id: 'p', name: 'Mornings' })] },
  { by: 'its owner', record: { owner: BRAND } },
])('does not edit a playlist that is shared according to $by', async ({ record, ...options }) => {
  const playlist = { id: 'p', name: 'Mornings', tracks: ['b', 'a', 'c'], ...record };
  open({ 'GET /tracks': toTracks('n'), 'GET /playlists/p': playlist }, options);
  await screen.findByTitle('Song a');
  // Sorting the view is still possible, but it must not bring up the button that saves the order.
  press('Title');
  // `Add$` matches just the button of a recommendation and not longer names that begin with the
  // same word.
  const changes = /^(Mornings|Shuffle|Hide tracks|Import|Add$|Save sort)/;
  expect(screen.queryAllByRole('button', { name: changes })).toEqual([]);
  fireEvent.contextMenu(findRow('Song a'));
  // Waiting for this entry proves that the menu is open. Otherwise the missing entry below could
  // simply not have been drawn yet.
  expect(await screen.findByText('Add to playlist')).toBeTruthy();
  expect(screen.queryByText('Remove from this playlist')).toBeNull();
});

// Starts at a path that matches neither route, so the playlist page first appears through the link
// and receives its state.
it('opens the import dialog once if the user came for it', async () => {
  const { store } = open({}, { path: '/' });
  fireEvent.click(screen.getByRole('link'));
  await waitFor(() => expect(store.getState().ui.playlistImportModalOpen).toBe(true));
  expect(store.getState().ui).toMatchObject({
    playlistImportSource: 'deezer',
    playlistImportPlaylistId: 'p',
  });
  // The empty state shows that the request to open the dialog has been used up, so the same
  // history entry won't open it again.
  expect(await screen.findByText('/playlist/p{}')).toBeTruthy();
});

it('reloads the playlist after signing in as another user', async () => {
  const { store } = open();
  await screen.findByTitle('Song a');
  act(() => void store.dispatch(userRecognized({ ...anna, id: 'u2' })));
  // Checked at once: the rows of the previous user must be gone before the new response arrives.
  expect(screen.queryByTitle('Song a')).toBeNull();
  expect(await screen.findByTitle('Song a')).toBeTruthy();
});

// A missing playlist won't appear by trying again, so a 404 offers the way home. A 503 may pass,
// so it offers a retry.
it.each([
  { answer: refuse(404), text: 'Home' },
  { answer: refuse(503), text: 'Try again' },
])('offers "$text" if a pre-made playlist fails to load', async ({ answer, text }) => {
  open({ 'GET /pre-mades/playlists/pre': answer }, { path: '/premade-playlist/pre' });
  expect(await screen.findByRole('button', { name: text })).toBeTruthy();
});

it('offers a retry if the playlist fails to load', async () => {
  let isOnline = false;
  // The flag is read at each request, so the retry gets tracks although the first load got no
  // answer.
  open({ 'GET /playlists/p/tracks': () => (isOnline ? { tracks: toTracks('a') } : noAnswer()) });
  const retry = await screen.findByRole('button', { name: 'Try again' });
  isOnline = true;
  await act(async () => void fireEvent.click(retry));
  expect(await screen.findByTitle('Song a')).toBeTruthy();
});

it('shows the downloaded copy while offline, and then the whole playlist', async () => {
  // The copy belongs to the user who is signed in, and it holds just one of the three tracks. The
  // row count therefore tells whether the page shows the copy or the service's list.
  const metadata = { id: 'p', name: 'Mornings', _offlineUserId: anna.id, localCoverImage: 'cover-on-disk' };
  const tracks = toTracks('b').map(track => ({ ...track, file: 'x', localFile: 'x' }));
  openDesktop({ playlists: { p: createCopy({ metadata, tracks }) } });
  const line = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  open({}, { path: '/playlist/p' });
  await screen.findByTitle('Song b');
  expect(readTitles()).toEqual(['Song b']);
  expect(findElement('.media-page-cover img').getAttribute('src')).toBe('cover-on-disk');
  line.mockReturnValue(true);
  // Changing the mocked property fires no event, so the test sends the one by which a page learns
  // that the connection is back.
  act(() => void dispatchEvent(new Event('online')));
  // The slice leaves out the waiting row at the end.
  await waitFor(() => expect(readTitles().slice(0, 3)).toEqual(['Song b', 'Song a', 'Song c']));
});
