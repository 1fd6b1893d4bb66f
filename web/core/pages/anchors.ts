/** Ids of elements that code in other folders looks up, for example to measure them or to place a tour beside them. */
export const ANCHORS = {
  audio: 'audio',
  mainScrollContainer: 'main-scroll-container',
  appLayoutGroup: 'app-layout-group',
  center: 'center',

  playingBar: 'playing-bar',
  profileButton: 'profile-button',
  mainNavigation: 'main-navigation',
  home: 'home',
  browseButton: 'browse-button',
  createButton: 'create-button',
  myLocationsButton: 'my-locations-button',
  brandLibraryButton: 'brand-library-button',
  playbackHistoryButton: 'playback-history-button',
  accountButton: 'account-button',
  supportButton: 'support-button',
  downloadButton: 'download-button',
  logoutButton: 'logout-button',

  playbackControls: 'playing-bar-playback-controls',
  linkBanTrackButton: 'link-ban-track-button',
  playbackQueueButton: 'playback-queue-button',
  zonesButton: 'zones-button',
  queueSection: 'queue-section',
  remoteDeviceTag: 'remote-device-tag',

  yourLibrarySection: 'your-library-section',
  searchInput: 'search-input-navbar',

  zonesSection: 'zones-section',
  zonesListContainer: 'zones-list-container',
  tourAddLocationButton: 'tour-add-location-button',
  tourAddZoneLocation: 'tour-add-zone-location',
  tourLocationsFilters: 'tour-locations-filters',
  tourZoneNowPlaying: 'tour-zone-now-playing',
  tourZoneDevice: 'tour-zone-device',
  tourZoneMediaSelector: 'tour-zone-media-selector',
  tourZoneNameLink: 'tour-zone-name-link',
  tourGlobalActions: 'tour-global-actions',
  tourCurrentlyPlaying: 'tour-currently-playing',
  tourAllowedSection: 'tour-allowed-section',
} as const;

/** Like `ANCHORS`, but classes, for elements that may exist more than once. */
export const ANCHOR_CLASSES = {
  playingBarDesktop: 'playing-bar-desktop',
  playingBarCenter: 'playing-bar-center',
  playControls: 'play-controls',
  playlistHeader: 'playlist-header',
  playlistGrid: 'playlist-grid',
  navHeader: 'nav-header',
  stuckHeader: 'stuck-header',
  queueSong: 'queue-song',
} as const;

/** Matches the container of a dialog that is fading out, or closed but still in the DOM. */
export const CLOSED = '[class*="-leave"], [style*="display: none"]';

/** Attribute with a row's index in the whole list: virtual lists only render some rows. */
export const TRACK_ROW_INDEX = 'data-track-row-index';
