/*
 * Registers a menu loader for each item type and starts the watch for long presses, both as side
 * effects of the import; nothing is exported. Each loader is wrapped so that a failure becomes
 * visible to the user, and a predicate decides which items have a menu at all.
 */
import { LIKED_TRACKS_ID, BANNED_TRACKS_ID } from '../core/library/libraryRules';
import { isOffline } from '../core/service/network';
import { showGeneralError } from '../core/toasts';
import { registerItemMenus, type ItemMenuLoaders } from '../kit/menus/registeredMenus';
import { watchLongPresses } from '../kit/menus/longPress';
import { lazy } from './modules';

/** Shows an error if a menu fails to load. Otherwise the click would seem to do nothing. */
const withErrorMessage =
  <T>(load: () => Promise<T>) =>
  () =>
    load().catch((error: unknown) => {
      showGeneralError();
      // Without this, the promise would resolve with `undefined` in place of the menu, and the
      // caller would take the failure for a success.
      throw error;
    });

const stationMenu = withErrorMessage(
  lazy(() => import('../content/menus/StationActionsMenu'), 'StationActionsMenu'),
);
const playlistMenu = withErrorMessage(
  lazy(() => import('../content/menus/PlaylistActionsMenu'), 'PlaylistActionsMenu'),
);

// The predicate reads the network state on each call, and is false for every item while offline.
registerItemMenus(
  {
    STATION: stationMenu,
    'PREMADE-STATION': stationMenu,
    PLAYLIST: playlistMenu,
    PREMADE_PLAYLIST: playlistMenu,
    SCHEDULE: withErrorMessage(
      lazy(() => import('../content/menus/ScheduleActionsMenu'), 'ScheduleActionsMenu'),
    ),
    TRACK: withErrorMessage(lazy(() => import('../library/tracks/menus/TrackActionsMenu'), 'TrackItemMenu')),
    SharePlaylistModal: withErrorMessage(
      lazy(() => import('../content/sharing/SharePlaylistModal'), 'SharePlaylistModal'),
    ),
  } satisfies ItemMenuLoaders,
  // Liked and banned tracks look like playlists, but have no menu.
  ({ id }) => !isOffline() && id !== LIKED_TRACKS_ID && id !== BANNED_TRACKS_ID,
);

watchLongPresses();
