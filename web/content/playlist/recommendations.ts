import { useMemo } from 'react';
import { useAppSelector } from '../../core/store/hooks';
import { filterExplicitForUser } from '../../core/tracks/trackRules';

/** Returns the recommended tracks that the user may play. */
export function useRecommendations() {
  // Misspelled, but the slice has to keep this name.
  const tracks = useAppSelector(({ playlist }) => playlist.recommedations);
  const user = useAppSelector(({ auth }) => auth.user);
  return useMemo(() => filterExplicitForUser(tracks, user), [tracks, user]);
}
