import type { Zone } from '../../core/zones/zoneTypes';
import { buildSearchableMenuItems, type MenuItem } from './searchableMenu';

/** The search texts of the three zone submenus in an actions menu: allow, forbid, make default. */
export const EMPTY_ZONE_MENU_SEARCH = { enable: '', disable: '', default: '' };

export type ZoneMenuKey = keyof typeof EMPTY_ZONE_MENU_SEARCH;

type ZoneMenuOptions = {
  zones: readonly Zone[];
  searchKey: ZoneMenuKey;
  searchQuery: string;
  onSearchChange: (searchKey: ZoneMenuKey, text: string) => void;
  searchPlaceholder: string;
  noResultsLabel: string;
  /** The entry "All zones". */
  allItem?: MenuItem;
  mapZone: (zone: Zone) => MenuItem;
  dividerKey: string;
};

export const buildZoneMenuItems = ({
  zones,
  searchKey,
  onSearchChange,
  allItem,
  mapZone,
  ...texts
}: ZoneMenuOptions) =>
  buildSearchableMenuItems({
    ...texts,
    items: zones,
    searchKey,
    onSearchChange: text => onSearchChange(searchKey, text),
    leadingItem: allItem,
    mapItem: mapZone,
  });
