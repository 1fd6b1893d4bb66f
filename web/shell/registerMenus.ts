import { registerItemMenus } from '../kit/base/menus/itemMenus';

/** `null` until a menu is built. */
registerItemMenus({
  STATION: null,
  'PREMADE-STATION': null,
  PLAYLIST: null,
  PREMADE_PLAYLIST: null,
  SCHEDULE: null,
  TRACK: null,
  SharePlaylistModal: null,
});
