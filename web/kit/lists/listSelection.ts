import { useEffect, useEffectEvent, useMemo, useRef, useState, type MouseEvent } from 'react';
import { ANCHOR_CLASSES, TRACK_ROW_INDEX } from '../../core/pages/anchors';
import { toggled } from './toggled';

const CONTROLS = 'a, button, input, textarea, label, [role="menu"], [role="dialog"]';

/** The list that was used last: it gets the arrow keys and Enter while nothing has the focus. */
let keyOwner: symbol | null = null;

/**
 * Selection of rows by mouse and keyboard. Every row carries its index in `data-track-row-index`, and
 * `listRef` belongs on an element around them.
 */
export function useListSelection<T>(items: readonly T[], getItemId: (item: T) => string) {
  const [selectedIds, setSelectedIds] = useState<string[]>([]);
  // Ids, because indexes change when rows above are added or removed.
  const anchorId = useRef<string | null>(null);
  const cursorId = useRef<string | null>(null);
  const listRef = useRef<HTMLDivElement>(null);
  const focused = useRef<Element | null>(null);
  const frame = useRef(0);
  const [token] = useState(() => Symbol('list'));

  const indexOf = (id: string | null) => items.findIndex(item => getItemId(item) === id);

  const select = (index: number, id: string, mode: 'one' | 'range' | 'toggle') => {
    const anchor = indexOf(anchorId.current);
    cursorId.current = id;
    if (mode === 'range' && anchor >= 0) {
      const range = items.slice(Math.min(anchor, index), Math.max(anchor, index) + 1);
      return setSelectedIds(range.map(getItemId));
    }
    anchorId.current = id;
    if (mode !== 'toggle') return setSelectedIds([id]);
    setSelectedIds(ids => toggled(ids, id));
  };

  const handleSelection = (event: MouseEvent, index: number, id: string) => {
    if (event.button !== 0) return;
    keyOwner = token;
    cancelAnimationFrame(frame.current);
    select(index, id, event.shiftKey ? 'range' : event.ctrlKey || event.metaKey ? 'toggle' : 'one');
  };

  const clearSelection = () => {
    cancelAnimationFrame(frame.current);
    anchorId.current = null;
    cursorId.current = null;
    setSelectedIds([]);
  };

  const activate = (event: KeyboardEvent, list: HTMLElement) => {
    const control = event.target instanceof Element && event.target.closest('button, a, [role="button"]');
    const row = findTrackRow(list, indexOf(cursorId.current));
    // Enter on another button of the row clicks that button.
    if (!row || (control && control !== focused.current)) return;
    event.preventDefault();
    activateTrackRow(row);
  };

  const move = (event: KeyboardEvent, list: HTMLElement, step: 1 | -1) => {
    event.preventDefault();
    const last = items.length - 1;
    // The user may have moved the focus to another row with Tab.
    const row = event.target !== focused.current && findRowAround(event.target, list);
    if (row) {
      const item = items[Number(row.getAttribute(TRACK_ROW_INDEX))];
      const id = item === undefined ? null : getItemId(item);
      if (id !== cursorId.current) anchorId.current = cursorId.current = id;
    }
    const cursor = indexOf(cursorId.current);
    const start = step === 1 ? 0 : last;
    const next = cursor < 0 ? start : Math.min(last, Math.max(0, cursor + step));
    const item = items[next];
    if (next === cursor || item === undefined) return;
    select(next, getItemId(item), event.shiftKey ? 'range' : 'one');
    const show = () => {
      scrollRowIntoView(list, next);
      focused.current = focusTrackRow(findTrackRow(list, next)) ?? focused.current;
    };
    show();
    // `VirtualList` renders the row only after scrolling there.
    cancelAnimationFrame(frame.current);
    frame.current = requestAnimationFrame(show);
  };

  const press = useEffectEvent((event: KeyboardEvent) => {
    const list = listRef.current;
    if (!list || items.length === 0 || !isForList(event, list, token)) return;
    keyOwner = token;
    if (event.key === 'Escape' && selectedIds.length > 0) clearSelection();
    if (event.key === 'Enter') activate(event, list);
    if (event.key === 'ArrowDown') move(event, list, 1);
    if (event.key === 'ArrowUp') move(event, list, -1);
  });

  /**
   * A click outside the list clears the selection, but not a click on a button, menu or dialog: these may use the
   * selection.
   */
  const clickBeside = useEffectEvent(({ target }: Event) => {
    if (selectedIds.length === 0 || !(target instanceof Element)) return;
    if (!listRef.current?.contains(target) && !target.closest(CONTROLS)) clearSelection();
  });

  useEffect(() => {
    const stop = new AbortController();
    const { signal } = stop;
    document.addEventListener('keydown', event => press(event), { signal });
    document.addEventListener('click', event => clickBeside(event), { signal });
    return () => {
      stop.abort();
      cancelAnimationFrame(frame.current);
      if (keyOwner === token) keyOwner = null;
    };
  }, [token]);

  const selectedIdsSet = useMemo(() => new Set(selectedIds), [selectedIds]);
  const isSelected = (index: number) => {
    const item = items[index];
    return item !== undefined && selectedIdsSet.has(getItemId(item));
  };
  const isRangeEdge = (id: string, neighbour: number) =>
    selectedIds.length > 1 && selectedIdsSet.has(id) && !isSelected(neighbour);

  return {
    listRef,
    selectedIds,
    selectedIdsSet,
    handleSelection,
    clearSelection,
    isRangeStart: (index: number, id: string) => isRangeEdge(id, index - 1),
    isRangeEnd: (index: number, id: string) => isRangeEdge(id, index + 1),
  };
}

/** Whether a key is meant for this list. If nothing has the focus, keys are meant for the list that was used last. */
function isForList({ target, defaultPrevented, altKey }: KeyboardEvent, list: HTMLElement, token: symbol) {
  if (defaultPrevented || altKey || !(target instanceof Node) || isEditableElement(target)) return false;
  if (list.contains(target)) return true;
  // After a click, an element around the list may have the focus.
  const isNowhere = target.contains(list) && list.getClientRects().length > 0;
  return isNowhere && (keyOwner === null || keyOwner === token);
}

const isEditableElement = (target: EventTarget | null) =>
  target instanceof HTMLElement &&
  (/^(input|textarea|select)$/i.test(target.tagName) || target.isContentEditable);

const findTrackRow = (list: HTMLElement, index: number) =>
  list.querySelector<HTMLElement>(`[${TRACK_ROW_INDEX}="${index}"]`);

function findRowAround(target: EventTarget | null, list: HTMLElement) {
  const row = target instanceof Element ? target.closest(`[${TRACK_ROW_INDEX}]`) : null;
  return list.contains(row) ? row : null;
}

export function findScrollableAncestor(element: Element): HTMLElement | null {
  for (let parent = element.parentElement; parent; parent = parent.parentElement) {
    const canScroll = /auto|scroll|overlay/.test(getComputedStyle(parent).overflowY);
    if (canScroll && parent.scrollHeight > parent.clientHeight) return parent;
  }
  return null;
}

/**
 * Returns the position of the row. If it isn't rendered, this is calculated: all rows of a virtual list are equally
 * high.
 */
function findRowBox(list: HTMLElement, index: number) {
  const row = findTrackRow(list, index) ?? list.querySelector<HTMLElement>(`[${TRACK_ROW_INDEX}]`);
  if (!row) return null;
  const { top, height } = row.getBoundingClientRect();
  const away = (index - Number(row.getAttribute(TRACK_ROW_INDEX))) * height;
  return { row, top: top + away, bottom: top + away + height };
}

function scrollRowIntoView(list: HTMLElement, index: number): void {
  const box = findRowBox(list, index);
  const container = box && findScrollableAncestor(box.row);
  if (!container) return;
  const view = container.getBoundingClientRect();
  const top = view.top + coveredHeight(view);
  if (box.top < top) container.scrollTop -= top - box.top;
  else if (box.bottom > view.bottom) container.scrollTop += box.bottom - view.bottom;
}

/** Returns the height of the sticky headers of page and table, which cover the first rows. */
function coveredHeight(view: DOMRect) {
  let covered = 0;
  for (const name of [ANCHOR_CLASSES.navHeader, ANCHOR_CLASSES.stuckHeader]) {
    for (const header of document.getElementsByClassName(name)) {
      const { left, right, top, bottom } = header.getBoundingClientRect();
      const isOver = left < view.right && right > view.left && top <= view.top + covered + 4;
      if (isOver) covered = Math.max(covered, bottom - view.top);
    }
  }
  return covered;
}

/** Focuses the row if it is a button, otherwise the first focusable element in it. Returns the focused element. */
function focusTrackRow(row: HTMLElement | null): HTMLElement | null {
  const target = row?.matches('button')
    ? row
    : (row?.querySelector<HTMLElement>('button, [tabindex]') ?? row);
  target?.focus({ preventScroll: true });
  return target;
}

/** Rows play on a double click, on touch screens on a tap. */
function activateTrackRow(row: HTMLElement): void {
  const target = row.querySelector(`.${ANCHOR_CLASSES.queueSong}`) ?? row;
  const type = matchMedia('(pointer: coarse)').matches ? 'click' : 'dblclick';
  target.dispatchEvent(new MouseEvent(type, { bubbles: true, cancelable: true }));
}
