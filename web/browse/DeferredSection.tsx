import { useEffect, useRef, useState, type CSSProperties, type ReactNode } from 'react';
import { watchVisibility } from '../kit/screen/watchVisibility';

type DeferredSectionProps = {
  children: ReactNode;
  /** How far from the visible area the section is still drawn. */
  rootMargin?: string;
  /** Kept free until then, in pixels. */
  minHeight?: number;
  fallback?: ReactNode;
  className?: string;
  style?: CSSProperties;
  fullWidth?: boolean;
};

/** Draws its children once it comes near the visible area. */
export function DeferredSection({
  children,
  rootMargin = '600px 0px',
  minHeight = 160,
  fallback = null,
  className,
  style,
  fullWidth = false,
}: DeferredSectionProps) {
  const box = useRef<HTMLDivElement>(null);
  const [isVisible, setIsVisible] = useState(() => typeof IntersectionObserver === 'undefined');

  useEffect(() => {
    if (isVisible || !box.current) return;
    return watchVisibility(box.current, rootMargin, () => setIsVisible(true));
  }, [isVisible, rootMargin]);

  const size = { width: fullWidth ? '100%' : undefined, minHeight: isVisible ? undefined : minHeight };
  return (
    <div ref={box} className={className} style={{ ...size, ...style }}>
      {isVisible ? children : fallback}
    </div>
  );
}
