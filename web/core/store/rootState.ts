/*
 * Describes the state that both stores share: one key for each slice, with the type of that
 * slice's data. It has only type imports, so nothing is loaded at runtime and no import cycle can
 * arise from it. `createSliceReducers` must supply a reducer under the same key, because the root
 * reducer, the preloaded state and the completion of slices are all typed by these keys. A new
 * slice therefore needs an entry here and one there.
 */
import type { PlayerState } from '../../playback/state/playerTypes';
import type { AlertsState } from '../alerts/alertTypes';
import type { AuthState, LanguageState } from '../auth/authTypes';
import type { BrowseState } from '../browse/browseTypes';
import type { EnumsState } from '../enums/enumTypes';
import type { GenreState } from '../genre/genreTypes';
import type { OnboardingGuideState } from '../guide/guideTypes';
import type { PlaybackHistoryState } from '../history/historyTypes';
import type { HomeState } from '../home/homeTypes';
import type { TrackMarksState, YourLibraryState } from '../library/libraryTypes';
import type { LocationsState } from '../locations/locationTypes';
import type {
  EditPlaylistModalState,
  EditScheduleModalState,
  EditStationModalState,
  EditZoneModalState,
  MissingZonesModalState,
  SelectZonesModalState,
  TrackReportModalState,
} from '../modals/modalTypes';
import type { PlaylistState } from '../playlists/playlistTypes';
import type { PremadeStationsState } from '../premades/premadeTypes';
import type { ScheduleState } from '../schedules/scheduleTypes';
import type { SearchHistoryState, SearchState } from '../search/searchTypes';
import type { SeasonsState } from '../seasons/seasonTypes';
import type { StationState } from '../stations/stationTypes';
import type { UiState } from '../ui/uiTypes';
import type { PermissionsState, UsersState } from '../users/userTypes';
import type { ZonesState } from '../zones/zoneTypes';

/** Not derived from the reducers: they handle operations that use this type, so the definition would be circular. */
export type RootState = {
  ui: UiState;
  /**
   * The root reducer compares `user` in this slice with the user of an incoming action to decide
   * whether the whole state is reset.
   */
  auth: AuthState;
  home: HomeState;
  users: UsersState;
  enums: EnumsState;
  genre: GenreState;
  zones: ZonesState;
  alerts: AlertsState;
  browse: BrowseState;
  search: SearchState;
  /**
   * The reducer of this slice is passed to `createStores`, while the others are imported there.
   */
  player: PlayerState;
  station: StationState;
  schedule: ScheduleState;
  playlist: PlaylistState;
  language: LanguageState;
  locations: LocationsState;
  /**
   * Has the same type as `bannedSongs`, so the compiler can't notice if the two are swapped.
   */
  likedSongs: TrackMarksState;
  permissions: PermissionsState;
  bannedSongs: TrackMarksState;
  yourLibrary: YourLibraryState;
  searchHistory: SearchHistoryState;
  editZoneModal: EditZoneModalState;
  premadeStations: PremadeStationsState;
  seasons: SeasonsState;
  onboardingGuide: OnboardingGuideState;
  playbackHistory: PlaybackHistoryState;
  trackReportModal: TrackReportModalState;
  editPlaylistModal: EditPlaylistModalState;
  editStationModal: EditStationModalState;
  editScheduleModal: EditScheduleModalState;
  missingZonesModal: MissingZonesModalState;
  selectZonesModal: SelectZonesModalState;
};
