import { useIsOffline } from '../../core/service/network';
import { ItemMenuButton } from '../../kit/menus/itemMenus';
import type { MenuSubject } from '../../kit/menus/registeredMenus';

/** Opens the menu of the page's item. Hidden while offline, when no entry would work. */
export function PageMoreButton({ item }: { item: MenuSubject }) {
  const isOffline = useIsOffline();
  if (isOffline) return null;
  return <ItemMenuButton item={item} className="icon-button media-page-more" size={26} />;
}
