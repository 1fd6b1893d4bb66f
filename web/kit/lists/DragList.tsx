import { useEffect, useEffectEvent, useRef, type KeyboardEvent, type ReactNode } from 'react';
import { startRowDrag } from './rowDrag';
import './DragList.css';

type DragListProps = {
  /** Selector of the rows. */
  item: string;
  /** Both are places in the list as it stands. */
  onMove: (from: number, to: number) => void;
  className?: string;
  children: ReactNode;
};

const CONTROLS = 'button, a, input, textarea, select, [role="button"], [data-no-drag]';

/**
 * Rows that the user sorts: by dragging, on touch screens after a long press, or with Alt and an arrow key
 * on the focused row. The rows stay where they are meanwhile; a line shows where the dragged one would go.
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
    // Here from the start: one that comes during a touch can no longer keep the page from scrolling.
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
      // Whatever has the focus in a row, the keys move it. An open menu lies elsewhere.
      onFocus={({ target }) =>
        findRow(target) && target.setAttribute('aria-keyshortcuts', 'Alt+ArrowUp Alt+ArrowDown')
      }
      // The browser's own dragging of pictures would end ours.
      onDragStart={event => event.preventDefault()}
    >
      {children}
      <div ref={line} className="drag-line" hidden />
    </div>
  );
}

/** Buttons of a row keep their presses; the row itself may be one. */
function isControl(target: Element, row: HTMLElement) {
  const control = target.closest(CONTROLS);
  return control !== null && control !== row && row.contains(control);
}
