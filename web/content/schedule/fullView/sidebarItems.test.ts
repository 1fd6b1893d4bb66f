/*
 * Checks the sidebar's sections for one source, with and without a search. The fixtures overlap:
 * the same stations occur in the library, the zone and the events, and one pre-made playlist
 * already has a copy in the library. `list` reduces each section to ids, which shows the order of
 * the items and which of them the library doesn't contain yet.
 */
import { expect, it } from 'vitest';
import { normalizePlaylist, normalizePremadePlaylist } from '../../../core/playlists/playlistRecords';
import { normalizeStation } from '../../../core/stations/stationRecords';
import type { Zone } from '../../../core/zones/zoneTypes';
import { buildSidebarSections, type SidebarSource } from './sidebarItems';

const stations = [
  normalizeStation({ _id: 's1', name: 'émile', description: 'Old songs' }),
  normalizeStation({ _id: 's2', name: 'Dawn' }),
  normalizeStation({ _id: 's3', name: 'Far away' }),
];
/**
 * The library's copy of the pre-made playlist "pre1". It has its own id and name, and just
 * `preMadeOriginId` links the two.
 */
const playlists = [{ ...normalizePlaylist({ _id: 'copy', name: 'My classics' }), preMadeOriginId: 'pre1' }];
const shared = [normalizePlaylist({ _id: 'theirs', name: 'Bar', tracks: ['t1', 't2'] })];
const now = new Date().toISOString();
const played = (type: string, media: string) => ({
  _id: media,
  type,
  media,
  name: media,
  coverImage: '',
  date: now,
});

/**
 * Of the five events, two should remain. "s2" is dismissed, "s3" isn't among the zone's stations,
 * and "week" is a schedule. "pre1" should appear as "copy", its id in the library.
 */
const source: SidebarSource = {
  stations: stations.slice(0, 2),
  playlists,
  shared,
  premadeStations: [],
  premadePlaylists: ['pre1', 'pre2'].map(id => normalizePremadePlaylist({ _id: id, name: `Classics ${id}` })),
  recent: {
    events: [
      played('station', 's1'),
      played('station', 's2'),
      played('station', 's3'),
      played('schedule', 'week'),
      played('playlist', 'pre1'),
    ],
    dismissed: ['station:s2'],
    library: { stations, playlists, sharedPlaylists: shared, schedules: [] },
    zone: { id: 'z', authorizedStations: ['s1', 's2'], authorizedPlaylists: ['copy'] } as unknown as Zone,
    isBrandAdmin: false,
  },
  countTracks: count => `${count} tracks`,
};

const list = (search: string) =>
  Object.fromEntries(
    Object.entries(buildSidebarSections(source, search)).map(([name, items]) => [
      name,
      items.map(({ id, preMadeId }) => (preMadeId ? `${preMadeId} (new)` : id)),
    ]),
  );

it("offers music that the zone may play, and the library's copies of pre-made music", () => {
  // The user's own sections are sorted by name: "Dawn" (s2) before "émile" (s1), and "Bar"
  // (theirs) before "My classics" (copy).
  expect(list('')).toEqual({
    recent: ['s1', 'copy'],
    stations: ['s2', 's1'],
    playlists: ['theirs', 'copy'],
    premadeStations: [],
    premadePlaylists: ['copy', 'pre2 (new)'],
  });
  // "Bar" has no description, so the number of its tracks takes that place.
  expect(buildSidebarSections(source, '').playlists[0]?.description).toBe('2 tracks');
});

it('finds each item once, also by its description', () => {
  // Blanks around the query and capitals make no difference. "Classics pre1" matches too, but its
  // copy is already listed under the playlists.
  expect(list(' CLASSICS ')).toMatchObject({
    recent: [],
    playlists: ['copy'],
    premadePlaylists: ['pre2 (new)'],
  });
  // The name "émile" doesn't contain the query, so "s1" is found by its description.
  expect(list('old songs')).toMatchObject({ stations: ['s1'], playlists: [], premadePlaylists: [] });
});
