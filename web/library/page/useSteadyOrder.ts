import { useState } from 'react';
import { useAppSelector } from '../../core/store/hooks';

type Item = { id: string };

/** Keeps the order of items that are already shown. A new item follows its predecessor in the sorted list. */
function keepPlaces<T extends Item>(shown: readonly T[], sorted: readonly T[]): T[] {
  const newest = new Map(sorted.map(item => [item.id, item]));
  const known = new Set(shown.map(({ id }) => id));
  const kept = shown.flatMap(({ id }) => newest.get(id) ?? []);
  sorted.forEach((item, at) => {
    if (known.has(item.id)) return;
    const before = sorted[at - 1];
    kept.splice(before ? kept.findIndex(({ id }) => id === before.id) + 1 : 0, 0, item);
  });
  return kept;
}

/**
 * Keeps the order when data is refreshed, so that no row moves under the pointer. Sorts again after the first load, and
 * when filter, search or sort order change.
 */
export function useSteadyOrder<T extends Item>(sorted: readonly T[], question: string): readonly T[] {
  const isOpening = useIsOpening();
  const [shown, setShown] = useState({ sorted, question, items: sorted });
  if (shown.sorted === sorted && shown.question === question) return shown.items;
  const isSteady = !isOpening && shown.question === question;
  const items = isSteady ? keepPlaces(shown.items, sorted) : sorted;
  setShown({ sorted, question, items });
  return items;
}

/** True until the lists that the page requests when it opens are loaded. */
function useIsOpening() {
  const areAwaited = useAppSelector(({ yourLibrary: { loads } }) =>
    Object.values(loads).some(({ awaited }) => awaited),
  );
  const [step, setStep] = useState<'closed' | 'opening' | 'open'>('closed');
  if (step === 'closed' && areAwaited) setStep('opening');
  if (step === 'opening' && !areAwaited) setStep('open');
  return step !== 'open';
}
