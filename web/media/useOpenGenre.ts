import { useNavigate } from 'react-router';
import { selectUser } from '../core/auth/authSelectors';
import { selectHasPermission } from '../core/auth/permissions';
import { isGenreAllowed } from '../core/enums/genreRights';
import { pathTo, ROUTES } from '../core/pages/routes';
import { useIsCutOff } from '../core/service/network';
import { useAppSelector } from '../core/store/hooks';

/**
 * What a press on a genre's name does; nothing for genres that have no page for this user, and for all of them
 * while the desktop application has no network.
 */
export function useOpenGenre(): (genreId: string) => (() => void) | undefined {
  const navigate = useNavigate();
  const user = useAppSelector(selectUser);
  const canSearch = selectHasPermission({ auth: { user } }, 'track:search');
  const hasPages = !useIsCutOff() && canSearch;
  return genreId =>
    hasPages && isGenreAllowed(user, genreId)
      ? () => void navigate(pathTo(ROUTES.GENRE, genreId))
      : undefined;
}
