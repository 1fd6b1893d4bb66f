import { useMemo, type MouseEvent } from 'react';
import { useNavigate } from 'react-router';
import { DEFAULT_COVER_IMAGE } from '../core/config';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { uiActions } from '../core/ui/uiActions';
import type { AuthorizedMediaType, MediaContextType } from '../core/zones/zoneTypes';
import { useZoneAvailability } from '../playback/playTo/zoneAvailability';
import { ItemContextMenu, ItemMenuButton } from '../kit/menus/itemMenus';
import { GridCard, type GridCardProps } from './GridCard';
import { getCreatorName, getItemTitle, type MediaItem } from './mediaItem';

/** Props that most cards have. */
export type ItemCardProps<T extends MediaItem> = {
  item: T;
  /** The zone whose page shows the card. */
  zoneId?: string;
  /** Called on a click, instead of opening the item's page. */
  onClick?: (event: MouseEvent) => void;
  getDescription?: (item: T) => string;
  hideZoneStatus?: boolean;
  hideTitle?: boolean;
};

type MediaCardProps = Omit<GridCardProps, 'uri' | 'title' | 'context' | 'contextButton'> & {
  item: MediaItem;
  mediaType: MediaContextType;
  zoneId?: string;
  hideContextMenu?: boolean;
};

/** A card that plays its item, with the item's menu. */
export const MediaCard = ({ item, mediaType, zoneId, hideContextMenu, ...card }: MediaCardProps) => (
  <ItemContextMenu item={item} zoneId={zoneId} hideContextMenu={hideContextMenu}>
    <GridCard
      uri={item.id}
      title={getItemTitle(item)}
      context={{ mediaToPlay: { type: mediaType, id: item.id } }}
      contextButton={!hideContextMenu && <ItemMenuButton item={item} zoneId={zoneId} />}
      {...card}
    />
  </ItemContextMenu>
);

export const withCreator = (kind: string, item: { createdBy?: string }) =>
  [kind, getCreatorName(item)].filter(Boolean).join(' • ');

export function useZoneStatus(type: AuthorizedMediaType, objectId: string, isWanted: boolean) {
  const availability = useZoneAvailability(objectId, type, isWanted);
  return useMemo(
    () => (isWanted ? { ...availability, type, objectId } : undefined),
    [availability, type, objectId, isWanted],
  );
}

/** Returns a function that opens an item's page. Signed-out users are asked to sign in instead. */
export function useOpenForMembers() {
  const isSignedIn = useAppSelector(({ auth }) => auth.user !== null);
  const navigate = useNavigate();
  const dispatch = useAppDispatch();
  return (path: string, cover: string, open: (path: string) => unknown = navigate) => {
    if (isSignedIn) open(path);
    else dispatch(uiActions.openLoginModal(cover || DEFAULT_COVER_IMAGE));
  };
}
