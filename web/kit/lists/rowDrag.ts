import { startDrag, type Point } from './startDrag';

type RowDrag = {
  list: HTMLElement;
  /** Shows where the row would go. */
  line: HTMLElement;
  row: HTMLElement;
  /** Called on every move, because the list may change during the drag. */
  findRows: () => HTMLElement[];
  onMove: (from: number, to: number) => void;
};

/** Drags a row to another place in its list. Returns a function that cancels it. */
export function startRowDrag(
  press: PointerEvent,
  { list, line, row, findRows, onMove }: RowDrag,
): () => void {
  const mark = (isDragging: boolean) => {
    list.classList.toggle('is-dragging', isDragging);
    row.classList.toggle('is-dragged', isDragging);
  };
  return startDrag(press, list, {
    onMove(point) {
      mark(true);
      const { from, to, lineAt } = findTarget(findRows(), row, point);
      line.hidden = from === to;
      line.style.top = `${lineAt - list.getBoundingClientRect().top}px`;
    },
    onDrop(point) {
      const { from, to } = findTarget(findRows(), row, point);
      if (from !== to) onMove(from, to);
    },
    onEnd() {
      mark(false);
      line.hidden = true;
    },
  });
}

function findTarget(rows: HTMLElement[], row: HTMLElement, { clientY }: Point) {
  const boxes = rows.map(each => each.getBoundingClientRect());
  const from = rows.indexOf(row);
  const below = boxes.findIndex(({ top, height }) => clientY < top + height / 2);
  const gap = below < 0 ? rows.length : below;
  return {
    from,
    // If the row was removed during the drag, `from` is -1, and nothing moves.
    to: from < 0 ? from : gap > from ? gap - 1 : gap,
    lineAt: boxes[gap]?.top ?? boxes.at(-1)?.bottom ?? 0,
  };
}
