import type { User } from '../auth/authTypes';
import { selectHasPermission } from '../auth/permissions';

/** Tracks carry them, but nobody looks for music by them. */
const EXCLUDED_GENRE_IDS = ['country', 'explicit', 'oldies', 'royalty-free'];

/** Location admins use the genres that they were given. */
export const isGenreAllowed = (user: User | null, genreId: string) =>
  !EXCLUDED_GENRE_IDS.includes(genreId) &&
  selectHasPermission({ auth: { user } }, 'genre:*', `genre:${genreId}`);
