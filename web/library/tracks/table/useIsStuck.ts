import { useEffect, useState, type RefObject } from 'react';

/** Whether the sticky header has left its place, which `mark` keeps. */
export function useIsStuck(header: RefObject<HTMLElement | null>, mark: RefObject<HTMLElement | null>) {
  const [isStuck, setIsStuck] = useState(false);
  useEffect(() => {
    const topOf = ({ current }: RefObject<HTMLElement | null>) => current?.getBoundingClientRect().top ?? 0;
    const look = () => setIsStuck(topOf(header) > topOf(mark) + 0.5);
    look();
    // Whatever scrolls: scrolling is told to its own element only, but every parent can listen on the way down.
    addEventListener('scroll', look, { capture: true, passive: true });
    return () => removeEventListener('scroll', look, { capture: true });
  }, [header, mark]);
  return isStuck;
}
