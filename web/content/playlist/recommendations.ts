import { useMemo } from 'react';
import { useAppSelector } from '../../core/store/hooks';
import { filterExplicitForUser } from '../../core/tracks/trackRules';

/** Those that the user may hear. */
export function useRecommendations() {
  // The slice spells it so.
  const tracks = useAppSelector(({ playlist }) => playlist.recommedations);
  const user = useAppSelector(({ auth }) => auth.user);
  return useMemo(() => filterExplicitForUser(tracks, user), [tracks, user]);
}
