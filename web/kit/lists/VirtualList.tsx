import {
  startTransition,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  type CSSProperties,
  type ReactNode,
  type RefObject,
} from 'react';
import { flushSync } from 'react-dom';
import { AreDetailsShown } from '../waiting/Later';
import './VirtualList.css';

type VirtualListProps<T> = {
  items: readonly T[];
  /** Of every row, in pixels. */
  itemHeight: number;
  getKey: (item: T, index: number) => string;
  renderItem: (item: T, index: number) => ReactNode;
  /** The scroll container around the list. Without one the list scrolls itself, and needs a height. */
  scrollElement?: RefObject<HTMLElement | null>;
  height?: number | string;
  /** Number of rows rendered beyond each edge of the view. */
  overscan?: number;
  paddingBottom?: number;
  /**
   * Called when the end of the list is near, to load more items. Not called again until the number of items has
   * changed, or the user has scrolled away and back.
   */
  onEndReached?: () => void;
  /** `onEndReached` is called when the user has scrolled through this part of the list, from 0 to 1. */
  onEndReachedThreshold?: number;
  className?: string;
  style?: CSSProperties;
};

/** Renders only the rows near the view. */
export function VirtualList<T>({
  items,
  itemHeight,
  getKey,
  renderItem,
  scrollElement,
  height,
  overscan = 6,
  paddingBottom = 0,
  onEndReached,
  onEndReachedThreshold = 0.85,
  className = '',
  style,
}: VirtualListProps<T>) {
  const list = useRef<HTMLDivElement>(null);
  const askedAt = useRef<number | null>(null);
  const rest = useRef(0);
  const [firstRow, setFirstRow] = useState(0);
  const [viewHeight, setViewHeight] = useState(typeof height === 'number' ? height : innerHeight);
  /** Rows that are rendered completely. Other rows in view leave out what is inside `Later`. */
  const [whole, setWhole] = useState(NO_ROWS);
  const totalHeight = items.length * itemHeight + paddingBottom;

  const inView = visibleRows(firstRow, viewHeight, itemHeight, 0, items.length);
  const [known, setKnown] = useState(items);
  if (items !== known) {
    setKnown(items);
    // After a search or sort, only the rows in view are rendered at first.
    if (items[inView.start] !== known[inView.start]) setWhole(inView);
  }
  const start = touches(inView, whole) ? Math.min(inView.start, whole.start) : inView.start;
  const end = touches(inView, whole) ? Math.max(inView.end, Math.min(whole.end, items.length)) : inView.end;

  const look = useEffectEvent((drawNow: (change: () => void) => void) => {
    const element = list.current;
    const scroller = scrollElement ? scrollElement.current : element;
    if (!element || !scroller) return;
    const offset = scrollElement
      ? Math.max(0, scroller.getBoundingClientRect().top - element.getBoundingClientRect().top)
      : element.scrollTop;
    const row = Math.floor(offset / itemHeight);
    // When the first row is partly hidden, the view also shows a part of one more row at its end.
    const seenHeight = scroller.clientHeight + (offset % itemHeight > 0 ? itemHeight : 0);
    const wanted = visibleRows(row, seenHeight, itemHeight, 0, items.length);
    const isNear = whole.end === 0 || touches(wanted, whole);
    const show = (rows?: Rows) => {
      setFirstRow(row);
      setViewHeight(seenHeight);
      if (rows) setWhole(before => (isSame(before, rows) ? before : rows));
    };
    const around = visibleRows(row, seenHeight, itemHeight, overscan, items.length);
    const kept = {
      start: Math.min(wanted.start, Math.max(whole.start, around.start)),
      end: Math.max(wanted.end, Math.min(whole.end, around.end)),
    };
    if (wanted.start < start || wanted.end > end)
      drawNow(() => show(whole.end > 0 && isNear ? kept : undefined));

    // The rows around the view are rendered with low priority. After a long jump they wait until scrolling stops, so
    // that rows that only fly past are never rendered completely.
    const settle = () => startTransition(() => show(around));
    clearTimeout(rest.current);
    if (isNear) settle();
    else rest.current = window.setTimeout(settle, REST_MS);

    if (items.length === 0) return;
    const isAtEnd = (offset + scroller.clientHeight) / totalHeight >= onEndReachedThreshold;
    if (!isAtEnd) askedAt.current = null;
    else if (askedAt.current !== items.length) {
      askedAt.current = items.length;
      onEndReached?.();
    }
  });

  useEffect(() => {
    const scroller = scrollElement ? scrollElement.current : list.current;
    if (!scroller || !list.current) return;
    // `flushSync`: otherwise a fast scroll shows empty space for one frame.
    const follow = () => look(flushSync);
    const observer = new ResizeObserver(follow);
    observer.observe(scroller);
    if (scrollElement) observer.observe(list.current);
    scroller.addEventListener('scroll', follow, { passive: true });
    return () => {
      observer.disconnect();
      scroller.removeEventListener('scroll', follow);
      clearTimeout(rest.current);
    };
  }, [scrollElement]);
  useEffect(() => look(show => show()), [items, itemHeight, height]);

  return (
    <div
      ref={list}
      className={`virtual-list ${scrollElement ? '' : 'scrolls-itself'} ${className}`}
      style={{ ...style, height: scrollElement ? undefined : height }}
    >
      {/* oxlint-disable-next-line jsx-a11y/no-redundant-roles -- VoiceOver ignores lists without list markers */}
      <ul role="list" style={{ height: totalHeight, paddingTop: start * itemHeight }}>
        {items.slice(start, end).map((item, at) => {
          const index = start + at;
          return (
            <li
              key={getKey(item, index)}
              aria-setsize={items.length}
              aria-posinset={index + 1}
              style={{ height: itemHeight }}
            >
              <AreDetailsShown value={index >= whole.start && index < whole.end}>
                {renderItem(item, index)}
              </AreDetailsShown>
            </li>
          );
        })}
      </ul>
    </div>
  );
}

const REST_MS = 100;

/** `end` is the index after the last row. */
type Rows = { start: number; end: number };

const NO_ROWS: Rows = { start: 0, end: 0 };

const touches = (rows: Rows, others: Rows) => rows.start <= others.end && others.start <= rows.end;

const isSame = (rows: Rows, others: Rows) => rows.start === others.start && rows.end === others.end;

export function visibleRows(
  firstRow: number,
  viewHeight: number,
  rowHeight: number,
  overscan: number,
  count: number,
): Rows {
  const visible = Math.ceil(Math.max(viewHeight, rowHeight) / rowHeight);
  // After rows were removed, the list may still be scrolled beyond the last one.
  const start = Math.max(0, Math.min(firstRow, count - visible) - overscan);
  return { start, end: Math.min(count, start + visible + 2 * overscan) };
}
