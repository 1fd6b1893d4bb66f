/*
 * Checks the ranking of similar items, including its fallback and the choice of kind, and the link
 * of a seed.
 */
import { expect, it } from 'vitest';
import { normalizePlaylist, normalizePremadePlaylist } from '../../core/playlists/playlistRecords';
import { normalizePremadeStation, normalizeStation } from '../../core/stations/stationRecords';
import { rankByGenreOverlap, toMoreLikeSeed } from './moreLike';

const metrics = (genres: string[]) => ({ duration: 0, genres, maxBPM: 0, minBPM: 0, moods: [] });
/**
 * The order matters, as equal scores keep it. For a seed with jazz and soul, 'both' scores 2,
 * 'soul' and 'jazz' score 1 each and stay in this order, and 'rock' scores 0 and is dropped.
 * 'origin' would score 2 as well, but the station seeds name it as their source.
 */
const stations = [
  normalizePremadeStation({ id: 'origin', genres: ['jazz', 'soul'] }),
  normalizePremadeStation({ id: 'rock', genres: ['rock'] }),
  normalizePremadeStation({ id: 'soul', genres: ['soul'] }),
  normalizePremadeStation({ id: 'both', genres: ['soul', 'jazz'] }),
  normalizePremadeStation({ id: 'jazz', genres: ['jazz'] }),
];
const playlists = [normalizePremadePlaylist({ id: 'list', metrics: metrics(['pop']) })];

const station = (genres: string[]) => normalizeStation({ id: 's 1', genres, preMadeOriginId: 'origin' });

it.each([
  {
    name: 'the items with most shared genres first',
    seed: station(['jazz', 'soul']),
    ids: ['both', 'soul', 'jazz'],
  },
  {
    name: 'all items if none shares a genre',
    seed: station(['folk']),
    ids: ['rock', 'soul', 'both', 'jazz'],
  },
  {
    name: 'items of the same kind',
    seed: normalizePlaylist({ id: 'p', metrics: metrics(['jazz']) }),
    ids: ['list'],
  },
])('finds $name', ({ seed, ids }) => {
  const items = rankByGenreOverlap(toMoreLikeSeed(seed), stations, playlists);
  expect(items.map(({ id }) => id)).toEqual(ids);
});

it('links to the page of the item', () => {
  // The space in the id 's 1' has to be encoded.
  expect(toMoreLikeSeed(station([])).href).toBe('/station/s%201');
});
