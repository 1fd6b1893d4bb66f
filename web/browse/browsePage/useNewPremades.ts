import { useMemo, useState } from 'react';
import { selectLibraryItemIds } from '../../core/library/librarySelectors';
import { isListKnown } from '../../core/store/followLoad';
import { useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';
import type { PremadeKind, Premades } from '../premades';

const LISTS = ['myStations', 'myPlaylists', 'mySharedPlaylists'] as const;

const selectIsLibraryLoaded = ({ yourLibrary }: RootState) =>
  LISTS.every(list => isListKnown(yourLibrary, list));

/**
 * The ids in the library when the page was opened. Playing a pre-made item copies it into the library, but its card has
 * to stay: it has the pause button.
 */
export function useLibraryIdsAtOpening() {
  const ids = useAppSelector(selectLibraryItemIds);
  const isLoaded = useAppSelector(selectIsLibraryLoaded);
  const [opening, setOpening] = useState({ ids, isLoaded });
  if (!opening.isLoaded && (isLoaded || opening.ids !== ids)) setOpening({ ids, isLoaded });
  return opening.ids;
}

/** Leaves out the items that were in the library when the page was opened. */
export function useNewPremades<T extends Premades[PremadeKind]>(premades: readonly T[]): T[] {
  const libraryIds = useLibraryIdsAtOpening();
  return useMemo(() => premades.filter(({ id }) => !libraryIds.has(id)), [premades, libraryIds]);
}
