import { useLayoutEffect, useState, type CSSProperties, type MouseEvent, type ReactNode } from 'react';
import { createPortal } from 'react-dom';
import { Dropdown } from 'antd';
import { EventFence } from './EventFence';
import { CheckIcon } from '../icons/actionIcons';
import { ChevronRightIcon } from '../icons/signIcons';
import {
  clearMenuSearchFocus,
  recordMenuClick,
  resolveMenuOpenKeys,
  wasMenuSearchClicked,
} from './menuSearch';
import { keepKeyInMenu } from './menuKeys';
import { MenuShade } from './MenuShade';
import { popupContainer } from './popupContainer';
import { returnFocus } from '../screen/keepFocus';
import { isWindowUpTo } from '../screen/windowWidth';
import type { MenuItems } from './searchableMenu';
import { useEntryReasons } from './useEntryReasons';
import { useLongMenus } from './useLongMenus';
import './ActionMenuDropdown.css';

export type ShowMenu = (items: MenuItems) => ReactNode;

type ActionMenuDropdownProps = {
  /** The `id` of the opened menu. */
  menuId?: string;
  /**
   * The entries, or a function that renders a component which passes its entries to `show`. The component mounts when
   * the menu opens, so a closed menu runs none of its hooks. It stays mounted after closing, because an entry may have
   * opened one of its dialogs. Without dialogs, the function may return null once `isOpen` is false.
   */
  items: MenuItems | ((show: ShowMenu, isOpen: boolean) => ReactNode);
  trigger?: ('click' | 'contextMenu')[];
  placement?: 'bottomLeft' | 'bottomRight';
  onOpenChange?: (open: boolean) => void;
  /** For entries that are switched on and off: a click doesn't close the menu. */
  staysOpen?: boolean;
  /** Called before the menu opens. If it returns false, the menu stays closed. */
  canOpen?: () => boolean;
  /** One element. */
  children: ReactNode;
};

type Box = { left: number; top: number; width: number; height: number };

/** An opened menu and its position. Each opening gets a new `id`. */
type Opening = { id: number; box: Box; container: HTMLElement; isOpen: boolean };

/** Lists contain hundreds of these components, so Ant Design's menu is only rendered while it is open. */
export function ActionMenuDropdown({
  menuId,
  items,
  trigger = ['contextMenu'],
  placement = 'bottomLeft',
  onOpenChange,
  staysOpen = false,
  canOpen = () => true,
  children,
}: ActionMenuDropdownProps) {
  const [opening, setOpening] = useState<Opening | null>(null);

  const open = (event: MouseEvent, box: Box) => {
    if (!canOpen()) return;
    event.preventDefault();
    event.stopPropagation();
    const container = popupContainer(event.currentTarget);
    setOpening(before => ({ id: (before?.id ?? 0) + 1, box, container, isOpen: true }));
    onOpenChange?.(true);
  };
  const close = () => {
    clearMenuSearchFocus();
    setOpening(before => before && { ...before, isOpen: false });
    onOpenChange?.(false);
  };
  const toggle = (event: MouseEvent) => {
    const { left, top, width, height } = findBox(event.currentTarget).getBoundingClientRect();
    open(event, { left, top, width, height });
  };
  const openAtPointer = (event: MouseEvent) =>
    open(event, { left: event.clientX, top: event.clientY, width: 1, height: 1 });

  const show: ShowMenu = entries =>
    opening?.isOpen && entries.length > 0 ? (
      <OpenMenu {...opening} {...{ menuId, placement, staysOpen }} items={entries} onClose={close} />
    ) : null;

  return (
    <>
      <span
        role="presentation"
        className="action-menu-area"
        onClick={trigger.includes('click') ? toggle : undefined}
        onContextMenu={trigger.includes('contextMenu') ? openAtPointer : undefined}
      >
        {children}
      </span>
      {opening && (
        <EventFence key={opening.id}>
          {typeof items === 'function' ? items(show, opening.isOpen) : show(items)}
        </EventFence>
      )}
    </>
  );
}

/** Props that mark the selected entry, for example the current sort order. */
export const chosenEntry = { className: 'is-chosen', extra: <CheckIcon size={18} /> };

/** Returns the first element with a box of its own: wrappers such as that of `Tooltip` use `display: contents`. */
function findBox(element: Element): Element {
  const inner = element.firstElementChild;
  return inner && getComputedStyle(element).display === 'contents' ? findBox(inner) : element;
}

/** Phones have no room beside the menu, so the submenu is shifted over it. */
const submenuPlacements = {
  rightTop: {
    points: ['tl', 'tr'],
    overflow: { adjustX: true, adjustY: true, shiftX: true, shiftY: true },
  },
};

/** Pixels above or below the button that the menu leaves free. */
const EDGE = 8;

type OpenMenuProps = Pick<Opening, 'box' | 'container'> & {
  menuId: string | undefined;
  placement: 'bottomLeft' | 'bottomRight';
  items: MenuItems;
  staysOpen: boolean;
  onClose: () => void;
};

function OpenMenu({ menuId, box, container, placement, items, staysOpen, onClose }: OpenMenuProps) {
  const [openKeys, setOpenKeys] = useState<string[]>([]);
  const reasons = useEntryReasons();
  const drawnItems = useLongMenus(items).map(reasons.explain);
  useLayoutEffect(returnFocus, []);
  const getPopupContainer = () => container;
  const opensByPress = isWindowUpTo('phone') || matchMedia('(hover: none)').matches;
  const room: CSSProperties & Record<'--menu-room', string> = {
    '--menu-room': `${Math.max(box.top, innerHeight - box.top - box.height) - EDGE}px`,
  };
  return createPortal(
    <>
      <MenuShade container={container} onClose={onClose} />
      <Dropdown
        open
        autoFocus // oxlint-disable-line jsx-a11y/no-autofocus -- an open menu is used with the arrow keys
        trigger={['click']}
        placement={placement}
        classNames={{ root: 'action-menu' }}
        styles={{ root: room }}
        getPopupContainer={getPopupContainer}
        onOpenChange={(open, { source }) => {
          if (!open && !(source === 'menu' && (staysOpen || wasMenuSearchClicked()))) onClose();
        }}
        menu={{
          id: menuId,
          items: drawnItems,
          openKeys,
          getPopupContainer, // submenus don't inherit it from `Dropdown`
          builtinPlacements: submenuPlacements,
          expandIcon: <ChevronRightIcon size={14} />,
          // Touch screens have no hover, so a submenu that opened on hover would close again. In a narrow window it
          // would open under the pointer, and a click meant for its title would choose an entry.
          triggerSubMenuAction: opensByPress ? 'click' : 'hover',
          onClick: ({ key }) => recordMenuClick(key),
          onKeyDown: keepKeyInMenu,
          onOpenChange: keys => setOpenKeys(before => resolveMenuOpenKeys(before, keys)),
        }}
      >
        <span className="action-menu-anchor" style={box} />
      </Dropdown>
      {reasons.tip}
    </>,
    container,
  );
}
