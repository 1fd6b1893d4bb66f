import { useEffect, useRef, useState, type ReactNode } from 'react';
import { useHideOnScroll } from './useHideOnScroll';

/** On phones it re-renders while the user scrolls. As a component of its own, it doesn't re-render the page. */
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

  // Moves the bar out of view as far as the user scrolls down. The page below moves up with it.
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
