import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import type { YourLibraryState } from '../../core/library/libraryTypes';
import { listStatus, type ListStatus } from '../../core/store/followLoad';
import { useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';

type List = Exclude<keyof YourLibraryState['loads'], 'syncablePlaylists'>;

/** All users except brand admins only see what the current zone may play, so they also wait for the zone. */
export function selectLibraryStatus(state: RootState, list: List): ListStatus {
  const { currentZone, loading } = state.zones;
  if (!selectIsBrandAdmin(state) && !currentZone && loading) return 'waiting';
  return listStatus(state.yourLibrary, list);
}

/** `visible`: the part of the list that the user sees. */
export function useLibraryStatus(list: List, visible: readonly unknown[]): ListStatus {
  const status = useAppSelector(state => selectLibraryStatus(state, list));
  return visible.length > 0 ? 'filled' : status;
}

const isZoneMissing = (state: RootState) =>
  !selectIsBrandAdmin(state) && state.zones.zones.length === 0 && state.zones.hasFailed;

/** Whether lists, or the zones that decide what is visible, failed to load. The library then shows an error. */
export const selectHasFailedLists = (state: RootState) =>
  isZoneMissing(state) ||
  (['myStations', 'myPlaylists', 'mySchedules'] as const).some(
    list => selectLibraryStatus(state, list) === 'failed',
  );
