import { useMemo } from 'react';
import { useAppSelector } from '../../core/hooks';
import { selectLibraryItemIds } from '../../core/library/librarySelectors';
import type { PremadeKind, Premades } from '../premades';

/** Those that the library doesn't have. */
export function useNewPremades<T extends Premades[PremadeKind]>(premades: readonly T[]): T[] {
  const libraryIds = useAppSelector(selectLibraryItemIds);
  return useMemo(() => premades.filter(({ id }) => !libraryIds.has(id)), [premades, libraryIds]);
}
