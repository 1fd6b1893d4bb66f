import { startTransition, useDeferredValue, useEffect, useRef, useState, type ReactNode } from 'react';
import { watchArrival } from '../../kit/screen/watchArrival';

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

/** Places near the view that are still empty, and what draws them. */
const waiting = new Map<Element, () => void>();
const underWay = new Set<Element>();

function distanceFromView(element: Element) {
  const { top, bottom } = element.getBoundingClientRect();
  return Math.max(0, top - innerHeight, -bottom);
}

/** First all that are in view, then one after the other, so that those to come never hold up the scrolling. */
function drawNext() {
  if (underWay.size > 0) return;
  const places = [...waiting]
    .map(([element, draw]) => ({ element, draw, distance: distanceFromView(element) }))
    .sort((a, b) => a.distance - b.distance);
  const inView = places.filter(({ distance }) => distance === 0);
  const next = inView.length > 0 ? inView : places.slice(0, 1);
  for (const { element } of next) underWay.add(element);
  startTransition(() => next.forEach(({ draw }) => draw()));
}

/** It is drawn, or gone. */
function forget(element: Element) {
  waiting.delete(element);
  if (!underWay.delete(element) || underWay.size > 0) return;
  requestAnimationFrame(drawNext);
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
    const arrive = () => {
      waiting.set(element, () => setWasNear(true));
      requestAnimationFrame(drawNext);
    };
    const stop = watchArrival(element, MARGIN, arrive, () => void waiting.delete(element));
    return () => {
      stop();
      forget(element);
    };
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
