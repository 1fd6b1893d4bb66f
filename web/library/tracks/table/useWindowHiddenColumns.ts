import { useSyncExternalStore } from 'react';
import { watchResize } from '../../../kit/screen/useWindowSize';
import type { AnyColumn } from './songsTableTypes';

/** Keys of the columns that this window is too narrow for, joined by commas. */
export const useWindowHiddenColumns = (columns: readonly AnyColumn[]) =>
  useSyncExternalStore(watchResize, () =>
    columns
      .filter(({ hideBelowWidth }) => hideBelowWidth !== undefined && innerWidth < hideBelowWidth)
      .map(({ key }) => key)
      .join(),
  );
