import type { MenuSubject } from '../kit/menus/registeredMenus';

/** An item that cards, rows and lists can show. */
export type MediaItem = MenuSubject;

export const getItemTitle = (item: MediaItem) => (item.type === 'TRACK' ? item.title : item.name);

/** For lists that show descriptions instead of the default subtitle. */
export const getItemDescription = (item: MediaItem) =>
  item.type === 'STATION' || item.type === 'PLAYLIST' ? item.description : '';

/** Returns the creator's name, but not an e-mail address, which the service may send instead. */
export const getCreatorName = ({ createdBy }: { createdBy?: string }) =>
  createdBy && !createdBy.includes('@') ? createdBy : '';

export type GenreSource = { id: string; genres?: unknown; metrics?: { genres?: unknown } };

/** The service sends genres as texts or objects, in `genres` or in `metrics.genres`. */
export function getGenreNames(item: GenreSource): string[] {
  const genres = item.genres ?? item.metrics?.genres;
  return Array.isArray(genres) ? genres.map(readGenreName).filter(Boolean) : [];
}

function readGenreName(genre: unknown): string {
  if (typeof genre !== 'object' || genre === null) return typeof genre === 'string' ? genre : '';
  const { name, title }: { name?: unknown; title?: unknown } = genre;
  return String(name || title || '');
}
