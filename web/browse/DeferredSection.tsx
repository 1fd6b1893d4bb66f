import { useEffect, useRef, useState, type CSSProperties, type ReactNode } from 'react';
import { watchVisibility } from '../kit/screen/watchVisibility';

type DeferredSectionProps = {
  children: ReactNode;
  /** The section renders at this distance from the viewport, see `IntersectionObserver`. */
  rootMargin?: string;
  /** Height in pixels until the children are rendered. */
  minHeight?: number;
  fallback?: ReactNode;
  className?: string;
  style?: CSSProperties;
  fullWidth?: boolean;
};

/** Renders its children when it comes near the viewport. */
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
