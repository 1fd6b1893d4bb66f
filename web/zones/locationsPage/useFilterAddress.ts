import { useLayoutEffect } from 'react';
import { useSearchParams } from 'react-router';
import { locationsActions } from '../../core/locations/locationsSlice';
import { useFiltersInAddress, withValues } from '../../core/pages/useQueryChange';
import { useAppDispatch } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';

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

/** The filters stand in the address: a link opens the page with them, and a reload keeps them. */
export function useFilterAddress(): void {
  const dispatch = useAppDispatch();
  const [address] = useSearchParams();

  // Before the first paint, or the whole list flashes up.
  useLayoutEffect(() => {
    for (const { parameter, set } of FILTERS) {
      const value = address.get(parameter);
      if (value) dispatch(set(value));
    }
    // oxlint-disable-next-line react/exhaustive-deps -- the page reads its address once
  }, []);
  useFiltersInAddress(writeFilters);
}
