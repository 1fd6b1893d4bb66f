import { useLayoutEffect, useRef, type ReactNode } from 'react';
import './AnimatedDropdown.css';

/** Animates the height when the list inside grows or shrinks. */
export function AnimatedDropdown({ children }: { children: ReactNode }) {
  const outer = useRef<HTMLDivElement>(null);
  const inner = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (!inner.current || !('ResizeObserver' in window)) return;
    const observer = new ResizeObserver(([entry]) => {
      const height = Math.ceil(entry?.contentRect.height ?? 0);
      if (height && outer.current) outer.current.style.height = `${height}px`;
    });
    observer.observe(inner.current);
    return () => observer.disconnect();
  }, []);
  return (
    <div ref={outer} className="animated-dropdown-wrapper">
      <div ref={inner} className="animated-dropdown-wrapper__inner">
        {children}
      </div>
    </div>
  );
}
