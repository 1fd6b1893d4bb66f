import { registerItemMenus } from '../kit/base/menus/itemMenus';
import { lazy } from './modules';

/** `null` until a menu is built. */
registerItemMenus({
  STATION: null,
  'PREMADE-STATION': null,
  PLAYLIST: null,
  PREMADE_PLAYLIST: null,
  SCHEDULE: null,
  TRACK: lazy(() => import('../library/tracks/menus/TrackActionsMenu'), 'TrackItemMenu'),
  SharePlaylistModal: null,
});
