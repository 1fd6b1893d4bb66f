import {
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  type CSSProperties,
  type ReactNode,
  type RefObject,
} from 'react';
import { flushSync } from 'react-dom';
import { FlyingByContext } from '../waiting/Later';
import './VirtualList.css';

type VirtualListProps<T> = {
  items: readonly T[];
  /** Of every row, in pixels. */
  itemHeight: number;
  getKey: (item: T, index: number) => string;
  renderItem: (item: T, index: number) => ReactNode;
  /** What scrolls around the list. Without it the list scrolls itself and needs a height. */
  scrollElement?: RefObject<HTMLElement | null>;
  height?: number | string;
  /** Rows drawn beyond each edge of the view. */
  overscan?: number;
  paddingBottom?: number;
  /** There may be more to load; called once for each number of items. */
  onEndReached?: () => void;
  /** How much of the list must have come into view for that, from 0 to 1. */
  onEndReachedThreshold?: number;
  className?: string;
  style?: CSSProperties;
};

/** Draws only the rows near the view. */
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
  const [firstRow, setFirstRow] = useState(0);
  const [viewHeight, setViewHeight] = useState(typeof height === 'number' ? height : innerHeight);
  const totalHeight = items.length * itemHeight + paddingBottom;

  const look = useEffectEvent(() => {
    const element = list.current;
    const scroller = scrollElement ? scrollElement.current : element;
    if (!element || !scroller) return;
    const offset = scrollElement
      ? Math.max(0, scroller.getBoundingClientRect().top - element.getBoundingClientRect().top)
      : element.scrollTop;
    setFirstRow(Math.floor(offset / itemHeight));
    setViewHeight(scroller.clientHeight);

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
    // At once, or a fast scroll shows empty space for a frame.
    const follow = () => flushSync(look);
    const observer = new ResizeObserver(follow);
    observer.observe(scroller);
    if (scrollElement) observer.observe(list.current);
    scroller.addEventListener('scroll', follow, { passive: true });
    return () => {
      observer.disconnect();
      scroller.removeEventListener('scroll', follow);
    };
  }, [scrollElement]);
  useEffect(() => look(), [items.length, itemHeight, height]);

  // At first and after a jump the rows beyond the edges can wait until those in view are there. Counted in whole
  // views, so that the list is not drawn twice at every step of a wheel.
  const view = Math.floor((firstRow * itemHeight) / Math.max(viewHeight, itemHeight));
  const isFlyingBy = Math.abs(view - useRested(view)) > 1;
  const isFarAway = Math.abs(view - useDeferredValue(view, Infinity)) > 1;
  const beyond = isFlyingBy || isFarAway ? 0 : overscan;
  const { start, end } = visibleRows(firstRow, viewHeight, itemHeight, beyond, items.length);
  return (
    <div
      ref={list}
      className={`virtual-list ${scrollElement ? '' : 'scrolls-itself'} ${className}`}
      style={{ ...style, height: scrollElement ? undefined : height }}
    >
      {/* oxlint-disable-next-line jsx-a11y/no-redundant-roles -- a list without marks is none to some readers */}
      <ul role="list" style={{ height: totalHeight, paddingTop: start * itemHeight }}>
        <FlyingByContext value={isFlyingBy}>
          {items.slice(start, end).map((item, at) => (
            <li
              key={getKey(item, start + at)}
              aria-setsize={items.length}
              aria-posinset={start + at + 1}
              style={{ height: itemHeight }}
            >
              {renderItem(item, start + at)}
            </li>
          ))}
        </FlyingByContext>
      </ul>
    </div>
  );
}

const REST_MS = 100;

/** The value once it has stayed the same for a moment, until then the one before. */
function useRested(value: number) {
  const [rested, setRested] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setRested(value), REST_MS);
    return () => clearTimeout(timer);
  }, [value]);
  return rested;
}

export function visibleRows(
  firstRow: number,
  viewHeight: number,
  rowHeight: number,
  overscan: number,
  count: number,
) {
  const visible = Math.ceil(Math.max(viewHeight, rowHeight) / rowHeight);
  // A list that has lost rows may still be scrolled to where they were.
  const start = Math.max(0, Math.min(firstRow, count - visible) - overscan);
  return { start, end: Math.min(count, start + visible + 2 * overscan) };
}
