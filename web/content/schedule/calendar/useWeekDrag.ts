/*
 * Turns presses, clicks and drags on the columns of the week into time ranges. A press starts
 * `startDrag`, whose callbacks keep a preview in `drag` and report the result through `onSelect`
 * or `onMove`, while a plain click opens an event or selects a half hour. Items from outside
 * arrive through the browser's own drag events and end in `onDropFromOutside`. Both ways share the
 * `drag` state, and refs hold the functions that stop a drag or the scrolling, also on unmount.
 */
import {
  useCallback,
  useEffect,
  useRef,
  useState,
  type DragEvent,
  type MouseEvent,
  type PointerEvent,
} from 'react';
import { startDrag, scrollAtEdges, type Point } from '../../../kit/lists/startDrag';
import { eventKey, type CalendarEvent } from './calendarEvents';
import type { TimeRange } from './referenceWeek';
import { cutPositionsAtMidnight } from './shiftedLayout';
import {
  DAY_MINUTES,
  dropRange,
  moveRange,
  resizeRange,
  selectBetween,
  type Edge,
  type Place,
} from './weekPlaces';

export type WeekDragProps = {
  events: readonly CalendarEvent[];
  onMove: (event: CalendarEvent, positions: TimeRange) => void;
  onSelect: (positions: TimeRange) => void;
  onOpen: (event: CalendarEvent) => void;
  dragFromOutsideItem?: () => CalendarEvent | null;
  onDropFromOutside?: (positions: TimeRange & { allDay: boolean }) => void;
};

/** A dragged event. Without `event`, the user selects a range. */
type Drag = { event?: CalendarEvent; range: TimeRange };

/** Handles clicks and drags in the columns of `days`: selecting a range, opening, moving and resizing events. */
export function useWeekDrag(
  days: readonly number[],
  isShifted: boolean,
  { events, onMove, onSelect, onOpen, dragFromOutsideItem, onDropFromOutside }: WeekDragProps,
) {
  const [drag, setDrag] = useState<Drag | null>(null);
  // The tile under the last press, or null for empty space. `click` compares it with the tile that
  // was clicked.
  const pressedTile = useRef<Element | null>(null);
  // Starts as a function that does nothing, so that callers needn't check whether a drag has
  // begun.
  const cancelDrag = useRef(() => {});
  const stopScrolling = useRef(() => {});
  const columns = useRef<HTMLDivElement>(null);
  const isScrollingBlocked = useRef(false);
  const leave = useCallback(() => {
    stopScrolling.current();
    setDrag(null);
  }, []);
  useEffect(() => {
    // After Escape during a drag from outside, `dragleave` may not fire.
    addEventListener('dragend', leave);
    // This listener is added before any touch: one that is added during a touch can't prevent scrolling any more.
    const blockScrolling = (event: TouchEvent) => isScrollingBlocked.current && event.preventDefault();
    const element = columns.current;
    // React's own touch handlers are passive and can't prevent scrolling, so this one is attached
    // by hand.
    element?.addEventListener('touchmove', blockScrolling, { passive: false });
    return () => {
      removeEventListener('dragend', leave);
      element?.removeEventListener('touchmove', blockScrolling);
      cancelDrag.current();
      stopScrolling.current();
    };
  }, [leave]);

  const findEvent = (target: EventTarget) => {
    const key = findTile(target)?.dataset.event;
    return events.find(event => eventKey(event) === key);
  };
  // Finds the day and minute under a point. In a week of 7 days, 700 px wide and 720 px high, the
  // point 250 px from the left and 300 px from the top is in column 2 at minute 600, which is
  // 10:00. The column is clamped, because the pointer may leave the week during a drag. The
  // minutes are not: they can be negative or exceed a day, and the functions that build ranges
  // clamp them.
  const findPlace = (week: Element, { clientX, clientY }: Point): Place => {
    const { left, top, width, height } = week.getBoundingClientRect();
    const column = Math.floor(((clientX - left) / width) * days.length);
    return {
      day: days[Math.min(Math.max(column, 0), days.length - 1)] ?? 0,
      minutes: ((clientY - top) / height) * DAY_MINUTES,
    };
  };
  // Keeps the old object while the range is the same, so React can skip rendering. Ranges snap to
  // half hours, so many pointer moves change nothing.
  const show = (next: Drag) =>
    setDrag(before => (before && isSameRange(before.range, next.range) ? before : next));

  const press = ({ nativeEvent, currentTarget: week, target, button, pointerType }: PointerEvent) => {
    // Stored before the checks below, because a click can also follow a press that starts no drag.
    pressedTile.current = findTile(target);
    const event = findEvent(target);
    // A long press on an event opens its menu.
    const isForMenu = event && pointerType === 'touch';
    // Only an explicit `draggable: false` blocks the drag. Empty space has no event and passes,
    // which starts a selection.
    if (button !== 0 || isForMenu || !isWithin(week, target) || event?.draggable === false) return;
    cancelDrag.current();
    const from = findPlace(week, nativeEvent);
    const edge = event?.resizable && findEdge(target, nativeEvent);
    const findPositions = (point: Point) => {
      const to = findPlace(week, point);
      if (!event) return selectBetween(from, to);
      return edge ? resizeRange(event, edge, to) : moveRange(event, from, to);
    };
    // In the shifted layout the preview and the reported range both get this cut, so the user sees
    // what will be passed on.
    const findRange = (point: Point) =>
      isShifted ? cutPositionsAtMidnight(findPositions(point)) : findPositions(point);
    cancelDrag.current = startDrag(nativeEvent, week, {
      onMove: point => {
        isScrollingBlocked.current = true;
        show({ event, range: findRange(point) });
      },
      onDrop: point => {
        // Computed from the drop point and not taken from `drag`, whose value in this closure
        // dates from the render of the press.
        const range = findRange(point);
        if (!event) onSelect(range);
        else if (!isSameRange(event, range)) onMove(event, range);
      },
      onEnd: () => {
        isScrollingBlocked.current = false;
        setDrag(null);
      },
    });
  };

  const click = (event: MouseEvent) => {
    const { currentTarget: week, target, detail } = event;
    // If press and release hit different elements, the browser sends the click to their common
    // ancestor, which would look like a click on empty space. Clicks from the keyboard have a
    // `detail` of 0 and no press before them, so they are exempt.
    const hasLeftTile = detail > 0 && findTile(target) !== pressedTile.current;
    if (!isWithin(week, target) || hasLeftTile) return;
    const clicked = findEvent(target);
    const place = findPlace(week, event);
    if (clicked) onOpen(clicked);
    else onSelect(selectBetween(place, place));
  };

  // Returns null for a foreign drag, which leaves the browser to refuse the drop. Otherwise it
  // returns a function, because the range has to be found again when the page scrolls under a
  // resting pointer. `currentTarget` is read at once, since React clears it after the handler.
  const findDropped = (event: DragEvent) => {
    const dropped = dragFromOutsideItem?.();
    if (!dropped) return null;
    event.preventDefault(); // allows dropping here
    const { currentTarget: week } = event;
    return () => ({ event: dropped, range: dropRange(dropped, findPlace(week, event)) });
  };
  const dragOver = (event: DragEvent) => {
    const findDrag = findDropped(event);
    if (!findDrag) return;
    show(findDrag());
    // `dragover` fires again and again, so the scrolling of the previous event has to end before a
    // new one starts.
    stopScrolling.current();
    stopScrolling.current = scrollAtEdges(
      event.currentTarget,
      () => event,
      () => show(findDrag()),
    );
  };
  const dragLeave = ({ currentTarget: week, relatedTarget }: DragEvent) => {
    // `dragleave` also fires between elements inside the week. Only a pointer that has really left
    // it ends the preview.
    if (!isWithin(week, relatedTarget)) leave();
  };
  const drop = (event: DragEvent) => {
    const findDrag = findDropped(event);
    leave();
    if (findDrag) onDropFromOutside?.({ ...findDrag().range, allDay: false });
  };

  return {
    drag,
    findEvent,
    columns,
    handlers: {
      onPointerDown: press,
      onClick: click,
      onDragEnter: dragOver,
      onDragOver: dragOver,
      onDragLeave: dragLeave,
      onDrop: drop,
    },
  };
}

const isSameRange = (one: TimeRange, other: TimeRange) =>
  one.start.getTime() === other.start.getTime() && one.end.getTime() === other.end.getTime();

/** False for events of tooltips: they are rendered in portals, but React events bubble through these. */
const isWithin = (week: Element, target: EventTarget | null) =>
  target instanceof Node && week.contains(target);

const findTile = (target: EventTarget) =>
  target instanceof Element ? target.closest<HTMLElement>('[data-event]') : null;

/** The height of the handles in ScheduleEventTile.css. */
const EDGE_PX = 10;
/**
 * Keeps at least half of a low tile free for moving: a tile of 20 px has edges of 5 px, and from
 * 40 px on they have the full 10 px.
 */
const EDGE_SHARE = 0.25;

/**
 * Returns null for the middle of a tile, which `press` takes as a move.
 */
function findEdge(target: EventTarget, { clientY }: Point): Edge | null {
  const tile = findTile(target)?.getBoundingClientRect();
  if (!tile) return null;
  const edge = Math.min(EDGE_PX, tile.height * EDGE_SHARE);
  if (clientY < tile.top + edge) return 'start';
  return clientY > tile.bottom - edge ? 'end' : null;
}
