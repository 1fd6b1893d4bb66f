/*
 * Turns what `usePlayTo` offers for an item into a list with one menu entry, or an empty list if
 * it offers nothing.
 */
import { guardedClick } from '../../core/auth/guardedClick';
import { useAppDispatch } from '../../core/store/hooks';
import type { MediaContext } from '../../core/zones/zoneTypes';
import type { MenuItems } from '../../kit/menus/searchableMenu';
import { PlayToIcon } from '../../playback/playTo/PlayToButton';
import { usePlayTo } from '../../playback/playTo/usePlayTo';

type Playable = { id: string; name: string; coverImage?: string };

export function usePlayToEntry({ id, name, coverImage }: Playable, type: MediaContext['type']): MenuItems {
  const dispatch = useAppDispatch();
  // An item with an empty name is presented by its id.
  const playTo = usePlayTo({ mediaToPlay: { id, type }, mediaName: name || id, coverImage });
  if (!playTo) return [];
  return [
    {
      key: 'play-to',
      icon: <PlayToIcon size={18} />,
      label: playTo.label,
      // No permission is named here: the second argument is null, while the zone entries pass
      // 'zone:edit'.
      onClick: () => dispatch(guardedClick('openLoginButton', null, playTo.play)),
    },
  ];
}
