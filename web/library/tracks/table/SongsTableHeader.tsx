/*
 * Draws the header row of a songs table: a title for each shown column, then the column menu. The
 * titles get their widths from the table's context, and sorting and resizing from the props. The
 * same titles go either into a plain header that scrolls away or, if a distance from the top is
 * given, into a sticky one. The sticky header watches a marker element to learn when it is stuck,
 * and changes its classes and spacing then.
 */
import { useRef, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ANCHOR_CLASSES } from '../../../core/pages/anchors';
import { useIsMobile } from '../../../kit/screen/windowWidth';
import type { TableHeaderProps } from '../headers/headerTypes';
import { ColumnVisibilityMenu } from './ColumnVisibilityMenu';
import { useSongsTableContext } from './SongsTableContext';
import type { AnyColumn } from './songsTableTypes';
import { useIsStuck } from './useIsStuck';

type SongsTableHeaderProps = {
  columns: readonly AnyColumn[];
  sort: Pick<TableHeaderProps, 'onSort' | 'onSave' | 'isSaving' | 'sortColumn' | 'sortDirection'>;
  onResizeStart: TableHeaderProps['onResizeStart'];
  /**
   * Without a value the header isn't sticky; 0 is a valid distance and makes it stick to the very
   * top.
   */
  stickyTop?: number;
  stickyInset?: number;
  isStickyOnly?: boolean;
};

/** The column titles, and the menu that shows and hides columns. Phones have neither. */
export function SongsTableHeader({
  columns,
  sort,
  onResizeStart,
  stickyTop,
  stickyInset = 0,
  isStickyOnly = false,
}: SongsTableHeaderProps) {
  const { t } = useTranslation('playlist');
  const { columnWidths, view } = useSongsTableContext();
  if (useIsMobile()) return null;

  // Columns without a `headerComponent` are left out. Only resizable columns pass their key as
  // `columnKey`.
  const titles = (
    <div role="table" aria-label={t('Columns')} className="songs-table-titles">
      <div role="row" className="songs-table-title-row">
        {columns.map(({ key, headerComponent: Title, resizable }) =>
          Title ? (
            <Title
              key={key}
              {...sort}
              isList={view === 'LIST'}
              width={columnWidths[key]}
              columnKey={resizable ? key : undefined}
              onResizeStart={onResizeStart}
            />
          ) : null,
        )}
        <div role="columnheader" className="column-menu">
          <ColumnVisibilityMenu />
        </div>
      </div>
    </div>
  );
  if (stickyTop === undefined) return <div className="songs-table-header">{titles}</div>;
  return (
    <StickyHeader top={stickyTop} inset={stickyInset} isStickyOnly={isStickyOnly}>
      {titles}
    </StickyHeader>
  );
}

type StickyHeaderProps = { top: number; inset: number; isStickyOnly: boolean; children: ReactNode };

/**
 * A component of its own, so that its hooks run only for sticky headers.
 */
function StickyHeader({ top, inset, isStickyOnly, children }: StickyHeaderProps) {
  // An empty element just before the header. It scrolls with the page, while the header stays in
  // place once it is stuck.
  const mark = useRef<HTMLDivElement>(null);
  // With `isStickyOnly`, the header is hidden until most of the first row has scrolled away. Otherwise the header
  // would cover that row.
  const isStuck = useIsStuck(mark, isStickyOnly ? top - 48 : top);
  const classes = [
    'songs-table-header is-sticky',
    isStuck && ANCHOR_CLASSES.stuckHeader,
    isStickyOnly && 'is-sticky-only',
  ];
  // While stuck, an inset of 16 gives a margin of -16 and a padding of 16: the header grows over
  // the page's padding, but its titles don't move.
  return (
    <>
      <div ref={mark} />
      <div
        className={classes.filter(Boolean).join(' ')}
        style={{
          top,
          marginInline: isStuck ? -inset : undefined,
          paddingInline: isStuck ? inset : undefined,
        }}
      >
        {children}
      </div>
    </>
  );
}
