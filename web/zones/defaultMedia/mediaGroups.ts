/*
 * Turns lists of media into menu items, with one group for each type that has at least one item.
 * The type is part of an item's key, so a station and a playlist with equal ids do not clash.
 */
import { OWN_KINDS } from '../../core/mediaKinds';
import type { AuthorizedMediaType } from '../../core/zones/zoneTypes';
import type { MenuItems } from '../../kit/menus/searchableMenu';
import type { MediaLists } from './libraryMedia';
import type { PickedMedia } from './useAssignMedia';

/** Text keys of the namespace "home". */
const HEADINGS: Record<AuthorizedMediaType, string> = {
  station: 'STATIONS',
  playlist: 'PLAYLISTS',
  schedule: 'SCHEDULES',
};

/** Menu items for media, grouped by type. */
export const buildMediaGroups = (
  media: MediaLists,
  translate: (key: string, options: { ns: string }) => string,
  onPick: (picked: PickedMedia) => void,
): MenuItems =>
  OWN_KINDS.filter(type => media[type].length > 0).map(type => ({
    key: type,
    type: 'group',
    label: translate(HEADINGS[type], { ns: 'home' }),
    children: media[type].map(({ id, name }) => ({
      key: `${type}-${id}`,
      label: name,
      // The name goes along so that the receiver can mention it in messages.
      onClick: () => onPick({ type, id, name }),
    })),
  }));
