import { useSyncExternalStore } from 'react';
import type { AnyColumn } from './songsTableTypes';

function watchWindow(report: () => void) {
  addEventListener('resize', report);
  return () => removeEventListener('resize', report);
}

/** Keys of the columns that this window is too narrow for, joined by commas. */
export const useWindowHiddenColumns = (columns: readonly AnyColumn[]) =>
  useSyncExternalStore(watchWindow, () =>
    columns
      .filter(({ hideBelowWidth }) => hideBelowWidth !== undefined && innerWidth < hideBelowWidth)
      .map(({ key }) => key)
      .join(),
  );
