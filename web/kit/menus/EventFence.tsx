import type { KeyboardEvent, ReactNode } from 'react';
import { stopEvent } from '../screen/stopEvent';

/** Escape and Tab pass, because menus and dialogs listen for them on `window`. */
const stopKey = (event: KeyboardEvent) => {
  if (event.key !== 'Escape' && event.key !== 'Tab') event.stopPropagation();
};

/** React events bubble through portals: without this, "Save" in the dialog of a row would also open the row's page. */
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
