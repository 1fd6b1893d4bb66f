import { useLayoutEffect } from 'react';
import { useSearchParams } from 'react-router';
import { locationsActions } from '../../core/locations/locationsSlice';
import { useFiltersInUrl, withValues } from '../../core/pages/useQueryChange';
import { useAppDispatch } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';

const FILTERS = [
  { parameter: 'search', field: 'search', set: locationsActions.setSearch },
  { parameter: 'status', field: 'status', set: locationsActions.setStatus },
  { parameter: 'source', field: 'source', set: locationsActions.setSource },
  { parameter: 'subscription', field: 'subscription', set: locationsActions.setSubscription },
  { parameter: 'payment_due', field: 'paymentDue', set: locationsActions.setPaymentDue },
] as const;

/** The query of the URL, with the current filters. */
const writeFilters = ({ locations }: RootState, before: URLSearchParams) =>
  withValues(
    before,
    Object.fromEntries(FILTERS.map(({ parameter, field }) => [parameter, locations[field]])),
  );

/** Keeps the filters in the URL, so that links and reloads open the page with them. */
export function useLocationFiltersInUrl(): void {
  const dispatch = useAppDispatch();
  const [searchParams] = useSearchParams();

  // A layout effect: otherwise the whole list would appear for one frame.
  useLayoutEffect(() => {
    for (const { parameter, set } of FILTERS) {
      const value = searchParams.get(parameter);
      if (value) dispatch(set(value));
    }
    // oxlint-disable-next-line react/exhaustive-deps -- the URL is only read when the page opens
  }, []);
  useFiltersInUrl(writeFilters);
}
