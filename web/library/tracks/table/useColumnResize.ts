/*
 * Turns a pointer drag into column widths. While the pointer moves, the widths exist only as a
 * preview laid over the given ones; the caller hears of them once, on release. Each drag has its
 * own `end`, which the ref keeps so that a new drag or unmounting can stop it.
 */
import { useEffect, useMemo, useRef, useState, type PointerEvent } from 'react';
import { resizeColumns } from './columnRules';
import type { AnyColumn, ColumnWidths, TableView } from './songsTableTypes';

type ColumnResize = {
  /** The visible columns. */
  columns: readonly AnyColumn[];
  widths: ColumnWidths;
  view: TableView | undefined;
  onResized: (widths: ColumnWidths) => void;
};

/** Resizes columns while the user drags the edge of a column header. */
export function useColumnResize({ columns, widths, view, onResized }: ColumnResize) {
  const [preview, setPreview] = useState<ColumnWidths | null>(null);
  const stop = useRef<(() => void) | undefined>(undefined);
  useEffect(() => () => stop.current?.(), []);

  const startResize = (key: string, event: PointerEvent) => {
    if (event.button !== 0) return;
    event.preventDefault(); // otherwise the drag would select text
    stop.current?.();
    const startX = event.clientX;
    const listening = new AbortController();
    const options = { signal: listening.signal };
    let frame = 0;
    // Measures from the start of the drag with the widths of that moment, so nothing adds up: from
    // 300, moves to 320 and 290 give distances of 20 and -10.
    const widthsAt = ({ clientX }: { clientX: number }) =>
      resizeColumns({ columns, widths, view, key, distance: clientX - startX });
    const end = () => {
      cancelAnimationFrame(frame);
      listening.abort();
      setPreview(null);
    };
    const follow = (move: globalThis.PointerEvent) => {
      // Several moves within one frame cause only one render, with the last position.
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(() => setPreview(widthsAt(move)));
    };
    const drop = (release: globalThis.PointerEvent) => {
      // Cancels the waiting frame, which could otherwise bring the preview back after the drop.
      end();
      onResized(widthsAt(release));
    };
    addEventListener('pointermove', follow, options);
    addEventListener('pointerup', drop, options);
    // A cancelled drag drops the preview without reporting widths.
    addEventListener('pointercancel', end, options);
    stop.current = end;
  };

  const columnWidths = useMemo(() => (preview ? { ...widths, ...preview } : widths), [widths, preview]);
  return { columnWidths, startResize };
}
