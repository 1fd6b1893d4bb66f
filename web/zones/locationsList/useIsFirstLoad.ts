import { useState } from 'react';
import { useAppSelector } from '../../core/hooks';
import { selectLocationsInitialLoading } from '../../core/locations/locationsSelectors';

/** Nothing can be said yet. An account without locations says so also while it is asked again. */
export function useIsFirstLoad(): boolean {
  const isLoading = useAppSelector(selectLocationsInitialLoading);
  const [isOver, setIsOver] = useState(false);
  if (!isLoading && !isOver) setIsOver(true);
  return isLoading && !isOver;
}
