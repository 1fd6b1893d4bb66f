import { startTransition, useDeferredValue, useEffect, useRef, useState, type ReactNode } from 'react';
import { watchVisibility } from '../../kit/screen/watchVisibility';

type NearViewProps = {
  /** Renders the content even if it is far from the view, for short lists. */
  isShortList: boolean;
  /** Renders the content in the first frame, because it is in view. */
  isFirst: boolean;
  /** Estimated height of the content, in pixels. */
  height: number;
  children: ReactNode;
};

/** Content is rendered when it is this close to the view. */
const MARGIN = '800px 0px';

/** Empty elements near the view, with the functions that render their content. */
const waiting = new Map<Element, () => void>();
const rendering = new Set<Element>();

function distanceFromView(element: Element) {
  const { top, bottom } = element.getBoundingClientRect();
  return Math.max(0, top - innerHeight, -bottom);
}

/** Renders everything in view first, then one element at a time, so that scrolling stays smooth. */
function renderNext() {
  if (rendering.size > 0) return;
  const places = [...waiting]
    .map(([element, draw]) => ({ element, draw, distance: distanceFromView(element) }))
    .sort((a, b) => a.distance - b.distance);
  const inView = places.filter(({ distance }) => distance === 0);
  const next = inView.length > 0 ? inView : places.slice(0, 1);
  for (const { element } of next) rendering.add(element);
  startTransition(() => next.forEach(({ draw }) => draw()));
}

/** Called when an element has its content or is unmounted. */
function endRendering(element: Element) {
  waiting.delete(element);
  if (!rendering.delete(element) || rendering.size > 0) return;
  requestAnimationFrame(renderNext);
}

/** Renders its content only when it comes near the view, because an account may have hundreds of locations. */
export function NearView({ isShortList, isFirst, height, children }: NearViewProps) {
  const box = useRef<HTMLDivElement>(null);
  const [wasNear, setWasNear] = useState(false);
  // Deferred: after a change of the filters, the locations in view are rendered first.
  const rendersAll = useDeferredValue(isShortList, false);
  const isRendered = isFirst || wasNear || rendersAll;
  useEffect(() => {
    const element = box.current;
    if (isRendered || !element || typeof IntersectionObserver === 'undefined') return undefined;
    const arrive = () => {
      waiting.set(element, () => setWasNear(true));
      requestAnimationFrame(renderNext);
    };
    const stop = watchVisibility(element, MARGIN, arrive, () => void waiting.delete(element));
    return () => {
      stop();
      endRendering(element);
    };
  }, [isRendered]);
  return (
    <div
      ref={box}
      className={`near-view ${isRendered ? 'is-drawn' : ''}`}
      style={{ height: isRendered ? undefined : height, containIntrinsicHeight: `auto ${height}px` }}
    >
      {isRendered && children}
    </div>
  );
}
