import { useEffect, useEffectEvent, useRef, type KeyboardEvent, type ReactNode } from 'react';
import { startRowDrag } from './rowDrag';
import './DragList.css';

type DragListProps = {
  /** Selector of the rows. */
  item: string;
  /** Gets the index of the row before and after the move. */
  onMove: (from: number, to: number) => void;
  className?: string;
  children: ReactNode;
};

const CONTROLS = 'button, a, input, textarea, select, [role="button"], [data-no-drag]';

/**
 * Rows that the user can reorder: by dragging, on touch screens after a long press, or with Alt and an arrow key on the
 * focused row. During a drag the rows stay in place, and a line shows where the row will be dropped.
 */
export function DragList({ item, onMove, className = '', children }: DragListProps) {
  const list = useRef<HTMLDivElement>(null);
  const line = useRef<HTMLDivElement>(null);

  const findRow = (target: EventTarget | null) =>
    target instanceof Element ? target.closest<HTMLElement>(item) : null;
  const findRows = () => [...(list.current?.querySelectorAll<HTMLElement>(item) ?? [])];

  const press = useEffectEvent((event: PointerEvent) => {
    const row = findRow(event.target);
    const hasModifier = event.ctrlKey || event.metaKey || event.shiftKey || event.altKey;
    if (!row || !list.current || !line.current || event.button !== 0 || hasModifier) return;
    if (event.target instanceof Element && isControl(event.target, row)) return;
    return startRowDrag(event, {
      list: list.current,
      line: line.current,
      row,
      findRows,
      onMove,
    });
  });

  useEffect(() => {
    const element = list.current;
    if (!element) return;
    let stop: (() => void) | undefined;
    const start = (event: PointerEvent) => {
      stop?.();
      stop = press(event);
    };
    // Registered from the start: a listener that is added during a touch can't prevent scrolling any more.
    const holdPage = (event: TouchEvent) => {
      if (element.classList.contains('is-dragging')) event.preventDefault();
    };
    element.addEventListener('pointerdown', start);
    element.addEventListener('touchmove', holdPage, { passive: false });
    return () => {
      element.removeEventListener('pointerdown', start);
      element.removeEventListener('touchmove', holdPage);
      stop?.();
    };
  }, []);

  const pressKey = (event: KeyboardEvent) => {
    const step = { ArrowUp: -1, ArrowDown: 1 }[event.key];
    const row = findRow(event.target);
    if (!event.altKey || !step || !row) return;
    event.preventDefault();
    const rows = findRows();
    const from = rows.indexOf(row);
    if (!rows[from + step]) return;
    onMove(from, from + step);
    requestAnimationFrame(() => row.scrollIntoView({ block: 'nearest' }));
  };

  return (
    <div
      ref={list}
      role="presentation"
      className={`drag-list ${className}`}
      onKeyDown={pressKey}
      // The keys work on every focusable element of a row. Focus events of a row's menu also arrive here, because React
      // events bubble through portals: `findRow` excludes them.
      onFocus={({ target }) =>
        findRow(target) && target.setAttribute('aria-keyshortcuts', 'Alt+ArrowUp Alt+ArrowDown')
      }
      // Otherwise dragging a picture would start the browser's own drag and drop, and end ours.
      onDragStart={event => event.preventDefault()}
    >
      {children}
      <div ref={line} className="drag-line" hidden />
    </div>
  );
}

/** Whether the target is a control inside the row. The row itself may be a button, too. */
function isControl(target: Element, row: HTMLElement) {
  const control = target.closest(CONTROLS);
  return control !== null && control !== row && row.contains(control);
}
