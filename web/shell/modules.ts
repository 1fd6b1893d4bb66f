import type { ComponentType, ReactNode } from 'react';
import { AppConfig } from '../core/config';
import { getCurrentPath, ROUTES } from '../core/routes';
import type { PageProps } from '../kit/base/pageParts/pageProps';
import { loadModule } from '../texts/loadModule';
import { isLocalHost } from './startUp/addresses';

/** Fetches a component when it's first needed. Once it has arrived it is drawn at once. */
export type Load<Props = object> = {
  (): Promise<ComponentType<Props>>;
  arrived?: ComponentType<Props>;
};

export const fetchPart = async <Props>(load: Load<Props>) => (load.arrived = await load());

/** `lazy(() => import('../browse/HomePage'), 'HomePage')` */
export const lazy =
  <Module, Name extends keyof Module>(load: () => Promise<Module>, name: Name) =>
  async () =>
    (await loadModule(load))[name];

const homePage = lazy(() => import('../browse/home/HomePage'), 'HomePage');
const appLayout = lazy(() => import('./AppLayout'), 'AppLayout');

/** Everything around the signed-in pages. The one that most visits begin with is fetched beside it. */
export const frame: Load = () => {
  if (getCurrentPath() === ROUTES.HOME) void homePage().catch(() => {});
  return appLayout();
};

const searchContainer: Load<PageProps> = lazy(
  () => import('../browse/searchResults/SearchContainer'),
  'SearchContainer',
);

/** At the first letter typed there the results take over, and must lose none of the next. */
const browsePage: Load<PageProps> = () => {
  fetchPart(searchContainer).catch(() => {});
  return lazy(() => import('../browse/browsePage/BrowsePage'), 'BrowsePage')();
};

export type PageName =
  | 'AccountPage'
  | 'AlertsPage'
  | 'BannedSongsPage'
  | 'BrowsePage'
  | 'BusinessTypePage'
  | 'ConsolePage'
  | 'CreatePage'
  | 'EditStationPage'
  | 'GenrePage'
  | 'GuidePage'
  | 'HomePage'
  | 'LibraryPage'
  | 'LikedSongsPage'
  | 'LocationFormPage'
  | 'LocationPage'
  | 'LocationPlaybackHistoryPage'
  | 'MoodPage'
  | 'PermissionsPage'
  | 'PlaylistView'
  | 'PremadePlaylistPage'
  | 'PremadeStationPage'
  | 'PricingPage'
  | 'RecentlySearchedPage'
  | 'SchedulePage'
  | 'SearchCategoriesPage'
  | 'SearchContainer'
  | 'SearchPage'
  | 'SearchPlaylistPage'
  | 'SearchSchedulesPage'
  | 'SearchSongsPage'
  | 'SearchStationsPage'
  | 'StationPage'
  | 'UserManagementPage'
  | 'ZonePage';

/** A page that is missing here isn't built: its route says so under the page's own title. */
export const pages: Partial<Record<PageName, Load<PageProps>>> = {
  AccountPage: lazy(() => import('../account/accountPage/Account'), 'Account'),
  AlertsPage: lazy(() => import('../monitoring/alerts/AlertsPage'), 'AlertsPage'),
  ConsolePage: lazy(() => import('../monitoring/console/ConsolePage'), 'ConsolePage'),
  BannedSongsPage: lazy(() => import('../library/collection/TrackCollectionPage'), 'BannedSongsPage'),
  BrowsePage: browsePage,
  BusinessTypePage: lazy(() => import('../browse/categoryPages/BusinessTypePage'), 'BusinessTypePage'),
  CreatePage: lazy(() => import('../content/create/CreatePage'), 'CreatePage'),
  EditStationPage: lazy(() => import('../content/station/edit/EditStationPage'), 'EditStationPage'),
  GenrePage: lazy(() => import('../browse/categoryPages/GenrePage'), 'GenrePage'),
  GuidePage: lazy(() => import('../monitoring/guide/GuidePage'), 'GuidePage'),
  HomePage: homePage,
  LibraryPage: lazy(() => import('../library/page/LibraryPage'), 'LibraryPage'),
  LikedSongsPage: lazy(() => import('../library/collection/TrackCollectionPage'), 'LikedSongsPage'),
  LocationFormPage: lazy(() => import('../zones/locationForm/LocationFormPage'), 'LocationFormPage'),
  LocationPlaybackHistoryPage: lazy(
    () => import('../monitoring/history/LocationPlaybackHistoryPage'),
    'LocationPlaybackHistoryPage',
  ),
  LocationPage: lazy(() => import('../zones/locationsPage/LocationPage'), 'LocationPage'),
  MoodPage: lazy(() => import('../browse/categoryPages/MoodPage'), 'MoodPage'),
  PermissionsPage: lazy(() => import('../account/permissions/PermissionsPage'), 'PermissionsPage'),
  PlaylistView: lazy(() => import('../content/playlist/PlaylistView'), 'PlaylistView'),
  PremadePlaylistPage: lazy(() => import('../content/playlist/PlaylistView'), 'PremadePlaylistPage'),
  PremadeStationPage: lazy(() => import('../content/station/page/StationPage'), 'PremadeStationPage'),
  PricingPage: lazy(() => import('../account/plans/PricingPage'), 'PricingPage'),
  RecentlySearchedPage: lazy(
    () => import('../browse/searchResults/RecentlySearchedPage'),
    'RecentlySearchedPage',
  ),
  SchedulePage: lazy(() => import('../content/schedule/page/SchedulePage'), 'SchedulePage'),
  SearchCategoriesPage: lazy(
    () => import('../browse/searchResults/SearchMediaPages'),
    'SearchCategoriesPage',
  ),
  SearchContainer: searchContainer,
  SearchPage: lazy(() => import('../browse/searchResults/SearchPage'), 'SearchPage'),
  SearchPlaylistPage: lazy(() => import('../browse/searchResults/SearchMediaPages'), 'SearchPlaylistPage'),
  SearchSchedulesPage: lazy(() => import('../browse/searchResults/SearchMediaPages'), 'SearchSchedulesPage'),
  SearchSongsPage: lazy(() => import('../browse/searchResults/SearchSongsPage'), 'SearchSongsPage'),
  SearchStationsPage: lazy(() => import('../browse/searchResults/SearchMediaPages'), 'SearchStationsPage'),
  StationPage: lazy(() => import('../content/station/page/StationPage'), 'StationPage'),
  UserManagementPage: lazy(() => import('../account/clients/UserManagementPage'), 'UserManagementPage'),
  ZonePage: lazy(() => import('../zones/zonePage/ZonePage'), 'ZonePage'),
};

export type ModalName =
  | 'LanguageModal'
  | 'ZoneSelectionTour'
  | 'RemoteDeviceTour'
  | 'EditPlaylistModal'
  | 'EditStationModal'
  | 'EditScheduleModal'
  | 'EditZoneModal'
  | 'LoginModal'
  | 'PermissionsModal'
  | 'SubscriptionModal'
  | 'CheckoutModal'
  | 'DemoteModal'
  | 'TrackReportModal'
  | 'MissingZonesModal'
  | 'SelectZonesModal'
  | 'StatusChangeModal'
  | 'InviteSuccessModal'
  | 'PlaylistImportModal'
  | 'PlaylistImportResultModal'
  | 'BillingAddressModal'
  | 'InviteLocationModal'
  | 'LocationOptionsModal'
  | 'SubscriptionPreferenceModal'
  | 'StationRecommendationModal';

/** When each of them shows stands in `modalFlags.ts`. */
export const modals: Partial<Record<ModalName, Load>> = {
  BillingAddressModal: lazy(() => import('../account/billing/BillingAddressModal'), 'BillingAddressModal'),
  CheckoutModal: lazy(() => import('../account/billing/CheckoutModal'), 'CheckoutModal'),
  DemoteModal: lazy(() => import('../account/status/DemoteModal'), 'DemoteModal'),
  EditPlaylistModal: lazy(() => import('../content/editing/EditPlaylistModal'), 'EditPlaylistModal'),
  EditScheduleModal: lazy(() => import('../content/editing/EditScheduleModal'), 'EditScheduleModal'),
  EditStationModal: lazy(() => import('../content/editing/EditStationModal'), 'EditStationModal'),
  EditZoneModal: lazy(() => import('../zones/dialogs/EditZoneModal'), 'EditZoneModal'),
  InviteLocationModal: lazy(() => import('../zones/invitations/InviteLocationModal'), 'InviteLocationModal'),
  InviteSuccessModal: lazy(() => import('../zones/invitations/InviteSuccessModal'), 'InviteSuccessModal'),
  LanguageModal: lazy(() => import('./LanguageModal'), 'LanguageModal'),
  LocationOptionsModal: lazy(
    () => import('../zones/invitations/LocationOptionsModal'),
    'LocationOptionsModal',
  ),
  LoginModal: lazy(() => import('./LoginModal'), 'LoginModal'),
  MissingZonesModal: lazy(() => import('../zones/dialogs/MissingZonesModal'), 'MissingZonesModal'),
  PermissionsModal: lazy(() => import('../account/PermissionsModal'), 'PermissionsModal'),
  PlaylistImportModal: lazy(() => import('../content/import/PlaylistImportModal'), 'PlaylistImportModal'),
  PlaylistImportResultModal: lazy(
    () => import('../content/import/PlaylistImportResultModal'),
    'PlaylistImportResultModal',
  ),
  RemoteDeviceTour: lazy(() => import('../monitoring/tours/RemoteDeviceTour'), 'RemoteDeviceTour'),
  SelectZonesModal: lazy(() => import('../zones/dialogs/SelectZonesModal'), 'SelectZonesModal'),
  StationRecommendationModal: lazy(
    () => import('../content/station/StationRecommendationModal'),
    'StationRecommendationModal',
  ),
  StatusChangeModal: lazy(() => import('../account/status/StatusChangeModal'), 'StatusChangeModal'),
  SubscriptionModal: lazy(() => import('../account/billing/SubscriptionModal'), 'SubscriptionModal'),
  SubscriptionPreferenceModal: lazy(
    () => import('../account/billing/SubscriptionPreferenceModal'),
    'SubscriptionPreferenceModal',
  ),
  TrackReportModal: lazy(() => import('../library/TrackReportModal'), 'TrackReportModal'),
  ZoneSelectionTour: lazy(() => import('../monitoring/tours/ZoneSelectionTour'), 'ZoneSelectionTour'),
};

/** What the places give to the component that fills them. */
export type PlaceProps = {
  playingBar: { forAdmin?: boolean; mobileMenu?: ReactNode };
  mobilePlayer: object;
  /** Counts what is heard and follows zones that play elsewhere; without a look of its own. */
  playbackSync: object;
  queuePanel: object;
  zonesPanel: object;
  detailsPanel: object;
  searchBox: object;
  libraryPanel: object;
  avatar: { size?: 'default' | 'small'; disableImageUpload?: boolean };
  guideCard: object;
  paymentBanner: object;
  planView: { showHero?: boolean; layout?: 'standalone' | 'embedded' };

  // Without a place on screen.
  castProvider: object;
  mediaSession: object;
  shortcuts: object;
  desktopBridge: object;
  tours: object;
  prompts: object;
  miniPlayer: object;
};

export type PlaceName = keyof PlaceProps;

/** Speakers on the network can't fetch music from this very machine. */
const canCast = AppConfig.CAST_RECEIVER_ID !== '' && !isLocalHost(globalThis.location?.hostname);

/** An empty place takes no room. */
export const places: { [Name in PlaceName]?: Load<PlaceProps[Name]> } = {
  playingBar: lazy(() => import('../playback/bar/PlayingBar'), 'PlayingBar'),
  queuePanel: lazy(() => import('../playback/queue/QueuePanel'), 'QueuePanel'),
  zonesPanel: lazy(() => import('../zones/panel/ZonesPanel'), 'ZonesPanel'),
  detailsPanel: lazy(() => import('../playback/details/NowPlayingDetails'), 'NowPlayingDetails'),
  searchBox: lazy(() => import('../browse/searchBox/Search'), 'Search'),
  libraryPanel: lazy(() => import('../library/panel/LibraryPanel'), 'LibraryPanel'),
  avatar: lazy(() => import('../account/profile/ProfileAvatar'), 'ProfileAvatar'),
  guideCard: lazy(() => import('../monitoring/guide/GuideCard'), 'GuideCard'),
  paymentBanner: lazy(() => import('../account/billing/PaymentDueBanner'), 'PaymentDueBanner'),
  planView: lazy(() => import('../account/plans/PricingPlans'), 'PricingPlans'),
  playbackSync: lazy(() => import('./PlaybackSync'), 'PlaybackSync'),
  desktopBridge: lazy(() => import('./desktop/DesktopBridge'), 'DesktopBridge'),
  mediaSession: lazy(() => import('./SystemControls'), 'MediaSession'),
  shortcuts: lazy(() => import('./SystemControls'), 'Shortcuts'),
  tours: lazy(() => import('../monitoring/tours/ProductTour'), 'ProductTour'),
  castProvider: canCast ? lazy(() => import('../playback/cast/CastProvider'), 'CastProvider') : undefined,
  miniPlayer: lazy(() => import('../playback/miniPlayer/MiniPlayerPage'), 'MiniPlayerPage'),
};
