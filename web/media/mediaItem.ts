import type { MenuSubject } from '../kit/menus/registeredMenus';

/** Whatever cards, rows and lists of media show. */
export type MediaItem = MenuSubject;

export const getItemTitle = (item: MediaItem) => (item.type === 'TRACK' ? item.title : item.name);

/** What lists show in place of the usual second line. */
export const getItemDescription = (item: MediaItem) =>
  item.type === 'STATION' || item.type === 'PLAYLIST' ? item.description : '';

/** Records name their creator, or only give the address that they have: that is nobody's business. */
export const getCreatorName = ({ createdBy }: { createdBy?: string }) =>
  createdBy && !createdBy.includes('@') ? createdBy : '';

export type GenreSource = { id: string; genres?: unknown; metrics?: { genres?: unknown } };

/** Records name their genres as texts or as objects, at two places. */
export function getGenreNames(item: GenreSource): string[] {
  const genres = item.genres ?? item.metrics?.genres;
  return Array.isArray(genres) ? genres.map(readGenreName).filter(Boolean) : [];
}

function readGenreName(genre: unknown): string {
  if (typeof genre !== 'object' || genre === null) return typeof genre === 'string' ? genre : '';
  const { name, title }: { name?: unknown; title?: unknown } = genre;
  return String(name || title || '');
}
