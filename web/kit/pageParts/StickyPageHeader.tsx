import { memo, useEffect, useState, type ReactNode } from 'react';
import { lighten } from '../pictures/colour';
import type { ElementRef } from './pageProps';
import './StickyPageHeader.css';

export type StickyPageHeaderProps = {
  /** The page's colour. */
  color: string;
  /** Background of the bar. Default: a slightly darker `color`. */
  barColor?: string;
  children?: ReactNode;
  /** The scroll container of the page. */
  container?: ElementRef;
  /** The bar is as wide as this element. */
  sectionContainer?: ElementRef;
  /** Shows the children only once the page has scrolled far enough. */
  hiddenContent?: boolean;
  /** The scroll position from which the bar is active, in pixels. */
  activeHeider?: number;
};

/** Keeps its children at the top while the page scrolls, on a bar that appears behind them. Hidden on phones. */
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

/**
 * Returns the position of the fixed bar: at the top of the scroll container, and as wide as the section. It is measured
 * again when the bar appears.
 */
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
