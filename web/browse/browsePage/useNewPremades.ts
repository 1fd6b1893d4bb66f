import { useMemo, useState } from 'react';
import { selectLibraryItemIds } from '../../core/library/librarySelectors';
import { isListKnown } from '../../core/store/followLoad';
import { useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';
import type { PremadeKind, Premades } from '../premades';

const LISTS = ['myStations', 'myPlaylists', 'mySharedPlaylists'] as const;

const selectIsLibraryThere = ({ yourLibrary }: RootState) =>
  LISTS.every(list => isListKnown(yourLibrary, list));

/**
 * What the library held when the page was opened. Whoever plays a pre-made item has it in the library from
 * then on: its card keeps its place all the same, and with it the button that pauses.
 */
export function useLibraryIdsAtOpening() {
  const ids = useAppSelector(selectLibraryItemIds);
  const isThere = useAppSelector(selectIsLibraryThere);
  const [opening, setOpening] = useState({ ids, isThere });
  if (!opening.isThere && (isThere || opening.ids !== ids)) setOpening({ ids, isThere });
  return opening.ids;
}

/** Those that the library doesn't have. */
export function useNewPremades<T extends Premades[PremadeKind]>(premades: readonly T[]): T[] {
  const libraryIds = useLibraryIdsAtOpening();
  return useMemo(() => premades.filter(({ id }) => !libraryIds.has(id)), [premades, libraryIds]);
}
