/*
 * Copies the height of the content to its wrapper as a pixel value, since CSS cannot animate from
 * or to an automatic height. It does so only while the dialog is open and has finished opening.
 */
import { useLayoutEffect, useRef, type ReactNode } from 'react';
import './AnimatedModalBody.css';

type AnimatedModalBodyProps = {
  open: boolean;
  /** The modal has finished opening. */
  shown: boolean;
  children: ReactNode;
};

/** Animates the height of a dialog when its content changes. */
export function AnimatedModalBody({ open, shown, children }: AnimatedModalBodyProps) {
  const content = useRef<HTMLDivElement>(null);
  const isFollowing = open && shown;

  useLayoutEffect(() => {
    const inner = content.current;
    const outer = inner?.parentElement;
    if (!isFollowing || !inner || !outer) return;
    const follow = () => {
      // Hidden content measures 0; skipping that keeps the last real height.
      if (inner.offsetHeight > 0) outer.style.height = `${inner.offsetHeight}px`;
    };
    const observer = new ResizeObserver(follow);
    // Observing also reports the present size once, which sets the first height.
    observer.observe(inner);
    return () => observer.disconnect();
  }, [isFollowing]);

  return (
    <div className="animated-modal-body">
      <div ref={content}>{children}</div>
    </div>
  );
}
