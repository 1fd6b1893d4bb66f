import { useMemo } from 'react';
import { useAppSelector } from '../../core/hooks';
import { selectLibraryItemIds } from '../../core/library/librarySelectors';
import type { RootState } from '../../core/rootState';
import type { PremadeKind, Premades } from '../premades';

export const selectMayHandle = ({ auth }: RootState, kind: PremadeKind) =>
  kind === 'stations' ? auth.canHandlePreMadeStations : auth.canHandlePreMadePlaylists;

/** Those that the library doesn't have. */
export function useNewPremades<T extends Premades[PremadeKind]>(premades: readonly T[]): T[] {
  const libraryIds = useAppSelector(selectLibraryItemIds);
  return useMemo(() => premades.filter(({ id }) => !libraryIds.has(id)), [premades, libraryIds]);
}
