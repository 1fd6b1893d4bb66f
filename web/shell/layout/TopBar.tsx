import { useEffect, useRef, useState, type ReactNode } from 'react';
import { useHideOnScroll } from './useHideOnScroll';

/** A component of its own, because it re-renders while phones scroll the page. */
export function TopBar({ children }: { children: ReactNode }) {
  const element = useRef<HTMLDivElement>(null);
  const [height, setHeight] = useState(56);
  const { isVisible, isMobile, hiddenPx, navbarHeight } = useHideOnScroll(height);

  useEffect(() => {
    if (!isMobile || !element.current) return;
    const observer = new ResizeObserver(([entry]) => {
      if (entry && entry.contentRect.height > 0) setHeight(entry.contentRect.height);
    });
    observer.observe(element.current);
    return () => observer.disconnect();
  }, [isMobile]);

  // Hides the bar as far as the page has scrolled. The page moves up with it.
  const style = isMobile && {
    transform: `translateY(${-hiddenPx}px)`,
    marginBottom: -hiddenPx,
    opacity: 1 - hiddenPx / (navbarHeight || 1),
    pointerEvents: isVisible ? undefined : ('none' as const),
  };
  return (
    <div className="top-bar" ref={element} style={style || undefined}>
      {children}
    </div>
  );
}
