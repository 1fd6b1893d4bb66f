import { createElement, useEffect, useLayoutEffect, useState, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ActionMenuDropdown, type ShowMenu } from './ActionMenuDropdown';
import { EventFence } from './EventFence';
import { MoreIcon } from '../icons/actionIcons';
import { Tooltip } from '../hints/Tooltip';
import { returnFocus } from '../screen/keepFocus';
import {
  registeredMenus,
  type ItemMenu,
  type ItemMenuProps,
  type Loader,
  type MenuSubject,
  type SharePlaylistModalProps,
} from './registeredMenus';

/** Returns undefined until the module is loaded. After an error, the next component that needs it tries again. */
function useLoaded<T>(load: Loader<T> | undefined): T | undefined {
  const [arrived, setArrived] = useState<{ piece: T }>();
  useEffect(() => {
    let isWanted = true;
    load?.().then(
      piece => isWanted && setArrived({ piece }),
      () => {},
    );
    return () => {
      isWanted = false;
    };
  }, [load]);
  return arrived?.piece;
}

export function SharePlaylistModal(props: SharePlaylistModalProps) {
  const Modal = useLoaded(registeredMenus.loaders.SharePlaylistModal);
  useLayoutEffect(returnFocus, []);
  return Modal ? <EventFence>{createElement(Modal, props)}</EventFence> : null;
}

function LoadedMenu(props: ItemMenuProps<MenuSubject>) {
  const Menu = useLoaded<ItemMenu<MenuSubject>>(registeredMenus.loaders[props.item.type]);
  return Menu ? createElement(Menu, props) : null;
}

const drawMenu = (item: MenuSubject, zoneId?: string) => (show: ShowMenu, isOpen: boolean) => (
  <LoadedMenu item={item} zoneId={zoneId} isOpen={isOpen}>
    {show}
  </LoadedMenu>
);

type ItemContextMenuProps = {
  item: MenuSubject;
  zoneId?: string;
  hideContextMenu?: boolean;
  /** One element. */
  children: ReactNode;
};

/** Opens the item's actions menu on a right click. */
export function ItemContextMenu({ item, zoneId, hideContextMenu, children }: ItemContextMenuProps) {
  if (hideContextMenu || !registeredMenus.loaders[item.type]) return children;
  return (
    <ActionMenuDropdown items={drawMenu(item, zoneId)} canOpen={() => registeredMenus.canOpen(item)}>
      {children}
    </ActionMenuDropdown>
  );
}

type ItemMenuButtonProps = {
  item: MenuSubject;
  zoneId?: string;
  className?: string;
  /** Size of the icon, in pixels. */
  size?: number;
};

/** The button with three dots that opens the item's actions menu. */
export function ItemMenuButton({ item, zoneId, className = 'circle-menu', size = 18 }: ItemMenuButtonProps) {
  const { t } = useTranslation('order');
  const [isOpen, setIsOpen] = useState(false);
  if (!registeredMenus.loaders[item.type]) return null;
  const label = `${t('More options for')} ${item.type === 'TRACK' ? item.title : item.name}`;
  return (
    <ActionMenuDropdown
      trigger={['click']}
      items={drawMenu(item, zoneId)}
      canOpen={() => registeredMenus.canOpen(item)}
      onOpenChange={setIsOpen}
    >
      <Tooltip title={label}>
        <button
          type="button"
          className={className}
          aria-label={label}
          aria-haspopup="menu"
          aria-expanded={isOpen}
        >
          <MoreIcon size={size} />
        </button>
      </Tooltip>
    </ActionMenuDropdown>
  );
}
