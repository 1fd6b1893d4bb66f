/*
 * Draws library items with the `SongsTable` that the tracks use, or a message if there are none.
 * It adds the columns and rows of the library, and passes the measured width of the table through
 * a context to the rows, which fit their genre chips to it.
 */
import { useRef, type RefObject } from 'react';
import type { LibraryItem } from '../../core/library/libraryTypes';
import { SongsTable } from '../tracks/table/SongsTable';
import type { TableView } from '../tracks/table/songsTableTypes';
import { useWidth } from '../tracks/table/useWidth';
import { LIBRARY_TABLE_COLUMNS } from './libraryColumns';
import { LibraryTableEmpty } from './LibraryTableEmpty';
import { LibraryTableRow, LibraryTableWidth } from './LibraryTableRow';
import './LibraryTable.css';

type LibraryTableProps = {
  items: readonly LibraryItem[];
  view: TableView;
  /** The scroll container of the page. */
  scrollContainer?: RefObject<HTMLElement | null>;
  stickyHeaderTop?: number;
};

export function LibraryTable(props: LibraryTableProps) {
  // The measuring sits in a component of its own, so it starts with the table's element and not
  // with the message.
  return props.items.length > 0 ? <FilledTable {...props} /> : <LibraryTableEmpty />;
}

/**
 * Virtualized rows are placed by `itemHeight`, so 68 and 36 pixels must agree with the row heights
 * in the styles.
 */
function FilledTable({ items, view, scrollContainer, stickyHeaderTop = 58 }: LibraryTableProps) {
  const table = useRef<HTMLDivElement>(null);
  return (
    <div ref={table} className="library-table">
      <LibraryTableWidth value={useWidth(table)}>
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
      </LibraryTableWidth>
    </div>
  );
}

/**
 * Defined outside the component, so that the function stays the same between renders.
 */
const drawListRow = (item: LibraryItem) => <LibraryTableRow item={item} view="LIST" />;
const drawCompactRow = (item: LibraryItem) => <LibraryTableRow item={item} view="COMPACT" />;
