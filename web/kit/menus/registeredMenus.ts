import type { ComponentType, ReactNode } from 'react';
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import type { Schedule } from '../../core/schedules/scheduleTypes';
import type { PremadeStation, Station } from '../../core/stations/stationTypes';
import type { Track } from '../../core/tracks/trackTypes';
import type { ShowMenu } from './ActionMenuDropdown';

// Cards, rows and players open the actions menus of what they show. The menus stand further right than
// all of them, so the page's start lists here how each is loaded.

export type ItemMenuProps<T> = {
  item: T;
  /** The zone that the card or row stands for. */
  zoneId?: string;
  isOpen: boolean;
  children: ShowMenu;
};

/**
 * A component that works out the entries for one item and gives back `children(entries)`, with its own
 * dialogs beside it. It stays when the menu closes, so it follows the store only while `isOpen`. Typed as a
 * method, so that the menu of stations fits into the list of all menus.
 */
export type ItemMenu<T> = { draw(props: ItemMenuProps<T>): ReactNode }['draw'];

export type SharePlaylistModalProps = { isOpen: boolean; playlist: Playlist; onClose: () => void };

type MenuRecords = {
  STATION: Station | PremadeStation;
  'PREMADE-STATION': Station | PremadeStation;
  PLAYLIST: Playlist;
  PREMADE_PLAYLIST: PremadePlaylist;
  SCHEDULE: Schedule;
  TRACK: Track;
};

export type Loader<T> = () => Promise<T>;

export type ItemMenuLoaders = { [T in keyof MenuRecords]: Loader<ItemMenu<MenuRecords[T]>> } & {
  SharePlaylistModal: Loader<ComponentType<SharePlaylistModalProps>>;
};

export type MenuSubject = MenuRecords[keyof MenuRecords];

/** Windows that register none have neither menus nor more buttons. */
export const registeredMenus: {
  loaders: Partial<ItemMenuLoaders>;
  canOpen: (item: MenuSubject) => boolean;
} = { loaders: {}, canOpen: () => true };

/** `canOpen` is asked at every press. */
export function registerItemMenus(
  loaders: Partial<ItemMenuLoaders>,
  canOpen = registeredMenus.canOpen,
): void {
  Object.assign(registeredMenus, { loaders, canOpen });
}
