import { useRef, type KeyboardEvent, type PointerEvent } from 'react';

/** A panel is either closed, or between its smallest and its largest size. */
type Sizes = { closed: number; min: number; max: number };

type PanelEdgeProps = {
  label: string;
  /** The side of the page where the panel is. */
  side: 'left' | 'right';
  size: number;
  sizes: Sizes;
  className: string;
  onMove: (size: number) => void;
  onRelease: (size: number) => void;
};

/** Closes a panel that has been dragged more than half of the way from its smallest size to the closed one. */
function fit(size: number, { closed, min, max }: Sizes) {
  return size < (closed + min) / 2 ? closed : Math.min(Math.max(size, min), max);
}

function findSizeByKey(key: string, size: number, { closed, min, max }: Sizes, side: 'left' | 'right') {
  const stops = [closed, min, (min + max) / 2, max];
  switch (key) {
    case 'ArrowLeft':
    case 'ArrowRight':
      return (key === 'ArrowRight') === (side === 'left')
        ? stops.find(stop => stop > size)
        : stops.findLast(stop => stop < size);
    case 'Home':
      return closed;
    case 'End':
      return max;
    case 'Enter':
      return size > closed ? closed : min;
    default:
      return undefined;
  }
}

/** The handle between the page and a side panel. Dragging or the arrow keys resize the panel. */
export function PanelEdge({ label, side, size, sizes, className, onMove, onRelease }: PanelEdgeProps) {
  const drag = useRef<{ from: number; size: number; perPixel: number; now: number }>(null);

  const start = (event: PointerEvent<HTMLDivElement>) => {
    const { currentTarget: edge, clientX, pointerId, button } = event;
    const panel = side === 'left' ? edge.previousElementSibling : edge.nextElementSibling;
    const width = panel?.getBoundingClientRect().width;
    if (!width || button !== 0) return;
    edge.setPointerCapture(pointerId);
    edge.focus({ preventScroll: true });
    drag.current = { from: clientX, size, perPixel: (side === 'left' ? size : -size) / width, now: size };
    onMove(size);
  };
  const move = ({ clientX }: PointerEvent) => {
    const { current } = drag;
    if (!current) return;
    current.now = fit(current.size + (clientX - current.from) * current.perPixel, sizes);
    onMove(current.now);
  };
  const end = () => {
    if (drag.current) onRelease(drag.current.now);
    drag.current = null;
  };
  const press = (event: KeyboardEvent) => {
    const next = findSizeByKey(event.key, size, sizes, side);
    if (next === undefined) return;
    event.preventDefault();
    onMove(next);
    onRelease(next);
  };

  return (
    <div
      className={`resize-handler ${className}`}
      role="separator"
      aria-label={label}
      aria-orientation="vertical"
      aria-valuemin={sizes.closed}
      aria-valuemax={sizes.max}
      aria-valuenow={size}
      tabIndex={0} // oxlint-disable-line jsx-a11y/no-noninteractive-tabindex -- a separator that moves is a control
      onPointerDown={start}
      onMouseDown={event => event.preventDefault()} // otherwise the browser drags the selected text
      onPointerMove={move}
      onLostPointerCapture={end}
      onKeyDown={press}
    />
  );
}
