import { fireEvent, screen } from '@testing-library/react';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import type { ServedTrack } from '../../core/tracks/trackTypes';

// For tests of components that use the table of tracks.

export const song = (id: string, more: ServedTrack = {}) =>
  normalizeTrack({ id, title: `Song ${id}`, artistName: `Artist ${id}`, ...more });

export function findRow(title: string): HTMLElement {
  const row = screen.getByTitle(title).closest<HTMLElement>('.song-row');
  if (!row) throw new Error(`No row shows ${title}`);
  return row;
}

/** Fires the events of a double click with a mouse. */
export function doubleClick(target: Element) {
  fireEvent.mouseDown(target);
  fireEvent.click(target, { detail: 1 });
  fireEvent.click(target, { detail: 2 });
  fireEvent.doubleClick(target, { detail: 2 });
}
