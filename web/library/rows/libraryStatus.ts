import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import type { YourLibraryState } from '../../core/library/libraryTypes';
import { listStatus, type ListStatus } from '../../core/store/followLoad';
import { useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';

type List = Exclude<keyof YourLibraryState['loads'], 'syncablePlaylists'>;

/** Everybody but brand admins sees what the current zone may play, and so has to wait for that, too. */
export function selectLibraryStatus(state: RootState, list: List): ListStatus {
  const { currentZone, loading } = state.zones;
  if (!selectIsBrandAdmin(state) && !currentZone && loading) return 'waiting';
  return listStatus(state.yourLibrary, list);
}

/** `visible` is what of the list is shown to the user. */
export function useLibraryStatus(list: List, visible: readonly unknown[]): ListStatus {
  const status = useAppSelector(state => selectLibraryStatus(state, list));
  return visible.length > 0 ? 'filled' : status;
}

const isZoneMissing = (state: RootState) =>
  !selectIsBrandAdmin(state) && state.zones.zones.length === 0 && state.zones.hasFailed;

/** A list that never came looks like an empty one, and so does one without the zone that may play it. */
export const selectHasFailedLists = (state: RootState) =>
  isZoneMissing(state) ||
  (['myStations', 'myPlaylists', 'mySchedules'] as const).some(
    list => selectLibraryStatus(state, list) === 'failed',
  );
