import { pathTo, ROUTES } from '../../core/pages/routes';
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import type { PremadeStation, Station } from '../../core/stations/stationTypes';
import { getGenreNames } from '../../media/mediaItem';

/** The library item for which similar ones are shown. */
export type MoreLikeSeed = {
  title: string;
  image: string;
  genres: string[];
  /** The pre-made item that the library item is a copy of. */
  excludePremadeId?: string;
  /** Path of the item's page. */
  href: string;
} & ({ kind: 'playlist' } | { kind: 'station'; businessType?: string; subBusinessType?: string });

export function toMoreLikeSeed(item: Station | Playlist): MoreLikeSeed {
  const seed = {
    title: item.name,
    image: item.coverImage,
    genres: getGenreNames(item),
    excludePremadeId: item.preMadeOriginId,
  };
  if (item.type === 'PLAYLIST') return { kind: 'playlist', href: pathTo(ROUTES.PLAYLIST, item.id), ...seed };
  const { businessType, subBusinessType } = item;
  return { kind: 'station', href: pathTo(ROUTES.STATION, item.id), businessType, subBusinessType, ...seed };
}

export const genreOverlapScore = (seedGenres: readonly string[], genres: readonly string[]) =>
  seedGenres.filter(genre => genres.includes(genre)).length;

/** Returns the items that share genres with the seed, best matches first. If there are none, returns any items. */
export function rankByGenreOverlap(
  seed: MoreLikeSeed,
  stations: readonly PremadeStation[],
  playlists: readonly PremadePlaylist[],
  limit = 12,
): (PremadeStation | PremadePlaylist)[] {
  const candidates = seed.kind === 'station' ? stations : playlists;
  const ranked = candidates
    .filter(({ id }) => id !== seed.excludePremadeId)
    .map(item => ({ item, score: genreOverlapScore(seed.genres, getGenreNames(item)) }))
    .toSorted((a, b) => b.score - a.score);
  const alike = ranked.filter(({ score }) => score > 0);
  return (alike.length > 0 ? alike : ranked).slice(0, limit).map(({ item }) => item);
}
