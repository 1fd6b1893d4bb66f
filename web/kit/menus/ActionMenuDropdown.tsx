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
  /** Of the opened menu. */
  menuId?: string;
  /**
   * The entries, or a function that draws a component which hands them to `show`. Its hooks run from the
   * first opening on; it stays until the next one, since an entry may have opened a dialog of it. Without
   * one it can go when `isOpen` ends.
   */
  items: MenuItems | ((show: ShowMenu, isOpen: boolean) => ReactNode);
  trigger?: ('click' | 'contextMenu')[];
  placement?: 'bottomLeft' | 'bottomRight';
  onOpenChange?: (open: boolean) => void;
  /** Entries are switched on and off, several at a time. */
  staysOpen?: boolean;
  /** Asked at every press; until it is allowed, there is no menu. */
  canOpen?: () => boolean;
  /** One element. */
  children: ReactNode;
};

type Box = { left: number; top: number; width: number; height: number };

/** An opened menu and where it hangs; every opening gets a new one. */
type Opening = { id: number; box: Box; container: HTMLElement; isOpen: boolean };

/** A list has hundreds of these: the real menu exists only while it is open, and beside the row. */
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

/** For the entry that says how things are now. */
export const chosenEntry = { className: 'is-chosen', extra: <CheckIcon size={18} /> };

/** Wrappers such as a tooltip's have no box of their own. */
function findBox(element: Element): Element {
  const inner = element.firstElementChild;
  return inner && getComputedStyle(element).display === 'contents' ? findBox(inner) : element;
}

/** On a phone there is no room beside the menu: the submenu then lies over it, within the window. */
const submenuPlacements = {
  rightTop: {
    points: ['tl', 'tr'],
    overflow: { adjustX: true, adjustY: true, shiftX: true, shiftY: true },
  },
};

/** Between a menu and what it hangs from, or the edge of the window. */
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
        autoFocus // oxlint-disable-line jsx-a11y/no-autofocus -- the arrow keys belong to an open menu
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
          getPopupContainer, // submenus do not take it from the menu
          builtinPlacements: submenuPlacements,
          expandIcon: <ChevronRightIcon size={14} />,
          // Below a finger nothing hovers: a submenu that opened by itself would close again. In a narrow window it
          // would open under the pointer, and the press that was meant for its name would choose an entry.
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
