import { memo, useEffect, useState, type ReactNode } from 'react';
import { lighten } from '../pictures/colour';
import type { ElementRef } from './pageProps';
import './StickyPageHeader.css';

export type StickyPageHeaderProps = {
  /** The page's colour. */
  color: string;
  /** Of the bar, where it is not a shade of the page's. */
  barColor?: string;
  children?: ReactNode;
  /** What scrolls. */
  container?: ElementRef;
  /** What the bar is as wide as. */
  sectionContainer?: ElementRef;
  /** Shows the children only once the page has scrolled far enough. */
  hiddenContent?: boolean;
  /** How far that is, in pixels. */
  activeHeider?: number;
};

/** A bar that comes over the top of a page which has scrolled. */
export const StickyPageHeader = memo(function StickyPageHeader({
  color,
  barColor = lighten(color, -4),
  children,
  container,
  sectionContainer,
  hiddenContent = false,
  activeHeider = 100,
}: StickyPageHeaderProps) {
  const isActive = useIsScrolledPast(container, activeHeider);
  const place = usePlace(container, sectionContainer, isActive);
  return (
    <div className={`sticky-page-header ${hiddenContent ? 'is-bar-only' : ''}`} style={{ color }}>
      <div
        className={`nav-header ${isActive ? 'active' : ''}`}
        style={{ ...place, backgroundColor: isActive ? barColor : undefined }}
      >
        <div className="nav-header-content">{(isActive || !hiddenContent) && children}</div>
      </div>
    </div>
  );
});

function useIsScrolledPast(container: ElementRef | undefined, offset: number) {
  const [isPast, setIsPast] = useState(false);
  useEffect(() => {
    const element = container?.current;
    if (!element) return;
    const look = () => setIsPast(element.scrollTop > offset);
    look();
    element.addEventListener('scroll', look, { passive: true });
    return () => element.removeEventListener('scroll', look);
  }, [container, offset]);
  return isPast;
}

/** Keeps the fixed bar at the top of what scrolls and as wide as the section; looks anew when it appears. */
function usePlace(container: ElementRef | undefined, section: ElementRef | undefined, isActive: boolean) {
  const [place, setPlace] = useState<{ top?: number; width: number | string }>({ width: '100%' });
  useEffect(() => {
    const measure = () =>
      setPlace({
        top: container?.current?.getBoundingClientRect().top,
        width: section?.current?.clientWidth || '100%',
      });
    const observer = new ResizeObserver(measure);
    for (const element of [container?.current, section?.current]) if (element) observer.observe(element);
    return () => observer.disconnect();
  }, [container, section, isActive]);
  return place;
}
