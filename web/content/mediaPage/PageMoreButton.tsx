import { useIsOffline } from '../../core/service/network';
import { ItemMenuButton } from '../../kit/menus/itemMenus';
import type { MenuSubject } from '../../kit/menus/registeredMenus';

/** The menu of the item whose page is open; without a network there is nothing to do. */
export function PageMoreButton({ item }: { item: MenuSubject }) {
  const isOffline = useIsOffline();
  if (isOffline) return null;
  return <ItemMenuButton item={item} className="icon-button media-page-more" size={26} />;
}
