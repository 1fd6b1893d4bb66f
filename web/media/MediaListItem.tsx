import { memo, type MouseEvent, type ReactNode } from 'react';
import type { Track } from '../core/tracks/trackTypes';
import { ItemDeleteButton } from './ItemDeleteButton';
import type { MediaItem } from './mediaItem';
import { MediaItemCard, type CardOptions } from './MediaItemCard';
import './MediaListItem.css';

export type ItemHandlers = {
  /** Called instead of opening the item's page. */
  onItemClick?: (item: MediaItem, event: MouseEvent) => void;
  onItemDelete?: (item: MediaItem) => void;
  /** Rendered with each item, such as a checkbox. */
  itemExtra?: (item: MediaItem) => ReactNode;
};

type MediaListItemProps = CardOptions &
  ItemHandlers & {
    item: MediaItem;
    /** All tracks of the list: a click on one also queues those after it. */
    trackSongs?: Track[];
    isDisabled?: boolean;
    /** The card doesn't fit into the row, and can't be focused. */
    isHidden?: boolean;
  };

/** A card in a grid, with the checkbox or delete button that the list adds. */
export const MediaListItem = memo(function MediaListItem({
  item,
  onItemClick,
  onItemDelete,
  itemExtra,
  isDisabled,
  isHidden,
  ...card
}: MediaListItemProps) {
  return (
    <div className={`media-list-item ${isDisabled ? 'is-disabled' : ''}`} inert={isHidden}>
      <MediaItemCard item={item} onClick={onItemClick && (event => onItemClick(item, event))} {...card} />
      {itemExtra?.(item)}
      {onItemDelete && <ItemDeleteButton onClick={() => onItemDelete(item)} />}
    </div>
  );
});
