import type { KeyboardEvent, ReactNode, SyntheticEvent } from 'react';

const stop = (event: SyntheticEvent) => event.stopPropagation();

/** Menus and dialogs listen for these two at the window. */
const stopKey = (event: KeyboardEvent) => {
  if (event.key !== 'Escape' && event.key !== 'Tab') event.stopPropagation();
};

/**
 * Around menus and dialogs that belong to a row or card: they are drawn elsewhere, yet React hands their
 * events on to it, and a press on "Save" would open its page.
 */
export const EventFence = ({ children }: { children: ReactNode }) => (
  <span
    role="presentation"
    style={{ display: 'contents' }}
    onClick={stop}
    onDoubleClick={stop}
    onMouseDown={stop}
    onPointerDown={stop}
    onKeyDown={stopKey}
    onContextMenu={stop}
  >
    {children}
  </span>
);
