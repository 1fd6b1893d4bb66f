import type { RefObject } from 'react';
import type { LibraryItem } from '../../core/library/libraryTypes';
import { SongsTable } from '../tracks/table/SongsTable';
import type { TableView } from '../tracks/table/songsTableTypes';
import { LIBRARY_TABLE_COLUMNS } from './libraryColumns';
import { LibraryTableEmpty } from './LibraryTableEmpty';
import { LibraryTableRow } from './LibraryTableRow';
import './LibraryTable.css';

type LibraryTableProps = {
  items: readonly LibraryItem[];
  view: TableView;
  /** What scrolls the page. */
  scrollContainer?: RefObject<HTMLElement | null>;
  stickyHeaderTop?: number;
};

export function LibraryTable({ items, view, scrollContainer, stickyHeaderTop = 58 }: LibraryTableProps) {
  if (items.length === 0) return <LibraryTableEmpty />;
  return (
    <div className="library-table">
      <SongsTable
        columns={LIBRARY_TABLE_COLUMNS}
        storageKey="orvalia:library-columns"
        view={view}
        stickyHeaderTop={stickyHeaderTop}
        stickyHeaderInset={8}
        items={items}
        renderItem={view === 'LIST' ? drawListRow : drawCompactRow}
        virtualized
        scrollContainer={scrollContainer}
        itemHeight={view === 'LIST' ? 68 : 36}
        paddingBottom={0}
      />
    </div>
  );
}

const drawListRow = (item: LibraryItem) => <LibraryTableRow item={item} view="LIST" />;
const drawCompactRow = (item: LibraryItem) => <LibraryTableRow item={item} view="COMPACT" />;
