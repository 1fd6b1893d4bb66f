import { useEffect, useLayoutEffect } from 'react';
import { useSearchParams } from 'react-router';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { locationsActions } from '../../core/locations/locationsSlice';
import type { RootState } from '../../core/rootState';
import type { AppThunk } from '../../core/storeTypes';
import { useQueryChange, withValues } from '../../core/useQueryChange';

const FILTERS = [
  { parameter: 'search', field: 'search', set: locationsActions.setSearch },
  { parameter: 'status', field: 'status', set: locationsActions.setStatus },
  { parameter: 'source', field: 'source', set: locationsActions.setSource },
  { parameter: 'subscription', field: 'subscription', set: locationsActions.setSubscription },
  { parameter: 'payment_due', field: 'paymentDue', set: locationsActions.setPaymentDue },
] as const;

/** The address with the filters in it. */
const writeFilters = ({ locations }: RootState, before: URLSearchParams) =>
  withValues(
    before,
    Object.fromEntries(FILTERS.map(({ parameter, field }) => [parameter, locations[field]])),
  );

/** A new address draws every link of the page anew, so it waits for the end of a word. */
const PAUSE_MS = 300;

/** The filters stand in the address: a link opens the page with them, and a reload keeps them. */
export function useFilterAddress(): void {
  const dispatch = useAppDispatch();
  const [address] = useSearchParams();
  const changeQuery = useQueryChange();

  // Before the first paint, or the whole list flashes up.
  useLayoutEffect(() => {
    for (const { parameter, set } of FILTERS) {
      const value = address.get(parameter);
      if (value) dispatch(set(value));
    }
    // oxlint-disable-next-line react/exhaustive-deps -- the page reads its address once
  }, []);

  const wanted = useAppSelector(state => writeFilters(state, address).toString());
  useEffect(() => {
    // By now the filters may be others than those that this was drawn with.
    const follow = (): AppThunk => (_, getState) => changeQuery(query => writeFilters(getState(), query));
    const timer = setTimeout(() => dispatch(follow()), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [dispatch, wanted, address, changeQuery]);
}
