import { useEffect, useRef, useState, type ReactNode } from 'react';
import { ANCHORS } from '../../core/anchors';

type NearViewProps = {
  /** One of a few, which are drawn wherever they are. */
  isAlways: boolean;
  /** Drawn from the start, because it will be in view. */
  isFirst: boolean;
  /** About the height of the content, in pixels. */
  height: number;
  children: ReactNode;
};

/** So far from the view its content is drawn. */
const MARGIN = '800px 0px';

/** An account may have hundreds of locations: those far from the view only keep their place. */
export function NearView({ isAlways, isFirst, height, children }: NearViewProps) {
  const box = useRef<HTMLDivElement>(null);
  const [isNear, setIsNear] = useState(isFirst);
  const [lastHeight, setLastHeight] = useState(height);
  useEffect(() => {
    const element = box.current;
    if (isAlways || !element || typeof IntersectionObserver === 'undefined') return undefined;
    const observer = new IntersectionObserver(
      entries => {
        const isIntersecting = entries.at(-1)?.isIntersecting ?? true;
        if (!isIntersecting && element.offsetHeight) setLastHeight(element.offsetHeight);
        setIsNear(isIntersecting);
      },
      // The margin counts only around the element that scrolls.
      { rootMargin: MARGIN, root: element.closest(`#${ANCHORS.mainScrollContainer}`) },
    );
    observer.observe(element);
    return () => observer.disconnect();
  }, [isAlways]);
  const isDrawn = isAlways || isNear;
  return (
    <div ref={box} style={{ height: isDrawn ? undefined : lastHeight }}>
      {isDrawn && children}
    </div>
  );
}
