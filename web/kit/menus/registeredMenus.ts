import type { ComponentType, ReactNode } from 'react';
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import type { Schedule } from '../../core/schedules/scheduleTypes';
import type { PremadeStation, Station } from '../../core/stations/stationTypes';
import type { Track } from '../../core/tracks/trackTypes';
import type { ShowMenu } from './ActionMenuDropdown';

// Cards, rows and players open the actions menus of their items. They can't import them from `content` and `library`,
// so the page registers here how each menu is loaded.

export type ItemMenuProps<T> = {
  item: T;
  /** The zone on whose page the item is shown. */
  zoneId?: string;
  isOpen: boolean;
  children: ShowMenu;
};

/**
 * A component that renders `children(entries)` for one item, beside its own dialogs. It stays mounted when the menu
 * closes, so it reads the store only while `isOpen`. The type is written as a method, because TypeScript checks
 * parameters of methods less strictly: otherwise a menu for stations could not be used as an `ItemMenu<MenuSubject>`.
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

/** Until loaders are registered, items have no context menu and no button with three dots. */
export const registeredMenus: {
  loaders: Partial<ItemMenuLoaders>;
  canOpen: (item: MenuSubject) => boolean;
} = { loaders: {}, canOpen: () => true };

/** If `canOpen` returns false for an item, its menu stays closed. */
export function registerItemMenus(
  loaders: Partial<ItemMenuLoaders>,
  canOpen = registeredMenus.canOpen,
): void {
  Object.assign(registeredMenus, { loaders, canOpen });
}
