// @vitest-environment happy-dom
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { User } from '../../../core/auth/authTypes';
import { normalizePlaylist } from '../../../core/playlists/playlistRecords';
import { playlistActions } from '../../../core/playlists/playlistSlice';
import type { RootState } from '../../../core/store/rootState';
import type { AppThunk } from '../../../core/store/storeTypes';
import { refuse, type Answers } from '../../../core/store/testStore';
import { startTexts } from '../../../texts/language';
import { anna, draw, zone } from '../../rows/rowTesting';
import { addToNewPlaylist } from '../../../playback/queue/trackMenuOperations';
import { song } from '../trackTesting';
import { SongMenu } from './SongMenu';
import type { SelectionMenuProps } from './trackMenuTypes';
import { addSelectedToNewPlaylist, createStationFromTrack, removeFromPlaylist } from './trackOperations';

startTexts();
// Puts back the `navigator` that the offline test replaces, which would otherwise stay offline for
// later tests.
afterEach(() => vi.unstubAllGlobals());

/**
 * The order matters, because tests pick playlists by position: index 3 is 'Shared', which
 * `openMenu` also lists among the shared playlists.
 */
const playlists = ['Bar', 'Cellar', 'Door', 'Shared'].map(name => normalizePlaylist({ id: name, name }));
const [bar, cellar] = playlists;
const songs = [song('a'), song('b'), song('c')];
/**
 * `marksOf('a')` gives the items `[{ id: 'a' }]` and the ids `{ a: true }`, so both forms of the
 * list agree.
 */
const marksOf = (...ids: string[]) => ({
  items: ids.map(id => ({ id })),
  ids: Object.fromEntries(ids.map(id => [id, true as const])),
  hasFetched: true,
});

type Start = {
  menu?: Partial<SelectionMenuProps>;
  state?: { [K in keyof RootState]?: Partial<RootState[K]> };
  answers?: Answers;
};

/**
 * Draws one row inside the menu and opens it with a right click. The spread of `state` is shallow:
 * a test that passes `zones` replaces that whole slice, not just some of its fields. `answers` are
 * merged by request, and can therefore override the empty playlist list.
 */
function openMenu({ menu, state, answers }: Start = {}) {
  const made = draw(
    <SongMenu track={song('a')} items={songs} {...menu}>
      <p>row</p>
    </SongMenu>,
    {
      yourLibrary: {
        myPlaylists: playlists,
        mySharedPlaylists: playlists.slice(3),
        loads: { mySharedPlaylists: { result: 'answered' } },
      },
      zones: { currentZone: null },
      ...state,
    },
    { 'GET /playlists': [], ...answers },
  );
  fireEvent.contextMenu(screen.getByText('row'));
  return made;
}

const entries = () => screen.getAllByRole('menuitem').map(({ textContent }) => textContent);
const choose = (name: string) =>
  act(async () => void fireEvent.click(screen.getByRole('menuitem', { name })));
/**
 * The events go to the entry and to its direct children, so the helper doesn't depend on which of
 * them listens.
 */
const openSubmenu = async (name: string) => {
  const entry = screen.getByText(name).closest('li') ?? document.body;
  fireEvent.mouseEnter(entry);
  for (const inner of entry.children) fireEvent.mouseEnter(inner);
  // The submenu opens after a delay, which may be long on a busy machine.
  await screen.findByRole('menuitem', { name: 'New playlist' });
};

/**
 * The order is part of the expectation. The submenu tests also use the length of this list to cut
 * the main entries off.
 */
const all = [
  'Add to playlist',
  'Save to Liked Songs',
  'Save to banned songs',
  'Create station from track',
  'Add to queue',
  'Report track',
];
/**
 * With only the ban permission, this user gets neither the like entry nor the station entry.
 */
const admin: User = { ...anna, role: 'location-admin', permissions: ['track:ban'] };
const inBar = { playlist: bar, canEdit: true };

// `toSpliced(4, 0, …)` returns a copy with the new entry before 'Add to queue', so `all` stays
// intact for the other cases. In the case with the long id, a and b are liked and the third id
// isn't, yet the label says "Remove": ids that aren't internal don't count.
it.each<{ name: string; shows: string[] } & Start>([
  { name: 'a track', shows: all },
  {
    name: 'a track of a playlist that the user edits',
    menu: inBar,
    shows: all.toSpliced(4, 0, 'Remove from this playlist'),
  },
  { name: 'a track of a shared playlist', menu: { playlist: playlists[3] }, shows: all },
  {
    name: 'a track that is not selected',
    menu: { ...inBar, selectedTrackIds: ['b', 'c'] },
    shows: all.toSpliced(4, 0, 'Remove from this playlist'),
  },
  {
    name: 'an external track',
    menu: { ...inBar, track: song('x', { source: 'spotify' }) },
    shows: ['Add to playlist', 'Remove from this playlist'],
  },
  {
    name: 'a track in a zone with a device',
    state: { zones: { currentZone: { ...zone, streamingDevice: 'd' } } },
    shows: all.filter(entry => entry !== 'Add to queue'),
  },
  {
    name: 'a track for a location admin who may only ban',
    state: { auth: { user: admin } },
    shows: ['Add to playlist', 'Save to banned songs', 'Add to queue', 'Report track'],
  },
  {
    name: 'several tracks, all liked except one that is still being licensed',
    menu: { ...inBar, selectedTrackIds: ['a', 'b', 'x'.repeat(22)] },
    state: { likedSongs: marksOf('a', 'b') },
    shows: [
      'Add selected to playlist',
      'Remove selected from this playlist',
      'Remove selected from Liked Songs',
      'Save selected to banned songs',
      'Add to queue',
    ],
  },
  {
    name: 'several tracks of a shared playlist',
    menu: { playlist: playlists[3], selectedTrackIds: ['a', 'b'] },
    shows: [
      'Add selected to playlist',
      'Save selected to Liked Songs',
      'Save selected to banned songs',
      'Add to queue',
    ],
  },
])('has the right entries for $name', ({ shows, ...start }) => {
  // Compares the whole list, so an additional entry or a wrong order fails as well as a missing
  // one.
  openMenu(start);
  expect(entries()).toEqual(shows);
});

it('does not open while offline', () => {
  vi.stubGlobal('navigator', { ...navigator, onLine: false });
  openMenu();
  expect(screen.queryByRole('menuitem')).toBeNull();
});

it('disables every entry for a track without an id', () => {
  openMenu({ menu: { track: song('device:Tide:') } });
  const states = screen.getAllByRole('menuitem').map(entry => entry.getAttribute('aria-disabled'));
  // Comparing with a list as long as `all` also checks that the entries stay visible when they are
  // disabled.
  expect(states).toEqual(all.map(() => 'true'));
});

it('lists the playlists to which the track can be added', async () => {
  openMenu({ menu: { playlist: bar } });
  await openSubmenu('Add to playlist');
  expect(screen.queryByPlaceholderText('Search playlists…')).toBeNull();
  // The main menu is still on the screen, so its entries are cut off first. Bar is missing because
  // the track is already in it, and Shared because it is a shared playlist. The two that remain
  // are too few for a search field.
  expect(entries().slice(all.length)).toEqual(['New playlist', 'Cellar', 'Door']);
});

it('has a search field for three or more playlists', async () => {
  // Without a playlist on the row, Bar, Cellar and Door are all offered, which is just enough for
  // the search field.
  openMenu();
  await openSubmenu('Add to playlist');
  fireEvent.change(screen.getByPlaceholderText('Search playlists…'), { target: { value: 'zzz' } });
  // With a search field, the submenu has one more item ahead of 'New playlist', hence the `+ 1`.
  // The search text filters the playlists but leaves 'New playlist' in place.
  expect(entries().slice(all.length + 1)).toEqual(['New playlist', 'No results found']);
});

it('creates a playlist from a track without a title', async () => {
  const { sentTo } = openMenu({
    menu: { track: song('a', { title: '' }) },
    answers: { 'POST /playlists': { id: 'new' }, 'POST /playlists/addTrackBulk': {} },
  });
  await openSubmenu('Add to playlist');
  await choose('New playlist');
  await screen.findByText('Added to playlist');
  // `toMatchObject` allows further fields in the body but checks the length of the array, so this
  // also proves that only one playlist was created.
  expect(sentTo('POST /playlists').map(({ body }) => body)).toMatchObject([{ name: 'New playlist' }]);
  expect(sentTo('POST /playlists/addTrackBulk').map(({ body }) => body)).toMatchObject([
    { sourceId: 'a', source: 'internal', playlistsIds: ['new'] },
  ]);
});

// `make` is called twice and builds a new thunk each time, so the second run can only be
// recognised by its tracks, not by the identity of the function.
it.each<{ what: string; make: () => AppThunk<unknown> }>([
  { what: 'playlist', make: () => addToNewPlaylist(song('a')) },
  {
    what: 'playlist of several',
    make: () => addSelectedToNewPlaylist({ track: song('a'), items: songs, selectedTrackIds: ['a', 'b'] }),
  },
  { what: 'station', make: () => () => createStationFromTrack(song('a')) },
])('creates only one $what when the entry is chosen twice', async ({ make }) => {
  // No menu is drawn, because only the operations are tested. The two patterns answer the creation
  // and the request that then adds tracks.
  const { store, requests } = draw(null, {}, { 'POST /:kind': { id: 'new' }, 'POST /:kind/:work': {} });
  await act(() => Promise.all([store.dispatch(make()), store.dispatch(make())]));
  // Requests that add tracks are also POSTs, so they are left out of the count of creations.
  expect(requests.filter(({ method, path }) => method === 'POST' && !/\/add/.test(path))).toHaveLength(1);
});

it('adds the selected tracks, external ones with their metadata', async () => {
  // The track isn't in `items`, so it can only be found as the track of the menu. The id 'gone' is
  // found nowhere and must drop out without stopping the others.
  const outside = song('x', { source: 'spotify', releaseYear: 1999 });
  const { sentTo } = openMenu({
    menu: { track: outside, selectedTrackIds: ['x', 'gone', 'b'], items: songs },
    answers: { 'POST /playlists/:id/addTracksBulk': {} },
  });
  await openSubmenu('Add selected to playlist');
  await choose('Door');
  await waitFor(() => expect(sentTo('POST /playlists/Door/addTracksBulk')).toHaveLength(1));
  // The order of the selection is kept, and the year 1999 is sent as a string. `toEqual` ignores
  // fields that are undefined, so b passes whether `meta` is absent or undefined.
  expect(sentTo('POST /playlists/Door/addTracksBulk')[0]?.body).toEqual({
    tracks: [
      {
        sourceId: 'x',
        source: 'spotify',
        meta: { title: 'Song x', artist: 'Artist x', coverImage: '', releaseYear: '1999' },
      },
      { sourceId: 'b', source: 'internal' },
    ],
  });
});

it('a like does not remove a ban, and shows after the response', async () => {
  const { store, requests } = openMenu({
    state: { likedSongs: marksOf(), bannedSongs: marksOf('a') },
    answers: { 'PUT /liked': {} },
  });
  await choose('Save to Liked Songs');
  // Waits for the store, because the mark only appears after the response.
  await waitFor(() => expect(store.getState().likedSongs.ids).toEqual({ a: true }));
  expect(store.getState().bannedSongs.ids).toEqual({ a: true });
  // The full list of requests is compared, so a second one that lifts the ban would fail here.
  expect(requests.map(({ method, path }) => `${method} ${path}`)).toEqual(['PUT /liked']);
});

const openBar = { playlist: { playlist: bar, tracks: songs } };

it('removes tracks from their own playlist, not from one that was opened meanwhile', async () => {
  // `release` needs a first value because TypeScript can't tell that the promise calls its
  // function at once and assigns the real one.
  let release = () => {};
  const held = new Promise<void>(resolve => (release = resolve));
  const { store, requests } = openMenu({
    menu: inBar,
    state: openBar,
    answers: { 'POST /playlists/:id/removeTrack': () => held },
  });
  await choose('Remove from this playlist');
  // Opens Cellar while the removal from Bar is still held back. Cellar gets the same songs, so
  // removing a from the wrong playlist would show in the store.
  act(() => {
    store.dispatch(playlistActions.setPlaylist({ playlist: cellar ?? null }));
    store.dispatch(playlistActions.setTracks({ tracks: songs }));
  });
  release();
  await screen.findByText('Removed from playlist');
  expect(store.getState().playlist).toMatchObject({ playlist: { id: 'Cellar' }, tracks: songs });
  // A removal that succeeds doesn't load the playlist again.
  expect(requests.map(({ path }) => path)).not.toContain('/playlists/Bar');
});

it('shows which tracks were removed when others failed', async () => {
  // The refused removal is expected, so its error is kept out of the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  const { store } = draw(null, openBar, {
    'POST /playlists/:id/removeTrack': ({ body }) =>
      (body as { sourceId: string }).sourceId === 'b' ? refuse(500) : {},
    'GET /playlists/Bar': bar,
    'GET /playlists/Bar/tracks': { tracks: [songs[1]] },
    'GET /playlists': [],
  });
  // The removal of a succeeds and that of b is refused. The store must then hold only b, and the
  // reloaded list also contains just that track.
  await act(() => store.dispatch(removeFromPlaylist('Bar', ['a', 'b'])));
  await screen.findByText('Failed to remove from playlist');
  await waitFor(() => expect(store.getState().playlist.tracks.map(({ id }) => id)).toEqual(['b']));
});
