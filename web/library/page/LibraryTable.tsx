import type { RefObject } from 'react';
import type { LibraryItem, ViewMode } from '../../core/library/libraryTypes';
import { MediaItemList } from '../../kit/media/MediaItemList';
import { LibraryTableEmpty } from './LibraryTableEmpty';

type LibraryTableProps = {
  items: readonly LibraryItem[];
  view: ViewMode;
  scrollContainer?: RefObject<HTMLElement | null>;
  stickyHeaderTop?: number;
};

export const LibraryTable = ({ items, view }: LibraryTableProps) =>
  items.length === 0 ? <LibraryTableEmpty /> : <MediaItemList items={items} view={view} />;
