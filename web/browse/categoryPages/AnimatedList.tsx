/*
 * Shows keyed sections and animates them as they enter, leave or change height. When a new array
 * arrives, it is merged with the entries on display, and those that are gone stay as exiting
 * entries. A section then animates itself in a layout effect, while a separate timer reports the
 * end of its exit so that the list drops the entry. The timer also runs where animations are
 * unavailable, so removal doesn't depend on them.
 */
import { useEffect, useLayoutEffect, useRef, useState, type ReactNode } from 'react';
import './AnimatedList.css';

type Entry<T> = {
  key: string;
  item: T;
  exiting: boolean;
  /** The entry was part of the first render, so it only fades in. */
  initial: boolean;
};

type AnimatedListProps<T> = {
  /** Should be memoized: the list renders twice for each new array. */
  items: readonly T[];
  /**
   * Keys must be unique within the list and stay the same between arrays, as they decide whether
   * an entry is kept, added or removed.
   */
  getKey: (item: T) => string;
  /**
   * Also called for entries that are leaving, with the last item they had.
   */
  renderItem: (item: T) => ReactNode;
  itemClassName?: string;
};

/** Adds and removes entries. Removed ones keep their place until their exit animation has ended. */
function updateEntries<T>(
  before: readonly Entry<T>[],
  items: readonly T[],
  getKey: (item: T) => string,
): Entry<T>[] {
  const known = new Map(before.map(entry => [entry.key, entry]));
  // An exiting entry whose key is back becomes a normal one again, but takes the place that the
  // new array gives it.
  const entries = items.map((item): Entry<T> => {
    const key = getKey(item);
    return { key, item, exiting: false, initial: known.get(key)?.initial ?? false };
  });
  const present = new Set(entries.map(({ key }) => key));
  // Going through the old list from the front puts earlier leavers back first, so `at` still fits.
  // With bar, hotel, spa before and spa, gym now, bar goes to 0 and hotel to 1. A position past
  // the end appends the entry.
  before.forEach((entry, at) => {
    if (!present.has(entry.key)) entries.splice(at, 0, { ...entry, exiting: true });
  });
  return entries;
}

/** A column of sections, with animations when one is added, resized or removed. */
export function AnimatedList<T>({ items, getKey, renderItem, itemClassName = '' }: AnimatedListProps<T>) {
  const [shown, setShown] = useState(() => ({
    items,
    entries: updateEntries([], items, getKey).map(entry => ({ ...entry, initial: true })),
  }));
  // Setting state while rendering makes React render again at once, before anything is painted.
  // Storing `items` along with the entries makes the condition false the second time; otherwise
  // this would never end.
  if (shown.items !== items) setShown({ items, entries: updateEntries(shown.entries, items, getKey) });
  // The check of `exiting` spares an entry that has returned in the meantime.
  const remove = (key: string) =>
    setShown(now => ({ ...now, entries: now.entries.filter(entry => entry.key !== key || !entry.exiting) }));
  return shown.entries.map(({ key, item, exiting, initial }) => (
    <AnimatedListItem
      key={key}
      exiting={exiting}
      initial={initial}
      className={`animated-list__item ${itemClassName} animated-list__item--${exiting ? 'exiting' : 'entering'}`}
      onExited={() => remove(key)}
    >
      {renderItem(item)}
    </AnimatedListItem>
  ));
}

/**
 * Length of the exit animation and also of the timer that removes the entry, so the two end
 * together.
 */
const EXIT_MS = 360;
const ENTER = { duration: 520, easing: 'cubic-bezier(0.22, 1, 0.36, 1)' };
const RESIZE = { ...ENTER, duration: 420 };
/**
 * `forwards` holds the closed state until the entry is removed. Without it, the section could
 * flash back at full height.
 */
const EXIT = { duration: EXIT_MS, easing: 'cubic-bezier(0.65, 0, 0.35, 1)', fill: 'forwards' } as const;

const COME_DOWN: Keyframe[] = [
  { opacity: 0, transform: 'translateY(-40px)' },
  { opacity: 1, offset: 0.45 },
  { transform: 'none' },
];
const GO_UP: Keyframe[] = [{ opacity: 1 }, { opacity: 0, transform: 'translateY(-24px)' }];

const canAnimate = () =>
  'animate' in Element.prototype && !matchMedia('(prefers-reduced-motion: reduce)').matches;

type AnimatedListItemProps = {
  exiting: boolean;
  initial: boolean;
  className: string;
  onExited: () => void;
  children: ReactNode;
};

function AnimatedListItem({ exiting, initial, className, onExited, children }: AnimatedListItemProps) {
  // Two elements are needed: this one has its height animated, while the inner one keeps its
  // natural height, which can be measured at any time.
  const box = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);
  /** Height of the content; undefined before the first layout. */
  const height = useRef<number>(undefined);
  const running = useRef<Animation>(undefined);

  // A layout effect starts the animation before the browser paints, so a new section doesn't show
  // at full height first.
  useLayoutEffect(() => {
    const [outer, inner] = [box.current, content.current];
    if (!outer || !inner || !canAnimate()) return undefined;

    // The default of `from` is evaluated at the call, before `cancel` below. So an interrupted
    // animation continues from the height it had reached.
    const moveTo = (to: number, timing: KeyframeAnimationOptions, from = outer.offsetHeight) => {
      running.current?.cancel();
      outer.style.overflow = '';
      if (Math.abs(to - from) < 1) return;
      running.current = outer.animate([{ height: `${from}px` }, { height: `${to}px` }], timing);
      outer.style.overflow = 'hidden';
      running.current.onfinish = () => {
        // A leaving section stays clipped, or its content would spill out of the closed box.
        if (!exiting) outer.style.overflow = '';
      };
    };
    const isFirst = height.current === undefined;
    height.current = inner.offsetHeight;
    if (exiting) {
      moveTo(0, EXIT);
      // The content is gone after 0.7 × 360 = 252 ms, before the box has closed.
      inner.animate(GO_UP, { ...EXIT, duration: 0.7 * EXIT_MS });
      return undefined;
    }
    if (isFirst && initial) {
      inner.animate([{ opacity: 0 }, { opacity: 1 }], 250);
    } else {
      // A new section opens from 0. One that returns during its exit starts from its current
      // height, and its exit animation must be cancelled, as that would otherwise keep holding the
      // content transparent.
      moveTo(height.current, ENTER, isFirst ? 0 : undefined);
      for (const animation of inner.getAnimations()) animation.cancel();
      inner.animate(COME_DOWN, ENTER);
    }
    // While an animation runs, the visible height is that of the outer box. Otherwise the last
    // stored height is the starting point, since the outer box may already have followed its
    // content. The observer also reports once when it starts, which the comparison of heights
    // ignores.
    const observer = new ResizeObserver(() => {
      const isMoving = running.current?.playState === 'running';
      const before = isMoving ? outer.offsetHeight : height.current;
      if (inner.offsetHeight === height.current) return;
      height.current = inner.offsetHeight;
      moveTo(height.current, RESIZE, before);
    });
    observer.observe(inner);
    return () => observer.disconnect();
    // oxlint-disable-next-line react/exhaustive-deps -- `initial` never changes
  }, [exiting]);

  // If the entry returns or the list unmounts before the time is up, the cleanup stops the
  // removal.
  useEffect(() => {
    if (!exiting) return undefined;
    const timer = setTimeout(onExited, EXIT_MS);
    return () => clearTimeout(timer);
    // oxlint-disable-next-line react/exhaustive-deps -- `onExited` always removes the same entry
  }, [exiting]);

  // `inert` keeps a leaving section from being clicked or focused.
  return (
    <div ref={box} className={className} inert={exiting}>
      <div ref={content} className="animated-list__content">
        {children}
      </div>
    </div>
  );
}
