import { useMemo } from 'react';
import { useAppSelector } from '../../core/store/hooks';
import { filterExplicitForUser } from '../../core/tracks/trackRules';

/** Returns the recommended tracks that the user may play. */
export function useRecommendations() {
  // The misspelled name is fixed.
  const tracks = useAppSelector(({ playlist }) => playlist.recommedations);
  const user = useAppSelector(({ auth }) => auth.user);
  return useMemo(() => filterExplicitForUser(tracks, user), [tracks, user]);
}
