import { useNavigate } from 'react-router';
import { selectUser } from '../core/auth/authSelectors';
import { selectHasPermission } from '../core/auth/permissions';
import { isGenreAllowed } from '../core/enums/genreRights';
import { pathTo, ROUTES } from '../core/pages/routes';
import { useIsDesktopOffline } from '../core/service/network';
import { useAppSelector } from '../core/store/hooks';

/**
 * Returns click handlers that open the page of a genre. They are undefined for genres that this user may not open, and
 * for all genres while the desktop application is offline.
 */
export function useOpenGenre(): (genreId: string) => (() => void) | undefined {
  const navigate = useNavigate();
  const user = useAppSelector(selectUser);
  const canSearch = selectHasPermission({ auth: { user } }, 'track:search');
  const hasPages = !useIsDesktopOffline() && canSearch;
  return genreId =>
    hasPages && isGenreAllowed(user, genreId)
      ? () => void navigate(pathTo(ROUTES.GENRE, genreId))
      : undefined;
}
