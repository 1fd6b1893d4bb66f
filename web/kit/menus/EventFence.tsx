import type { KeyboardEvent, ReactNode } from 'react';
import { stopEvent } from '../screen/stopEvent';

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
    onClick={stopEvent}
    onDoubleClick={stopEvent}
    onMouseDown={stopEvent}
    onPointerDown={stopEvent}
    onKeyDown={stopKey}
    onContextMenu={stopEvent}
  >
    {children}
  </span>
);
