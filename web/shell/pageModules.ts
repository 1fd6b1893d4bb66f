import type { PageProps } from '../kit/pageParts/pageProps';
import { loadedComponent } from './loadedPage';
import { fetchPart, lazy, type Load } from './modules';

// Import this file only from the layout of the signed-in pages. Code that the pages share with the layout is then in
// the layout's chunk, instead of a hundred small ones.

const searchContainer: Load<PageProps> = lazy(
  () => import('../browse/searchResults/SearchContainer'),
  'SearchContainer',
);

/**
 * Also preloads the search results, which replace this page after the first typed letter. If they were still loading
 * then, the second letter could be lost.
 */
const browsePage: Load<PageProps> = () => {
  fetchPart(searchContainer).catch(() => {});
  return lazy(() => import('../browse/browsePage/BrowsePage'), 'BrowsePage')();
};

export const pages = {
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
  HomePage: lazy(() => import('../browse/home/HomePage'), 'HomePage'),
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
} satisfies Record<string, Load<PageProps>>;

export type PageName = keyof typeof pages;

/** Creates a component: call it only once for each page, and not while rendering. */
export const loadedPage = (name: PageName) => loadedComponent<PageProps>(pages[name]);

/** `modalFlags.ts` says when each dialog is open. */
export const modals = {
  BillingAddressModal: lazy(() => import('../account/billing/BillingAddressModal'), 'BillingAddressModal'),
  CheckoutModal: lazy(() => import('../account/billing/CheckoutModal'), 'CheckoutModal'),
  DemoteModal: lazy(() => import('../account/status/DemoteModal'), 'DemoteModal'),
  EditPlaylistModal: lazy(() => import('../content/editing/EditPlaylistModal'), 'EditPlaylistModal'),
  EditScheduleModal: lazy(() => import('../content/editing/EditScheduleModal'), 'EditScheduleModal'),
  EditStationModal: lazy(() => import('../content/editing/EditStationModal'), 'EditStationModal'),
  EditZoneModal: lazy(() => import('../zones/dialogs/EditZoneModal'), 'EditZoneModal'),
  InviteLocationModal: lazy(() => import('../zones/invitations/InviteLocationModal'), 'InviteLocationModal'),
  InviteSuccessModal: lazy(() => import('../zones/invitations/InviteSuccessModal'), 'InviteSuccessModal'),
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
} satisfies Record<string, Load>;

export type ModalName = keyof typeof modals;
