/*
 * Checks the choices offered for a download and the steps that prepare it, against a test store
 * with prepared responses. The tests dispatch the same operations as the download button and look
 * at three things: the tracks or station returned, the state of the page and library, and the
 * requests sent. Several tests depend on the order in which responses arrive or on a list that an
 * earlier call has filled.
 */
import { expect, it, vi } from 'vitest';
import { normalizeStation } from '../../../core/stations/stationRecords';
import { fetchStation } from '../../../core/stations/stationOperations';
import { createTestStore, refuse, type Answers } from '../../../core/store/testStore';
import { normalizeTrack } from '../../../core/tracks/trackRecords';
import { startTexts } from '../../../texts/language';
import { formatDownloadSize, offerDownloadLimits } from './downloadLimits';
import { findStationToKeep, sampleTracksToKeep } from './stationDownload';

startTexts();

// With 120 tracks the limits 50 and 100 fit. At 3 minutes and 3 MB a track, 100 tracks make 300
// minutes, so the minutes are left out after 5h. With 37 no limit fits, and the total is offered:
// 111 minutes are 1h 51m.
it.each([
  { tracks: 120, offers: ['50 tracks: Est. 2h 30m | 150 MB', '100 tracks: Est. 5h | 300 MB'] },
  { tracks: 50, offers: ['50 tracks: Est. 2h 30m | 150 MB'] },
  { tracks: 37, offers: ['37 tracks: Est. 1h 51m | 111 MB'] },
])('offers $offers for a station with $tracks tracks', ({ tracks, offers }) => {
  expect(offerDownloadLimits(tracks).map(({ title, estimate }) => `${title}: ${estimate}`)).toEqual(offers);
});

it('shows large downloads in gigabytes', () => {
  // The two sides of the boundary: 1023 is still below 1024, and 1024 is divided to exactly 1.
  expect([1023, 1024].map(formatDownloadSize)).toEqual(['1023 MB', '1.0 GB']);
});

const station = normalizeStation({ _id: 's' });

/**
 * The station is both the one shown and the one requested, as on its own page. By default it is in
 * the library too.
 */
function open(answers: Answers, myStations = [station]) {
  const state = { station: { station, requestedId: station.id }, yourLibrary: { myStations } };
  return createTestStore({ answers, state });
}

it('downloads the tracks that have an audio file, and shows all', async () => {
  const { store } = open({
    'GET /tracks': [{ _id: 'a', file: 'a.wav' }, { _id: 'b' }, { _id: 'c', source: 'spotify' }, { _id: 'd' }],
    'GET /track/b': { url: 'b.wav' },
    'GET /track/d': refuse(500),
  });
  // Track a already has its file and b gets one from its own request. Track c has none, and the
  // refused request for d drops only that track instead of failing the download.
  const kept = await store.dispatch(sampleTracksToKeep(station, 4, []));
  expect(kept.map(({ id, file }) => `${id} ${file}`)).toEqual(['a a.wav', 'b b.wav']);
  expect(store.getState().station.tracks).toHaveLength(4);
});

it('shows the downloaded tracks on the page of a new copy, even if that loads later', async () => {
  let answer = () => {};
  const later = new Promise(resolve => (answer = () => resolve(station)));
  // Read on each request for tracks, so the title tells which request a track came from.
  let title = 'kept';
  const { store } = open({
    'GET /stations/s': () => later,
    'GET /tracks': () => [{ _id: 'a', file: 'a.wav', title }],
  });
  // Started but not awaited: the station must still be loading while the tracks are sampled. If
  // its late response replaced the tracks, the title would be 'another'.
  const page = store.dispatch(fetchStation('s'));
  await store.dispatch(sampleTracksToKeep(station, 1, []));
  title = 'another';
  answer();
  await page;
  expect(store.getState().station.tracks).toMatchObject([{ title: 'kept' }]);
});

it('uses the tracks on the page if no others load, and fails without any', async () => {
  const { store } = open({ 'GET /tracks': refuse(500) });
  const shown = normalizeTrack({ _id: 'shown', file: 'shown.wav' });
  expect(await store.dispatch(sampleTracksToKeep(station, 50, [shown]))).toMatchObject([{ id: 'shown' }]);
  // Without tracks on the page there is nothing to fall back on, so the error of the request
  // itself is passed on.
  await expect(store.dispatch(sampleTracksToKeep(station, 50, []))).rejects.toThrow('500');
  // Here the request succeeds, but its only track has no file to download, which gives a different
  // error.
  const { store: other } = open({ 'GET /tracks': [{ _id: 'a', source: 'spotify' }] });
  await expect(other.dispatch(sampleTracksToKeep(station, 50, []))).rejects.toThrow('No downloadable tracks');
});

it("downloads the library's copy of a pre-made station, and creates it if there is none", async () => {
  const copy = normalizeStation({ _id: 'copy', preMadeOriginId: 's' });
  const held = open({}, [copy]);
  expect(await held.store.dispatch(findStationToKeep(station, true))).toMatchObject({ id: 'copy' });
  // The copy is recognized by its `preMadeOriginId` in the loaded library, so no request is
  // needed.
  expect(held.requests).toEqual([]);

  const copyMade = { _id: 'new', preMadeOriginId: 's' };
  const { store, sentTo } = open(
    { 'POST /stations/from-pre-made': copyMade, 'GET /stations/new': copyMade, 'GET /stations': [] },
    [],
  );
  expect(await store.dispatch(findStationToKeep(station, true))).toMatchObject({ id: 'new' });
  // The library may be updated after the copy has been returned. The second call must wait for
  // that, because it finds the copy in this list and so doesn't create another.
  await vi.waitFor(() => expect(store.getState().yourLibrary.myStations).toHaveLength(1));
  await store.dispatch(findStationToKeep(station, true));
  expect(sentTo('POST /stations/from-pre-made')).toHaveLength(1);
});
