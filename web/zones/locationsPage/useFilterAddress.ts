import { useEffect, useLayoutEffect } from 'react';
import { useSearchParams } from 'react-router';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { locationsActions } from '../../core/locations/locationsSlice';
import type { RootState } from '../../core/rootState';
import type { AppThunk } from '../../core/storeTypes';

const FILTERS = [
  { parameter: 'search', field: 'search', set: locationsActions.setSearch },
  { parameter: 'status', field: 'status', set: locationsActions.setStatus },
  { parameter: 'source', field: 'source', set: locationsActions.setSource },
  { parameter: 'subscription', field: 'subscription', set: locationsActions.setSubscription },
  { parameter: 'payment_due', field: 'paymentDue', set: locationsActions.setPaymentDue },
] as const;

const writeFilters = ({ locations }: RootState, address: URLSearchParams, isTabMistaken: boolean) => {
  const next = new URLSearchParams(address);
  for (const { parameter, field } of FILTERS) {
    if (locations[field]) next.set(parameter, locations[field]);
    else next.delete(parameter);
  }
  if (isTabMistaken) next.delete('tab');
  return next.toString();
};

/** A new address draws every link of the page anew, so it waits for the end of a word. */
const PAUSE_MS = 300;

/**
 * The filters stand in the address: a link opens the page with them, and a reload keeps them. Here alone
 * the address is written, as two writers would undo each other; `isTabMistaken` takes the tab out of it.
 */
export function useFilterAddress(isTabMistaken: boolean): void {
  const dispatch = useAppDispatch();
  const [address, setAddress] = useSearchParams();

  // Before the first paint, or the whole list flashes up.
  useLayoutEffect(() => {
    for (const { parameter, set } of FILTERS) {
      const value = address.get(parameter);
      if (value) dispatch(set(value));
    }
    // oxlint-disable-next-line react/exhaustive-deps -- the page reads its address once
  }, []);

  const wanted = useAppSelector(state => writeFilters(state, address, isTabMistaken));
  useEffect(() => {
    // By now the filters may be others than those that this was drawn with.
    const follow = (): AppThunk => (_, getState) => {
      const next = writeFilters(getState(), address, isTabMistaken);
      if (next !== address.toString()) setAddress(next, { replace: true });
    };
    const timer = setTimeout(() => dispatch(follow()), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [dispatch, wanted, address, setAddress, isTabMistaken]);
}
