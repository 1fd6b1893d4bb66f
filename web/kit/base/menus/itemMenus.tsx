import {
  createElement,
  useEffect,
  useLayoutEffect,
  useState,
  type ComponentType,
  type ReactNode,
} from 'react';
import { useTranslation } from 'react-i18next';
import type { Playlist, PremadePlaylist } from '../../../core/playlists/playlistTypes';
import type { Schedule } from '../../../core/schedules/scheduleTypes';
import type { PremadeStation, Station } from '../../../core/stations/stationTypes';
import type { Track } from '../../../core/tracks/trackTypes';
import { ActionMenuDropdown, type ShowMenu } from './ActionMenuDropdown';
import { EventFence } from './EventFence';
import { MoreIcon } from '../icons/actionIcons';
import { Tooltip } from '../hints/Tooltip';
import { returnFocus } from '../screen/returnFocus';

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
type ItemMenu<T> = { draw(props: ItemMenuProps<T>): ReactNode }['draw'];

export type SharePlaylistModalProps = { isOpen: boolean; playlist: Playlist; onClose: () => void };

type MenuRecords = {
  STATION: Station | PremadeStation;
  'PREMADE-STATION': Station | PremadeStation;
  PLAYLIST: Playlist;
  PREMADE_PLAYLIST: PremadePlaylist;
  SCHEDULE: Schedule;
  TRACK: Track;
};

type Loader<T> = () => Promise<T>;

export type ItemMenuLoaders = { [T in keyof MenuRecords]: Loader<ItemMenu<MenuRecords[T]>> } & {
  SharePlaylistModal: Loader<ComponentType<SharePlaylistModalProps>>;
};

export type MenuSubject = MenuRecords[keyof MenuRecords];

/** Windows that register none have neither menus nor more buttons. */
let loaders: Partial<ItemMenuLoaders> = {};
let canOpenNow = (_item: MenuSubject) => true;

/** `canOpen` is asked at every press. */
export function registerItemMenus(all: Partial<ItemMenuLoaders>, canOpen = canOpenNow): void {
  loaders = all;
  canOpenNow = canOpen;
}

/** Undefined until it has arrived. What did not load is asked for again the next time. */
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
  const Modal = useLoaded(loaders.SharePlaylistModal);
  useLayoutEffect(returnFocus, []);
  return Modal ? <EventFence>{createElement(Modal, props)}</EventFence> : null;
}

function LoadedMenu(props: ItemMenuProps<MenuSubject>) {
  const Menu = useLoaded<ItemMenu<MenuSubject>>(loaders[props.item.type]);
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

/** Opens the item's actions menu by a right click. */
export function ItemContextMenu({ item, zoneId, hideContextMenu, children }: ItemContextMenuProps) {
  if (hideContextMenu || !loaders[item.type]) return children;
  return (
    <ActionMenuDropdown items={drawMenu(item, zoneId)} canOpen={() => canOpenNow(item)}>
      {children}
    </ActionMenuDropdown>
  );
}

type ItemMenuButtonProps = {
  item: MenuSubject;
  zoneId?: string;
  className?: string;
  /** Of the glyph. */
  size?: number;
};

/** The button with three dots that opens the same menu. */
export function ItemMenuButton({ item, zoneId, className = 'circle-menu', size = 18 }: ItemMenuButtonProps) {
  const { t } = useTranslation('order');
  const [isOpen, setIsOpen] = useState(false);
  if (!loaders[item.type]) return null;
  const label = `${t('More options for')} ${item.type === 'TRACK' ? item.title : item.name}`;
  return (
    <ActionMenuDropdown
      trigger={['click']}
      items={drawMenu(item, zoneId)}
      canOpen={() => canOpenNow(item)}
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
