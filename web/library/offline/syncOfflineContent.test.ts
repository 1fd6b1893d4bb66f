// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { OfflineEntry, OfflineManifests } from '../../../src/bridgeTypes';
import { type Answers, createTestStore, noAnswer, refuse } from '../../core/store/testStore';
import { stationSettingsChanged, syncOfflineContent } from './syncOfflineContent';
import { createCopy, openDesktop } from './testHost';

const settings = {
  bpmRange: [65, 105],
  genres: ['pop', 'jazz'],
  languages: ['english'],
  targetGroup: { styles: ['trendy'] },
};
const kept = { id: 't1', title: 'Rain', artistName: 'Ada', isExplicit: true, file: 'old', localFile: 'disk' };

const copyOf = (mediaHash: string | undefined, metadata: object = {}): OfflineEntry =>
  createCopy({ metadata: { _offlineUserId: 'me', mediaHash, ...metadata }, tracks: [kept] });

const listed = (id: string, mediaHash = 'h1') => ({ mediaId: { _id: id }, mediaType: 'playlist', mediaHash });

let stop = () => {};
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));
afterEach(() => stop());

async function sync(copies: Partial<OfflineManifests>, answers: Answers) {
  const desktop = openDesktop(copies);
  desktop.host.downloadItem.mockImplementation(async () => ({ success: true, itemId: '' }));
  const test = createTestStore({
    answers: {
      'GET /playlists/p': { _id: 'p', name: 'New name' },
      'GET /playlists/p/tracks': {
        tracks: [
          { _id: 't1', title: 'Rain' },
          { _id: 't2', title: 'Wind' },
        ],
      },
      'GET /stations/s': { _id: 's', ...settings },
      'GET /track/:id': { url: 'fresh' },
      ...answers,
    },
    state: { auth: { user: { id: 'me', email: '', role: 'location' } } },
  });
  stop = syncOfflineContent('me');
  await vi.waitFor(() => expect(test.sentTo('GET /offline-content/')).toHaveLength(1));
  // The following steps use no timers, so they end within this time.
  await new Promise(resolve => setTimeout(resolve, 30));
  const { host } = desktop;
  return {
    ...test,
    ...desktop,
    deleted: host.deleteItem.mock.calls.map(([, id]) => id),
    downloads: host.downloadItem.mock.calls,
  };
}

it('deletes only copies of deleted items, not everything that is missing in the list', async () => {
  const playlists = {
    gone: copyOf('h1'),
    there: copyOf('h1'),
    songless: copyOf('h1'),
    p: copyOf(undefined),
    other: createCopy({ metadata: { _offlineUserId: 'somebody else', mediaHash: 'h1' } }),
  };
  const { deleted, downloads } = await sync(
    { playlists, stations: { s: copyOf('h1'), unread: copyOf('h1') } },
    {
      'GET /offline-content/': [],
      'GET /playlists/there': { _id: 'there' },
      'GET /playlists/songless': { _id: 'songless' },
      'GET /playlists/there/tracks': { tracks: [{ _id: 't3' }] },
      'GET /stations/unread': refuse(503),
    },
  );
  expect(deleted).toEqual(['gone']);
  // Items that load completely are downloaded again. With `userId`, the host reports them to the service.
  expect(downloads).toMatchObject([
    ['station', { id: 's' }, [{ id: 't1' }], { userId: 'me' }],
    ['playlist', { id: 'there' }, [{ id: 't3' }], { userId: 'me' }],
    ['playlist', { id: 'p' }, [{ id: 't1' }, { id: 't2' }], { userId: 'me' }],
  ]);
});

it.each([
  { name: 'is an error', answer: refuse(500) },
  { name: 'is no list', answer: { message: 'maintenance' } },
  { name: 'never comes', answer: noAnswer },
])('keeps all copies when the response $name', async ({ answer }) => {
  const { deleted, downloads } = await sync(
    { playlists: { p: copyOf('h1') }, stations: { s: copyOf(undefined) } },
    { 'GET /offline-content/': answer },
  );
  expect([deleted, downloads]).toEqual([[], []]);
});

it('downloads a copy without a hash again, but not one with the same hash', async () => {
  const copies = {
    playlists: { p: copyOf(undefined), q: copyOf('h2') },
    stations: { s: copyOf('h1', settings) },
  };
  const answer = [listed('p'), listed('q', 'h2'), listed('s')];
  const { downloads, deleted } = await sync(copies, { 'GET /offline-content/': answer });
  expect(downloads.map(([, item]) => item)).toMatchObject([{ id: 'p' }]);
  expect(deleted).toEqual([]);
});

it.each([
  { answer: { url: 'fresh' }, file: 'fresh' },
  { answer: refuse(500), file: '' },
])('downloads a changed playlist again with all data that its rows show (URL "$file")', async expected => {
  const { downloads } = await sync(
    { playlists: { p: copyOf('h1') } },
    { 'GET /offline-content/': [listed('p', 'h2')], 'GET /track/:id': expected.answer },
  );
  expect(downloads).toHaveLength(1);
  expect(downloads[0]).toMatchObject([
    'playlist',
    { name: 'New name', _offlineUserId: 'me' },
    [
      { id: 't1', title: 'Rain', file: expected.file },
      { id: 't2', title: 'Wind', file: expected.file },
    ],
    {},
  ]);
  expect(downloads[0]?.[3]).not.toHaveProperty('userId');
});

it('downloads a station with another tempo again with the same tracks', async () => {
  const { downloads } = await sync(
    { stations: { s: copyOf('h1', { ...settings, bpmRange: [80, 105] }) } },
    { 'GET /offline-content/': [listed('s')] },
  );
  expect(downloads).toHaveLength(1);
  expect(downloads[0]).toMatchObject(['station', { id: 's' }, [{ ...kept, file: 'fresh' }], {}]);
});

it('retries the missing tracks of a station', async () => {
  const half = copyOf('h1, incomplete', settings);
  half.failedTracks = [
    { trackId: 't2', reason: 'HTTP 503' },
    { trackId: 't3', reason: 'HTTP 503' },
  ];
  const { downloads } = await sync(
    { stations: { s: half } },
    {
      'GET /offline-content/': [listed('s')],
      'GET /track/t2': { _id: 't2', title: 'Wind', url: 'fresh' },
      'GET /track/t3': refuse(503),
    },
  );
  expect(downloads[0]?.[2]).toMatchObject([
    { id: 't1' },
    { id: 't2', title: 'Wind' },
    { id: 't3', file: '' },
  ]);
});

it('does not download a copy again that the user has deleted meanwhile', async () => {
  const copies = { playlists: { p: copyOf('h1') } };
  const forget = () => {
    delete (copies.playlists as OfflineManifests['playlists']).p;
    return { url: 'fresh' };
  };
  const { downloads } = await sync(copies, {
    'GET /offline-content/': [listed('p', 'h2')],
    'GET /track/:id': forget,
  });
  expect(downloads).toEqual([]);
});

it('syncs again when the network is back, until it is stopped', async () => {
  const { sentTo } = await sync({}, { 'GET /offline-content/': [] });
  window.dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect(sentTo('GET /offline-content/')).toHaveLength(2));
  stop();
  window.dispatchEvent(new Event('online'));
  await new Promise(resolve => setTimeout(resolve, 10));
  expect(sentTo('GET /offline-content/')).toHaveLength(2);
});

it.each([
  { change: {}, isChanged: false },
  { change: { genres: ['jazz', 'pop'] }, isChanged: false },
  { change: { bpmRange: [105, 65] }, isChanged: true },
  { change: { languages: [] }, isChanged: true },
  { change: { targetGroup: { styles: ['trendy', 'mainstream'] } }, isChanged: true },
  { change: { name: 'Other' }, isChanged: false },
])('settings with $change have changed: $isChanged', ({ change, isChanged }) => {
  expect(stationSettingsChanged(settings, { ...settings, ...change })).toBe(isChanged);
});
