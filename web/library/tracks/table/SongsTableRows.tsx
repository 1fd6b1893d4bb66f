import {
  memo,
  useCallback,
  useDeferredValue,
  useLayoutEffect,
  useMemo,
  useRef,
  type MouseEvent,
  type ReactNode,
  type RefObject,
} from 'react';
import { DragList } from '../../../kit/lists/DragList';
import { useListSelection } from '../../../kit/lists/listSelection';
import { VirtualList } from '../../../kit/lists/VirtualList';
import { AreDetailsShown } from '../../../kit/waiting/Later';
import type { RowSelectionProps, TableView } from './songsTableTypes';
import { TrackRowSkeleton } from './TrackRowSkeleton';

export type SongsTableRowsProps<T> = {
  view?: TableView;
  items?: readonly T[];
  /** Default: the item's `id`. */
  getItemId?: (item: T) => string;
  renderItem?: (item: T, index: number, selection: RowSelectionProps) => ReactNode;
  /** Renders only the rows near the view; for long lists. */
  virtualized?: boolean;
  /** The scroll container around a virtual list. */
  scrollContainer?: RefObject<HTMLElement | null>;
  itemHeight?: number;
  /** Space below the last row of a virtual list, in pixels. */
  paddingBottom?: number;
  /** Rows can be dragged to another place. */
  canDrag?: boolean;
  onReorder?: (from: number, to: number) => void;
  enableMultiSelection?: boolean;
  loading?: boolean;
  /** Shown if the list is empty and not loading. */
  emptyNode?: ReactNode;
  skeletonCount?: number;
  /** Called near the end of a virtual list. */
  onEndReached?: () => void;
};

const NO_ITEMS: never[] = [];
const NO_KEYS: string[] = [];
const NO_SELECTION = { selected: new Set<string>(), selectedTrackIds: [] };
const readId = (item: unknown) => String((item as { id: unknown }).id);

export function SongsTableRows<T>({
  view,
  items = NO_ITEMS,
  getItemId = readId,
  renderItem,
  virtualized = false,
  scrollContainer,
  itemHeight = view === 'LIST' ? 64 : 40,
  paddingBottom = 30,
  canDrag = false,
  onReorder,
  enableMultiSelection = false,
  loading = false,
  emptyNode,
  skeletonCount = 10,
  onEndReached,
}: SongsTableRowsProps<T>) {
  const ids = useMemo(() => items.map(getItemId), [items, getItemId]);
  const keys = useMemo(() => makeKeys(ids), [ids]);
  const { listRef, getSelection } = useRowSelection(ids, enableMultiSelection ? keys : NO_KEYS);
  const areDetailsShown = useDeferredValue(items.length > 0, false);

  if (items.length === 0) {
    if (!loading) return emptyNode;
    return Array.from({ length: skeletonCount }, (_, index) => (
      <TrackRowSkeleton key={index} index={index} view={view} height={itemHeight} />
    ));
  }

  const drawRow = (item: T, index: number) => (
    <TableRow item={item} index={index} renderItem={renderItem} {...getSelection(index)} />
  );
  const drawList = () => (
    <AreDetailsShown value={areDetailsShown}>
      {/* oxlint-disable-next-line jsx-a11y/no-redundant-roles -- VoiceOver ignores lists without list markers */}
      <ul role="list">
        {items.map((item, index) => (
          <li key={keys[index]} className="songs-table-item" style={{ height: itemHeight }}>
            {drawRow(item, index)}
          </li>
        ))}
      </ul>
    </AreDetailsShown>
  );
  return (
    <div ref={listRef} className="songs-table-rows">
      {canDrag && onReorder ? (
        <DragList className="songs-table-drag-list" item=".songs-table-item" onMove={onReorder}>
          {drawList()}
        </DragList>
      ) : virtualized ? (
        <VirtualList
          items={items}
          itemHeight={itemHeight}
          getKey={(_, index) => keys[index] ?? ''}
          renderItem={drawRow}
          scrollElement={scrollContainer}
          overscan={8}
          paddingBottom={paddingBottom}
          onEndReached={onEndReached}
        />
      ) : (
        drawList()
      )}
    </div>
  );
}

/** Returns React keys: ids with a counter, because a track may be in a list twice. */
function makeKeys(ids: readonly string[]): string[] {
  const counts = new Map<string, number>();
  return ids.map(id => {
    const count = counts.get(id) ?? 0;
    counts.set(id, count + 1);
    return `${id}-${count}`;
  });
}

type TableRowProps = RowSelectionProps & {
  item: unknown;
  index: number;
  renderItem?: (item: never, index: number, selection: RowSelectionProps) => ReactNode;
};

/** Memoized: the list re-renders on every scroll, but its rows stay the same. */
const TableRow = memo(function TableRow({ item, index, renderItem, ...selection }: TableRowProps) {
  return renderItem?.(item as never, index, selection);
});

const toSelf = (id: string) => id;

/** Selects rows by their keys: a track that was played twice has two rows, which are selected separately. */
function useRowSelection(ids: readonly string[], keys: readonly string[]) {
  const { listRef, selectedIds: selectedKeys, handleSelection } = useListSelection(keys, toSelf);

  // A stable function, so that memoized rows don't re-render.
  const latest = useRef((_event: MouseEvent, _index: number) => {});
  useLayoutEffect(() => {
    latest.current = (event, index) => handleSelection(event, index, keys[index] ?? '');
  });
  const onRowMouseDown = useCallback((event: MouseEvent, index: number) => latest.current(event, index), []);

  const { selected, selectedTrackIds } = useMemo(() => {
    if (selectedKeys.length === 0) return NO_SELECTION;
    const idOf = new Map(keys.map((key, at) => [key, ids[at] ?? '']));
    // Selected rows may have been removed meanwhile.
    const present = selectedKeys.filter(key => idOf.has(key));
    return {
      selected: new Set(present),
      selectedTrackIds: [...new Set(present.map(key => idOf.get(key) ?? ''))],
    };
  }, [ids, keys, selectedKeys]);

  const getSelection = (index: number): RowSelectionProps => {
    const isSelected = (at: number) => selected.has(keys[at] ?? '');
    const isInRun = selected.size > 1 && isSelected(index);
    return {
      selected: isSelected(index),
      isRangeStart: isInRun && !isSelected(index - 1),
      isRangeEnd: isInRun && !isSelected(index + 1),
      onRowMouseDown,
      selectedTrackIds,
    };
  };
  return { listRef, getSelection };
}
