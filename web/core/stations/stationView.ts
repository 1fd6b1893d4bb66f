import type { ViewMode } from '../library/libraryTypes';

const KEY = 'orvalia:station-view';
const VIEWS: readonly ViewMode[] = ['LIST', 'COMPACT', 'GRID'];

export function readStationView(): ViewMode {
  try {
    const stored = localStorage.getItem(KEY);
    return VIEWS.find(view => view === stored) ?? 'GRID';
  } catch {
    return 'GRID';
  }
}

export function saveStationView(view: ViewMode): void {
  try {
    localStorage.setItem(KEY, view);
  } catch {
    // A storage that is full or switched off costs only the memory of the choice.
  }
}
