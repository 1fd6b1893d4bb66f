import { findBusinessType } from '../../core/enums/enumRules';
import type { RootState } from '../../core/rootState';
import { listStatus } from '../../core/runningLoads';
import { selectLibraryStatus } from '../../library/rows/libraryStatus';

export const selectZoneId = ({ zones }: RootState) => (zones.currentZone ?? zones.zones[0])?.id;

/** The service's record for the user's kind of business. */
export const selectOwnBusinessType = ({ auth, enums }: RootState) =>
  findBusinessType(enums.businessTypes, auth.user?.business_type);

const LIBRARY = ['myStations', 'myPlaylists', 'mySharedPlaylists', 'mySchedules'] as const;

/** Cards of what was played are made from the library's records. */
export function selectRecentlyPlayedStatus(state: RootState) {
  const library = LIBRARY.map(list => selectLibraryStatus(state, list));
  const isLibraryEmpty = !library.includes('filled');
  if (isLibraryEmpty && library.includes('waiting')) return 'waiting';
  return selectZoneId(state) ? listStatus(state.home, 'recentlyPlayed') : 'empty';
}

export function selectStationsForYouStatus(state: RootState) {
  const { auth, enums } = state;
  if (!auth.canHandlePreMadeStations || !auth.user?.business_type) return 'empty';
  if (selectOwnBusinessType(state)) return listStatus(state.home, 'stationsForYou');
  return enums.loadingBusinessTypes ? 'waiting' : 'empty';
}

export const selectLatestPlaylistsStatus = (state: RootState) =>
  state.auth.canHandlePreMadePlaylists ? listStatus(state.browse, 'curatedPlaylists') : 'empty';
