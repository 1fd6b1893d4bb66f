/*
 * Runs a manager against a local HTTPS service and a fresh temporary folder, then compares the
 * entry, the stored files and the service's recorded requests and reports. The tests set answers
 * by URL in `service.answers`. To act in the middle of a download, they hold back a response with
 * `service.hold`, start the download without awaiting it, wait with `isAsked` until the request
 * has arrived, call the manager, and only then release the response. A second manager on the same
 * folder plays the part of a restarted host.
 */
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import type { OfflineEntry } from '../bridgeTypes';
import { OfflineManager } from './OfflineManager';
import { xorBuffer } from './scramble';
import { soundOf, startTestService } from './testService';

/**
 * Shared by all tests of this file, so its answers and records must be reset before each one. The
 * folder and the manager are new for each test.
 */
let service: Awaited<ReturnType<typeof startTestService>>;
let folder: string;
let manager: OfflineManager;

beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.stop());

beforeEach(() => {
  // Turns off Node's certificate check, so that requests to the local HTTPS service don't fail
  // because of its certificate.
  vi.stubEnv('NODE_TLS_REJECT_UNAUTHORIZED', '0');
  vi.spyOn(console, 'error').mockImplementation(() => {});
  service.answers.clear();
  // Setting the length empties the array in place, so a reference to it elsewhere stays valid.
  service.requests.length = 0;
  service.reports.length = 0;
  folder = mkdtempSync(path.join(os.tmpdir(), 'orvalia-offline-'));
  manager = new OfflineManager(folder);
});
afterEach(() => rmSync(folder, { recursive: true, force: true }));

const inStore = (...names: string[]) => path.join(folder, '.ov_cache', ...names);
/**
 * Sorted, because neither the order in which downloads finish nor that of the directory listing is
 * fixed.
 */
const storedTracks = () => readdirSync(inStore('.t')).sort();
/**
 * The sound is scrambled on disk. Applying the same XOR again gives back the original bytes.
 */
const readSound = (id: string) => Buffer.from(xorBuffer(readFileSync(inStore('.t', id))));

/**
 * `more` comes last, so a test can replace the defaults, for example the user `u1` by `u2`.
 */
const item = (id: string, more: object = {}) => ({
  id,
  name: `Name of ${id}`,
  _offlineUserId: 'u1',
  ...more,
});
/**
 * Returns the promise of the running download. A test that interrupts the download keeps it and
 * checks later how it ended.
 */
const download = (id: string, trackIds: string[], more?: object) =>
  manager.downloadItem('playlist', item(id, more), trackIds.map(service.track), service.options);
/**
 * `from` allows a look through a second manager, which has read its manifests from disk.
 */
const entry = (id: string, from = manager): OfflineEntry | undefined =>
  from.store.getManifests().playlists[id];
const trackIds = (id: string) => entry(id)?.tracks.map(track => track.id);
/**
 * Answers with the given status and an empty body, until the answer is replaced or `answers` is
 * cleared.
 */
const refuse = (url: string, status: number) =>
  service.answers.set(url, (_request, response) => {
    response.statusCode = status;
    response.end();
  });
/**
 * Once the service has recorded the URL, the download is surely under way, and the test can
 * interfere without guessing a delay.
 */
const isAsked = (url: string) => vi.waitFor(() => expect(service.requests).toContain(url));

it('downloads at most four files at a time, and reports the playlist to the service', async () => {
  const ids = Array.from({ length: 20 }, (_, i) => `t${i}`);
  // `running` counts the requests that are open now, `most` the highest number so far. Answers are
  // held until four requests are open at once. With fewer parallel downloads the test would time
  // out, with more `most` would exceed 4.
  let running = 0;
  let most = 0;
  const held: (() => void)[] = [];
  for (const id of ids) {
    service.answers.set(`/audio/${id}.mp3`, (_request, response) => {
      most = Math.max(most, ++running);
      const answer = () => {
        running--;
        response.end(soundOf(id));
      };
      // The tracks arrive in reverse order.
      held.push(() => void setTimeout(answer, 40 - Number(id.slice(1))));
      // `most` never falls, so after the first four requests each later one is answered as soon as
      // its own delay is over.
      if (most >= 4) for (const answerLater of held.splice(0)) answerLater();
    });
  }
  service.answers.set('/api/offline-content/', (_request, response) =>
    response.end(JSON.stringify([{ mediaId: { _id: 'p1' }, mediaType: 'playlist', mediaHash: 'h1' }])),
  );
  // The last id contains a path. It must end up in `failedTracks` without its id, and must not
  // become a file name.
  const tracks = [...ids, '../escape'].map(service.track);
  const cover = `${service.origin}/covers/c1`;
  const answer = await manager.downloadItem(
    'playlist',
    item('p1', { coverImage: cover }),
    tracks,
    service.options,
  );

  expect(answer).toEqual({ success: true, itemId: 'p1' });
  expect(most).toBe(4);
  // The entry keeps the order of the request, although in the first group `t3` (37 ms) is due
  // before `t0` (40 ms).
  expect(trackIds('p1')).toEqual(ids);
  expect(entry('p1')).toMatchObject({
    status: 'downloaded',
    downloadProgress: 100,
    failedTracks: [{ trackId: null, reason: 'invalid-track-id' }],
    metadata: {
      mediaHash: 'h1',
      localCoverImage: expect.stringMatching(/^orvalia-offline:\/\/images\/\w{32}$/),
    },
  });
  // `sort` changes `ids` itself, putting `t10` before `t2`. So this has to come after the
  // comparison with the requested order.
  expect(storedTracks()).toEqual(ids.sort());
  expect(readSound('t7').equals(soundOf('t7'))).toBe(true);
  expect(service.reports).toEqual([
    {
      method: 'POST',
      path: '/api/offline-content/downloaded',
      body: {
        deviceId: expect.stringMatching(/^[0-9a-f]{64}$/),
        mediaType: 'playlist',
        mediaId: 'p1',
        tracks: expect.toSatisfy(list => list.length === 20),
      },
    },
  ]);
  // The manifests on disk carry a version prefix, and their property names can't be read as plain
  // text.
  const manifests = readFileSync(inStore('.mf.dat'), 'utf8');
  expect(manifests).toMatch(/^v1:/);
  expect(manifests).not.toContain('playlists');
});

it('requests a new URL if that of a track has expired', async () => {
  refuse('/audio/expired.mp3', 403);
  const { file } = service.track('a');
  service.answers.set('/api/track/a', (_request, response) => response.end(JSON.stringify({ url: file })));
  // Has the id `a`, but the URL of a file that answers with 403. The manager then has to ask
  // `/api/track/a` for another URL, and the entry must list that one.
  const known = { ...service.track('expired'), id: 'a' };
  await manager.downloadItem('playlist', item('p1'), [known], service.options);
  expect(entry('p1')).toMatchObject({ tracks: [{ id: 'a', file }], failedTracks: [] });
});

it('finishes a shared track for the second item if the download of the first is cancelled', async () => {
  // Both items need this file while its response is held back, so the second download starts
  // during the first one's transfer.
  const release = service.hold('/audio/shared.mp3');
  const first = download('p1', ['shared']);
  await isAsked('/audio/shared.mp3');
  const second = download('p2', ['shared', 'shared']);
  // `downloadItem` registers the download before its first `await`. So a second call for `p2` is
  // refused even directly after the first.
  await expect(download('p2', [])).rejects.toThrow('Download already in progress');

  expect(manager.cancelDownload('playlist', 'p1')).toEqual({ success: true, itemId: 'p1' });
  await expect(first).rejects.toThrow('Download cancelled');
  // Waits for another request for the file after the cancellation. Releasing earlier could answer
  // only the request that has been given up.
  await vi.waitFor(() => expect(service.requests.filter(url => url.includes('shared'))).toHaveLength(2));
  release();
  await second;
  expect(entry('p1')).toBeUndefined();
  // The track was requested twice for `p2`. The entry lists it twice, but there is a single file.
  expect(trackIds('p2')).toEqual(['shared', 'shared']);
  expect(storedTracks()).toEqual(['shared']);
  expect(readSound('shared').equals(soundOf('shared'))).toBe(true);
});

it('keeps the files of a running download when another item is deleted', async () => {
  await download('p1', ['a', 'b', 'only-here']);
  const release = service.hold('/audio/c.mp3');
  // The entry of a running download is only updated every 500 ms. So "p2" doesn't list all finished tracks yet when
  // "p1" is deleted.
  const running = download('p2', ['a', 'b', 'c']);
  await isAsked('/audio/c.mp3');
  manager.deleteItem('playlist', 'p1', service.options);
  // Not an exact comparison, because the transfer of `c` may have a `.tmp` file in the folder at
  // this point.
  expect(storedTracks()).toEqual(expect.arrayContaining(['a', 'b']));
  release();
  await running;
  expect(trackIds('p2')).toEqual(['a', 'b', 'c']);
  expect(storedTracks()).toEqual(['a', 'b', 'c']);
  // Only `only-here` was really deleted. `a` and `b` are still needed by `p2`, so they are missing
  // from the report.
  const body = expect.objectContaining({ mediaId: 'p1', tracks: ['only-here'] });
  const report = expect.objectContaining({ path: '/api/offline-content/delete', body });
  // `deleteItem` doesn't wait for its report, so it may arrive after the call has returned.
  await vi.waitFor(() => expect(service.reports).toContainEqual(report));
});

it.each([
  { what: 'a server error', break: () => refuse('/audio/new.mp3', 500) },
  {
    what: 'a network error',
    // Closes the connection without a response, so the download fails without any status code.
    break: () => service.answers.set('/audio/new.mp3', request => request.socket.destroy()),
  },
  { what: 'an error with the cover', break: () => refuse('/covers/new', 404), coverImage: '/covers/new' },
])('restores the old copy after $what', async ({ break: breakIt, coverImage }) => {
  await download('p1', ['a', 'b']);
  breakIt();
  const more = { name: 'Newer', ...(coverImage && { coverImage: service.origin + coverImage }) };
  await expect(download('p1', ['b', 'new'], more)).rejects.toThrow();
  expect(entry('p1')).toMatchObject({ status: 'downloaded', metadata: { name: 'Name of p1' } });
  expect(trackIds('p1')).toEqual(['a', 'b']);
  // The failed attempt may leave further finished files for the next one, so only the files of the
  // old copy are certain.
  expect(storedTracks()).toEqual(expect.arrayContaining(['a', 'b']));

  // With the default answers the same download succeeds. `a` was only needed by the old copy and
  // disappears now.
  service.answers.clear();
  await download('p1', ['b', 'new'], { name: 'Newer' });
  expect(trackIds('p1')).toEqual(['b', 'new']);
  expect(storedTracks()).toEqual(['b', 'new']);
});

// Each write to `/dev/full` fails with ENOSPC. The device doesn't exist on all systems, so the
// test is skipped without it.
it.runIf(existsSync('/dev/full'))('keeps the old files if the disk is full', async () => {
  await download('p1', ['a']);
  // The file of a track is first written under a `.tmp` name, so this link leads the bytes of
  // `new` to the full device.
  symlinkSync('/dev/full', inStore('.t', 'new.tmp'));
  await expect(download('p1', ['b', 'new'])).rejects.toThrow('ENOSPC');
  expect(trackIds('p1')).toEqual(['a']);
  // `symlinkSync` fails if the name is taken, so this also shows that the first attempt has
  // removed its `.tmp` file.
  symlinkSync('/dev/full', inStore('.t', 'new.tmp'));
  await expect(download('p2', ['a', 'b', 'new'])).rejects.toThrow('ENOSPC');
  // `p2` has no old copy to return to and stays listed as failed. Its finished file `b` is deleted
  // to free space, while `a` still belongs to `p1`.
  expect(entry('p2')?.status).toBe('error');
  expect(storedTracks()).toEqual(['a']);
});

it('keeps a downloaded track even if the service has no URL for it any more', async () => {
  await download('p1', ['a', 'b']);
  refuse('/api/track/a', 500);
  // `a` comes without a URL, which would normally have to be requested. As its file is stored
  // already, the title is taken from the new data and the URL from the old entry.
  const tracks = [{ id: 'a', title: 'Fresh title' }, service.track('b')];
  await manager.downloadItem('playlist', item('p1'), tracks, service.options);
  expect(entry('p1')?.tracks).toMatchObject([
    { id: 'a', title: 'Fresh title', file: service.track('a').file },
    { id: 'b' },
  ]);
  expect(service.requests).not.toContain('/api/track/a');
});

it('leaves out a track that does not exist any more', async () => {
  await download('p1', ['a']);
  refuse('/audio/gone.mp3', 404);
  await download('p1', ['gone', 'b']);
  expect(trackIds('p1')).toEqual(['b']);
  expect(entry('p1')?.failedTracks).toEqual([
    { trackId: 'gone', reason: 'Server responded with 404: Not Found' },
  ]);
  // The entry itself has the status `downloaded`. A failed track is enough for `checkDownloaded`
  // to answer `error`.
  expect(manager.checkDownloaded('playlist', 'p1')).toBe('error');
  expect(storedTracks()).toEqual(['b']);
});

it('loses at most four tracks during a short outage', async () => {
  const ids = Array.from({ length: 30 }, (_, i) => `t${i}`);
  let isOver = false;
  // The first four tracks succeed. The other 26 lose their connection until 500 ms after the first
  // failure, so going straight on to the next track each time could lose many more than four.
  for (const id of ids.slice(4)) {
    service.answers.set(`/audio/${id}.mp3`, (request, response) => {
      if (isOver) return response.end(soundOf(id));
      setTimeout(() => (isOver = true), 500);
      request.socket.destroy();
    });
  }
  await download('p1', ids);
  expect(entry('p1')?.failedTracks.length).toBeLessThanOrEqual(4);
});

it('restores the old copy if the host ended during a download', async () => {
  await download('p1', ['a']);
  const release = service.hold('/audio/new.mp3');
  const again = download('p1', ['a', 'new']);
  const first = download('p2', ['new', 'b']);
  await isAsked('/audio/b.mp3');
  expect(entry('p1')?.status).toBe('downloading');

  // Reads the folder while the first manager is still downloading, as after a sudden end of the
  // host. `p1` has an old copy to return to. `p2` has none and no finished track in the saved
  // manifests, so it becomes an error.
  const restarted = new OfflineManager(folder);
  expect(entry('p1', restarted)).toMatchObject({ status: 'downloaded', tracks: [{ id: 'a' }] });
  expect(entry('p2', restarted)?.status).toBe('error');
  expect(storedTracks()).not.toContain('new.tmp');
  // Deleting the items also cancels their downloads. Waiting for both promises keeps work from
  // running on into the next test.
  manager.deleteItem('playlist', 'p1');
  manager.deleteItem('playlist', 'p2');
  release();
  await Promise.allSettled([again, first]);
});

it('keeps the finished tracks of a first download if the host ended, and lists the missing ones', async () => {
  const release = service.hold('/audio/late.mp3');
  const running = download('p1', ['a', 'late']);
  // A running download adds finished tracks to its entry only from time to time, hence the longer
  // limit.
  await vi.waitFor(() => expect(trackIds('p1')).toEqual(['a']), 5_000);
  // A new manager only knows what is on disk, so the partly filled entry has to be written first.
  manager.store.saveManifests();
  expect(entry('p1', new OfflineManager(folder))).toMatchObject({
    status: 'downloaded',
    tracks: [{ id: 'a' }],
    failedTracks: [{ trackId: 'late' }],
  });
  manager.deleteItem('playlist', 'p1');
  release();
  await Promise.allSettled([running]);
});

it('deletes the new and the old copy if the user cancels the download', async () => {
  await download('p1', ['a']);
  // `other` keeps using `a`. Of the old copy of `p1` only `b` may be deleted, and of the new one
  // `c`.
  await download('other', ['a']);
  await download('p1', ['a', 'b']);
  const release = service.hold('/audio/new.mp3');
  const again = download('p1', ['c', 'new']);
  await isAsked('/audio/new.mp3');
  manager.cancelDownload('playlist', 'p1');
  await expect(again).rejects.toThrow('Download cancelled');
  release();
  expect(entry('p1')).toBeUndefined();
  expect(storedTracks()).toEqual(['a']);
});

it("restores another user's copy if a download of the same item is cancelled", async () => {
  await download('p1', ['a']);
  const release = service.hold('/audio/new.mp3');
  // Same item, but another owner. Cancelling must not cost `u1` the copy, whereas a user who
  // cancels a download of their own item loses the old copy too.
  const other = download('p1', ['new'], { _offlineUserId: 'u2' });
  await isAsked('/audio/new.mp3');
  manager.cancelDownload('playlist', 'p1');
  await expect(other).rejects.toThrow('Download cancelled');
  release();
  expect(entry('p1')).toMatchObject({ status: 'downloaded', metadata: { _offlineUserId: 'u1' } });
  expect(storedTracks()).toEqual(['a']);
});

it.each([
  { status: 503, mediaHash: 'h1, incomplete' },
  { status: 404, mediaHash: 'h1' },
])('if a track fails with $status, the hash of the copy is "$mediaHash"', async ({ status, mediaHash }) => {
  service.answers.set('/api/offline-content/', (_request, response) =>
    response.end(JSON.stringify([{ mediaId: { _id: 'p1' }, mediaType: 'playlist', mediaHash: 'h1' }])),
  );
  refuse('/audio/b.mp3', status);
  // A first download tolerates a track that fails with 503, but marks the hash as incomplete. With
  // 404 the track is gone for good, and the hash of the service stays as it is. The hash sent by
  // the page is not used in either case.
  await download('p1', ['a', 'b'], { mediaHash: 'of an earlier copy' });
  expect(entry('p1')).toMatchObject({ status: 'downloaded', metadata: { mediaHash } });
});

it('cannot cancel a finished download while it is being reported', async () => {
  // Holds the report, not a file. All tracks are stored by then, but the manager still lists the
  // download as active.
  const release = service.hold('/api/offline-content/downloaded');
  const running = download('p1', ['a']);
  await isAsked('/api/offline-content/downloaded');
  expect(manager.cancelDownload('playlist', 'p1')).toEqual({
    success: false,
    message: 'No active download for this item',
  });
  release();
  await running;
  expect(entry('p1')?.status).toBe('downloaded');
});

it.each([
  {
    what: 'a missing cover',
    more: { coverImage: '/covers/none' },
    message: 'Server responded with 404',
  },
  { what: 'only missing tracks', message: /^No downloadable tracks found for offline content.*Found$/ },
  {
    what: 'a server error for all tracks',
    status: 503,
    message: /^No downloadable tracks.*Try again later$/,
  },
  { what: 'a URL without HTTPS', file: 'http://localhost/a.mp3', message: 'non-HTTPS' },
])('fails with $what', async ({ more, file, status = 404, message }) => {
  refuse('/covers/none', 404);
  refuse('/audio/a.mp3', status);
  const cover = more && { coverImage: service.origin + more.coverImage };
  const track = { ...service.track('a'), ...(file && { file }) };
  const running = manager.downloadItem('playlist', item('p1', cover), [track], service.options);
  await expect(running).rejects.toThrow(message);
  // There is no old copy, so the failed entry itself stays and shows the error.
  expect(entry('p1')?.status).toBe('error');
  expect(storedTracks()).toEqual([]);
});

// Ids become file names and keys of plain objects. `__proto__` or `constructor` would reach
// properties that objects inherit, and `../p1` would leave the folder.
it('refuses ids that contain a path or name a property of all objects', async () => {
  for (const id of ['__proto__', '../p1', 'a/b', 'a\\b', '..', 'constructor']) {
    await expect(manager.downloadItem('playlist', { id }, [])).rejects.toThrow('Invalid offline item');
    expect(manager.checkDownloaded('playlist', id)).toBeNull();
    expect(manager.updateItemMetadata('playlist', id, { polluted: true })).toBe(false);
  }
  await expect(manager.downloadItem('playlist', {}, [])).rejects.toThrow('Item or item ID is missing');
  expect(manager.updateItemMetadata('playlist', 'toString', { polluted: true })).toBe(false);
  expect(manager.deleteItem('../etc', 'p1')).toBe(false);
  expect(manager.cancelDownload('../etc', 'p1')).toEqual({ success: false, message: 'Invalid item' });
  // Nothing was written beside the store's folder, and no manifests were saved either, since
  // refused calls return before they change the store.
  expect(readdirSync(folder)).toEqual(['.ov_cache']);
  expect(readdirSync(inStore())).toEqual(['.i', '.t']);
});

it('removes a track from an item, also while the item is being downloaded again', async () => {
  await download('p1', ['a', 'b', 'c']);
  expect(manager.removeTrackFromItem('playlist', 'p1', '../a', service.options)).toBe(false);
  expect(manager.removeTrackFromItem('playlist', 'p1', 'b', service.options)).toBe(true);
  // Removing one of three tracks lowers both counts to 2. The copy is still complete, so the
  // progress stays at 100.
  expect(entry('p1')).toMatchObject({ totalTracks: 2, downloadedTracksCount: 2, downloadProgress: 100 });
  expect(storedTracks()).toEqual(['a', 'c']);

  const release = service.hold('/audio/new.mp3');
  const again = download('p1', ['a', 'c', 'new', 'late']);
  await isAsked('/audio/new.mp3');
  // Changes both the running entry and the old copy, so the value survives whichever of them is
  // kept.
  manager.updateItemMetadata('playlist', 'p1', { shuffle: true });
  // `a` is part of the old copy, and `late` is new in this download. Neither may come back when
  // the download finishes.
  for (const id of ['a', 'late']) manager.removeTrackFromItem('playlist', 'p1', id, service.options);
  release();
  await again;
  expect(trackIds('p1')).toEqual(['c', 'new']);
  expect(storedTracks()).toEqual(['c', 'new']);
  expect(entry('p1')?.metadata).toMatchObject({ shuffle: true });
});

it('sends the access token only to the service', async () => {
  // Another host, a host name that merely begins like the right one, the right host without HTTPS,
  // and text that is no URL.
  const apiBases = [
    'https://elsewhere.example/api',
    'https://localhost.elsewhere.example/api',
    service.options.apiBase.replace('https', 'http'),
    'nonsense',
  ];
  for (const apiBase of apiBases) {
    await manager.downloadItem('playlist', item('p1'), [service.track('a')], { ...service.options, apiBase });
  }
  // Four downloads cause a single request. The file is stored after the first one, and no request
  // goes to the API.
  expect(service.requests).toEqual(['/audio/a.mp3']);
});

it('deletes all copies, and cancels running downloads', async () => {
  await download('p1', ['a', 'b']);
  manager.store.enqueuePlayedTrack('a', 'u1');
  const release = service.hold('/audio/c.mp3');
  // The expectation is attached before the wipe, so the rejection is already handled when it
  // comes.
  const running = expect(download('p2', ['c'])).rejects.toThrow('Download cancelled');
  await isAsked('/audio/c.mp3');
  // Forgets the report about the finished download of `p1`, so that only those of the wipe are
  // compared.
  service.reports.length = 0;
  await manager.wipeAllOfflineContent(service.options);
  await running;
  release();
  expect(service.reports).toMatchObject([{ body: { mediaId: 'p1', tracks: ['a', 'b'] } }]);
  expect(readdirSync(inStore('.t'))).toEqual([]);
  expect(manager.store.getManifests()).toEqual({ playlists: {}, stations: {} });
  expect(manager.store.getPlayedTracksQueue('u1')).toEqual([]);
});
