/*
 * Checks that edits and deletions made through the playlist and station APIs reach the downloads
 * of a desktop host, and that a playlist's page can be filled from them offline. openDesktop stubs
 * window with a host whose methods are spies, and creates a store with prepared answers. A test
 * then calls an API method, waits until the background work reaches a spy, and looks at the
 * arguments or the requests sent. Work that must not happen can't be waited for, so those tests
 * let a fixed time pass before they check.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import type { OfflineManifests } from '../../../src/bridgeTypes';
import { pageHistory } from '../pages/pageHistory';
import { fetchPlaylist } from '../playlists/playlistOperations';
import { playlistsApi } from '../playlists/playlistsApi';
import { stationsApi } from '../stations/stationsApi';
import { type Answers, createTestStore, refuse } from '../store/testStore';

const userId = 'me';

/** A desktop host with a download of playlist "p" and one of station "s". */
function openDesktop({ owner = userId, answers = {} }: { owner?: string; answers?: Answers } = {}) {
  // One object serves as both manifest entries and is also returned, so a test that changes its
  // status changes what getManifests reports next.
  const entry = {
    status: 'downloaded' as const,
    metadata: { _offlineUserId: owner },
    tracks: [{ id: 't1', title: 'Rain', artistName: 'Ada', file: 'old', localFile: 'disk' }],
    failedTracks: [],
    totalTracks: 1,
    downloadedTracksCount: 1,
    downloadProgress: 100,
  };
  const manifests: OfflineManifests = { playlists: { p: entry }, stations: { s: entry } };
  const host = {
    getManifests: vi.fn(async () => manifests),
    downloadItem: vi.fn(async () => ({ success: true as const, itemId: '' })),
    removeTrackFromItem: vi.fn(async () => true),
    checkDownloaded: vi.fn(async () => 'downloaded' as const),
    deleteItem: vi.fn(async () => true),
  };
  const page = { IN_DESKTOP_ENV: true, offlineManager: host, navigator: { userAgent: 'test' } };
  // A real EventTarget, so that listeners and events on window work.
  vi.stubGlobal('window', Object.assign(new EventTarget(), page));
  // The caller's answers are spread last: a test can replace a single route and keep the others.
  const test = createTestStore({
    answers: {
      'PATCH /playlists/p': { id: 'p' },
      'GET /playlists/p': { id: 'p', name: 'P' },
      'GET /playlists/p/tracks': { tracks: [{ id: 't1', file: 'new', title: 'Rain' }] },
      'POST /playlists/p/removeTrack': {},
      'DELETE /playlists/p': {},
      'DELETE /playlists/p/cover': {},
      'PATCH /stations/s': { id: 's' },
      'GET /stations/s': { id: 's', name: 'S' },
      'GET /track/t1': { url: 'new' },
      ...answers,
    },
    state: { auth: { user: { id: userId, email: '', role: 'location' } } },
  });
  return { ...test, host, entry };
}

/** Enough time for all background work that has no timers. */
const settle = () => new Promise(resolve => setTimeout(resolve, 50));

it.each([
  { change: 'order', edit: () => playlistsApi.updatePlaylist('p', { shuffle: true }) },
  { change: 'cover', edit: () => playlistsApi.deletePlaylistCover('p') },
])('a download is updated when the $change changes, but not for a new play position', async ({ edit }) => {
  const { host } = openDesktop();
  await playlistsApi.updatePlaylist('p', { index: 3 });
  await settle();
  // An online update reads the manifests before it does anything else, so zero calls show that
  // none was started.
  expect(host.getManifests).not.toHaveBeenCalled();

  await edit();
  await vi.waitFor(() => expect(host.downloadItem).toHaveBeenCalledOnce());
  // The name comes from the reloaded playlist and the file from the reloaded track, not from the
  // manifest, which still has "old".
  expect(host.downloadItem.mock.calls[0]).toMatchObject([
    'playlist',
    { id: 'p', name: 'P', _offlineUserId: userId },
    [{ id: 't1', file: 'new' }],
    { apiBase: expect.any(String) },
  ]);
});

// When the request for a URL fails, findUrl gives an empty string and the station keeps the file
// it had.
it.each([
  { answer: { url: 'new' }, file: 'new' },
  { answer: refuse(500), file: 'old' },
])(
  'an updated download of a station keeps the titles of its tracks (URL: $file)',
  async ({ answer, file }) => {
    const { host } = openDesktop({ answers: { 'GET /track/t1': answer } });
    await stationsApi.editStation('s', { name: 'S' });
    await vi.waitFor(() => expect(host.downloadItem).toHaveBeenCalledOnce());
    expect(host.downloadItem.mock.calls[0]).toMatchObject([
      'station',
      { name: 'S' },
      [{ id: 't1', title: 'Rain', artistName: 'Ada', file }],
      {},
    ]);
  },
);

it('requests the URLs of a long playlist one after another', async () => {
  let running = 0;
  let most = 0;
  // Each answer takes one turn of the timer, so parallel requests would overlap: three at once
  // would raise "most" to 3. The listed tracks have no file, which makes each of them need a
  // request.
  const answer = async () => {
    most = Math.max(most, ++running);
    await new Promise(resolve => setTimeout(resolve));
    running -= 1;
    return { url: 'new' };
  };
  const { host } = openDesktop({
    answers: {
      'GET /playlists/p/tracks': { tracks: ['a', 'b', 'c'].map(id => ({ id })) },
      'GET /track/:id': answer,
    },
  });
  await playlistsApi.updatePlaylist('p', { shuffle: true });
  await vi.waitFor(() => expect(host.downloadItem).toHaveBeenCalledOnce());
  expect(most).toBe(1);
});

// With nothing served, fetchSettled throws after its third attempt and no download starts. With t2
// and t4 served, the third attempt goes ahead: the order comes from the playlist, t1 from the
// manifest, and t3 is left out because neither source has it.
it.each([
  { served: [], what: 'an empty response changes nothing', downloads: [] },
  {
    served: ['t2', 't4'],
    what: 'a missing track does not stop the rest',
    // "t3" is listed, but can't be loaded, and "t1" is already downloaded.
    downloads: [[{ id: 't1', title: 'Rain' }, { id: 't2' }, { id: 't4' }]],
  },
])('$what', async ({ served, downloads }) => {
  // fetchSettled pauses for 1500 ms between attempts. Two pauses make 3000 ms, well within the 10
  // seconds that are advanced below.
  vi.useFakeTimers();
  // Runs even if an assertion fails, since later tests wait with real timers.
  onTestFinished(() => void vi.useRealTimers());
  const { host, sentTo } = openDesktop({
    answers: {
      'GET /playlists/p': { id: 'p', tracks: ['t1', 't2', 't3', 't4'] },
      'GET /playlists/p/tracks': { tracks: served.map(id => ({ id })) },
    },
  });
  await playlistsApi.updatePlaylist('p', { name: 'P' });
  await vi.advanceTimersByTimeAsync(10_000);
  expect(sentTo('GET /playlists/p/tracks').length).toBeGreaterThan(1);
  // The third argument holds the tracks. toMatchObject also compares the lengths of arrays, so an
  // empty list demands that there was no download.
  expect(host.downloadItem.mock.calls.map(call => call.at(2))).toMatchObject(downloads);
});

it('removes a track from a download without downloading the others again', async () => {
  const { host, sentTo } = openDesktop();
  await playlistsApi.removeTrackFromPlaylist('p', 't1');
  await vi.waitFor(() => expect(host.removeTrackFromItem).toHaveBeenCalledOnce());
  // Gives an unwanted download time to start before the checks below.
  await settle();
  expect(host.removeTrackFromItem.mock.calls[0]).toMatchObject(['playlist', 'p', 't1', {}]);
  expect(host.downloadItem).not.toHaveBeenCalled();
  expect(sentTo('GET /playlists/p/tracks')).toEqual([]);
});

it('the second of two quick edits waits for the first download', async () => {
  const { host, entry } = openDesktop();
  // Gets the real resolver as soon as downloadItem is called. That is why the test waits for the
  // first call before it calls finish: the empty function would leave the download hanging.
  let finish = () => {};
  host.downloadItem.mockImplementationOnce(async () => {
    // While the status is "downloading", an update would skip this entry. An edit that didn't wait
    // would therefore be dropped, and the second call would never come.
    Object.assign(entry, { status: 'downloading' });
    await new Promise<void>(resolve => {
      finish = resolve;
    });
    Object.assign(entry, { status: 'downloaded' });
    return { success: true, itemId: 'p' };
  });
  await playlistsApi.updatePlaylist('p', { name: 'one' });
  await playlistsApi.updatePlaylist('p', { name: 'two' });
  await vi.waitFor(() => expect(host.downloadItem).toHaveBeenCalledOnce());
  finish();
  await vi.waitFor(() => expect(host.downloadItem).toHaveBeenCalledTimes(2));
});

it('the download of another user is neither updated nor deleted', async () => {
  const { host } = openDesktop({ owner: 'somebody else' });
  await playlistsApi.updatePlaylist('p', { name: 'new' });
  await playlistsApi.deletePlaylist('p');
  await settle();
  // Shows that the updates did run and got as far as reading the manifests. Otherwise the two
  // checks below would also pass if nothing had happened.
  expect(host.getManifests).toHaveBeenCalled();
  expect(host.downloadItem).not.toHaveBeenCalled();
  expect(host.deleteItem).not.toHaveBeenCalled();
});

it('the download of a deleted playlist is deleted, too', async () => {
  const { host } = openDesktop();
  await playlistsApi.deletePlaylist('p');
  await vi.waitFor(() => expect(host.deleteItem).toHaveBeenCalledOnce());
});

it.each([
  { owner: userId, shown: 'Rain', leaves: 0 },
  { owner: 'somebody else', shown: undefined, leaves: 1 },
])('offline, the page of a playlist shows only the download of the same user ($owner)', async expected => {
  const { store, requests } = openDesktop({ owner: expected.owner });
  // In the second case spyOn returns the same spy, so its calls are cleared first. The mocked
  // return value keeps the history from really changing.
  const goTo = vi.spyOn(pageHistory, 'replace').mockReset().mockReturnValue();
  vi.stubGlobal('navigator', { onLine: false });
  await store.dispatch(fetchPlaylist('p'));
  // Without a usable download there is no first track, so the title is undefined and the page is
  // left once.
  expect(store.getState().playlist.tracks[0]?.title).toBe(expected.shown);
  expect(goTo).toHaveBeenCalledTimes(expected.leaves);
  expect(requests.filter(({ path }) => path.startsWith('/playlists'))).toEqual([]);
});
