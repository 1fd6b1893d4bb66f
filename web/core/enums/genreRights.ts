import type { User } from '../auth/authTypes';
import { selectHasPermission } from '../auth/permissions';

/** These tags of tracks aren't offered as genres. */
const EXCLUDED_GENRE_IDS = ['country', 'explicit', 'oldies', 'royalty-free'];

/** Location admins need the permission for this genre, or the one for all genres. */
export const isGenreAllowed = (user: User | null, genreId: string) =>
  !EXCLUDED_GENRE_IDS.includes(genreId) &&
  selectHasPermission({ auth: { user } }, 'genre:*', `genre:${genreId}`);
