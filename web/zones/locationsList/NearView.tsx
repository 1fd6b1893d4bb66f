import { startTransition, useDeferredValue, useEffect, useRef, useState, type ReactNode } from 'react';
import { watchArrival } from '../../kit/base/screen/watchArrival';

type NearViewProps = {
  /** One of a few, which are drawn wherever they are. */
  isAlways: boolean;
  /** Drawn at once, because it will be in view. */
  isFirst: boolean;
  /** About the height of the content, in pixels. */
  height: number;
  children: ReactNode;
};

/** So far from the view its content is drawn. */
const MARGIN = '800px 0px';

const waiting: (() => void)[] = [];

/** One a frame, so that a row of them that comes near never holds up the scrolling. */
function drawInTurn(draw: () => void) {
  if (waiting.push(draw) === 1) requestAnimationFrame(drawNext);
}

function drawNext() {
  startTransition(waiting.shift() ?? (() => {}));
  if (waiting.length > 0) requestAnimationFrame(drawNext);
}

/** An account may have hundreds of locations: until one comes near the view, it only keeps its place. */
export function NearView({ isAlways, isFirst, height, children }: NearViewProps) {
  const box = useRef<HTMLDivElement>(null);
  const [wasNear, setWasNear] = useState(false);
  // A filter answers with what it leaves in view.
  const isTimeForOthers = useDeferredValue(isAlways, false);
  const isDrawn = isFirst || wasNear || isTimeForOthers;
  useEffect(() => {
    const element = box.current;
    if (isDrawn || !element || typeof IntersectionObserver === 'undefined') return undefined;
    return watchArrival(element, MARGIN, () => drawInTurn(() => setWasNear(true)));
  }, [isDrawn]);
  return (
    <div
      ref={box}
      className={`near-view ${isDrawn ? 'is-drawn' : ''}`}
      style={{ height: isDrawn ? undefined : height, containIntrinsicHeight: `auto ${height}px` }}
    >
      {isDrawn && children}
    </div>
  );
}
