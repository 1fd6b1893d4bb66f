// @vitest-environment happy-dom
import { cleanup, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { normalizePremadePlaylist } from '../core/playlists/playlistRecords';
import type { SeasonsState } from '../core/seasons/seasonTypes';
import { normalizePremadeStation } from '../core/stations/stationRecords';
import { refuse, type FakeRequest } from '../core/store/testStore';
import { draw, readRows } from '../library/rows/rowTesting';
import { startTexts } from '../texts/language';
import { SeasonalPlaylists } from './SeasonalPlaylists';
import { SeasonalStations } from './SeasonalStations';

startTexts();
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * The id is also the name, which makes the expected rows below readable.
 */
const station = (id: string, genres: string[] = []) => normalizePremadeStation({ id, name: id, genres });
const playlist = (id: string, moods: string[] = []) =>
  normalizePremadePlaylist({
    id,
    name: id,
    metrics: { duration: 0, genres: ['jazz'], maxBPM: 0, minBPM: 0, moods },
  });

/**
 * "Both" belongs to two seasons and must appear once. The spaces and the capital in " Jazz " check
 * that genres are compared regardless of these.
 */
const seasons = {
  ownerUserId: 'u1',
  loaded: true,
  seasons: [
    { key: 'winter', isCurrent: true },
    { key: 'christmas', isCurrent: true },
  ],
  stationsBySeason: {
    winter: [station('Frost', ['jazz']), station('Both')],
    christmas: [station('Both'), station('Bells', [' Jazz '])],
  },
  playlistsBySeason: { winter: [playlist('Snow', ['Calm'])], christmas: [playlist('Carols', ['Party'])] },
} satisfies Partial<SeasonsState>;

// Excluding "Both" and "Frost" leaves items of one season, so its name moves into the title;
// without any items there is no row. The last case has a genre and a mood: "Carols" isn't calm but
// is jazz, so one of the two is enough.
it.each([
  { row: <SeasonalStations />, shows: ['Seasonal stations: Frost, Both, Bells'] },
  { row: <SeasonalStations genreId="JAZZ" />, shows: ['Seasonal stations: Frost, Bells'] },
  {
    row: <SeasonalStations excludeStationIds={new Set(['Both', 'Frost'])} />,
    shows: ['Seasonal stations / Christmas: Bells'],
  },
  { row: <SeasonalStations excludeStationIds={new Set(['Both', 'Frost', 'Bells'])} />, shows: [] },
  { row: <SeasonalPlaylists />, shows: ['Seasonal playlists: Snow, Carols'] },
  { row: <SeasonalPlaylists moodId="calm" />, shows: ['Seasonal playlists / Winter: Snow'] },
  { row: <SeasonalPlaylists genreId="jazz" moodId="calm" />, shows: ['Seasonal playlists: Snow, Carols'] },
])('shows $shows', ({ row, shows }) => {
  const { requests } = draw(row, { seasons });
  expect(readRows()).toEqual(shows);
  // The state already holds loaded seasons, so drawing a row must not send anything.
  expect(requests).toEqual([]);
});

it('shows pre-made content only to users who may use it', () => {
  // The seasons are the same as in the first case above, so the missing row is due to the
  // permission alone.
  draw(<SeasonalStations />, { seasons, auth: { canHandlePreMadeStations: false } });
  expect(readRows()).toEqual([]);
});

/**
 * Has three different identifiers, so the tests can tell which one is accepted and which one is
 * sent.
 */
const enums = { businessTypes: [{ name: 'gym', oldName: 'fitness', key: 'gym-key', image: '' }] };

it('loads the stations of a business type for each season', async () => {
  // "Fitness" is the old name in another case. The request for Christmas is refused, which must
  // not take away the station found for winter.
  const { sentTo } = draw(
    <SeasonalStations businessTypeId="Fitness" />,
    { seasons, enums },
    {
      'GET /pre-mades/stations': ({ query }: FakeRequest) =>
        query.get('season') === 'winter' ? [{ id: 'Ski', name: 'Ski' }] : refuse(500),
    },
  );
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  // The stations in the state aren't shown meanwhile, because they weren't loaded for this
  // business type.
  expect(readRows()).toEqual([]);
  await screen.findByText('Ski');
  expect(readRows()).toEqual(['Seasonal stations / Winter: Ski']);
  const asked = sentTo('GET /pre-mades/stations').map(({ query }) => Object.fromEntries(query));
  // One request per season, with the current name "gym" in place of the old one. The numbers are
  // strings because they are read from the query.
  expect(asked).toEqual([
    { season: 'winter', businessType: 'gym', limit: '20', page: '1' },
    { season: 'christmas', businessType: 'gym', limit: '20', page: '1' },
  ]);
  // Needed here, since `afterEach` removes stubbed globals but doesn't restore spies.
  log.mockRestore();
});

it('finds the playlists of a business type that belong to a season', async () => {
  // "Named" states its season itself. "Carols" states none, but its id is in the Christmas list of
  // the state. "Beach" belongs to a season that isn't among the current ones.
  const found = [
    { id: 'Named', name: 'Named', seasons: ['winter'] },
    { id: 'Carols', name: 'Carols' },
    { id: 'Beach', name: 'Beach', seasons: ['summer'] },
  ];
  const { sentTo } = draw(
    <SeasonalPlaylists businessTypeId="gym" />,
    { seasons, enums },
    {
      'GET /search': {
        playlists: [],
        stations: [],
        titles: [],
        preMadeStations: [],
        preMadePlaylists: found,
      },
    },
  );
  expect(readRows()).toEqual([]);
  await screen.findByText('Named');
  expect(readRows()).toEqual(['Seasonal playlists: Named, Carols']);
  // The search is sent the key of the business type, unlike the station request above, which has
  // its name.
  expect(sentTo('GET /search')[0]?.query.get('businessType')).toBe('gym-key');
});
