import { useEffect, useLayoutEffect, useState } from 'react';
import { useSearchParams } from 'react-router';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { locationsActions } from '../../core/locations/locationsSlice';

const FILTERS = [
  { parameter: 'search', field: 'search', set: locationsActions.setSearch },
  { parameter: 'status', field: 'status', set: locationsActions.setStatus },
  { parameter: 'source', field: 'source', set: locationsActions.setSource },
  { parameter: 'subscription', field: 'subscription', set: locationsActions.setSubscription },
  { parameter: 'payment_due', field: 'paymentDue', set: locationsActions.setPaymentDue },
] as const;

/**
 * The filters stand in the address: a link opens the page with them, and a reload keeps them. Here alone
 * the address is written, as two writers would undo each other; `isTabMistaken` takes the tab out of it.
 */
export function useFilterAddress(isTabMistaken: boolean): void {
  const dispatch = useAppDispatch();
  const [address, setAddress] = useSearchParams();
  const [isRead, setIsRead] = useState(false);

  // Before the first paint, or the whole list flashes up.
  useLayoutEffect(() => {
    for (const { parameter, set } of FILTERS) {
      const value = address.get(parameter);
      if (value) dispatch(set(value));
    }
    setIsRead(true);
    // oxlint-disable-next-line react/exhaustive-deps -- the page reads its address once
  }, []);

  const wanted = useAppSelector(({ locations }) => {
    const next = new URLSearchParams(address);
    for (const { parameter, field } of FILTERS) {
      if (locations[field]) next.set(parameter, locations[field]);
      else next.delete(parameter);
    }
    if (isTabMistaken) next.delete('tab');
    return next.toString();
  });
  useEffect(() => {
    if (isRead && wanted !== address.toString()) setAddress(wanted, { replace: true });
  }, [isRead, wanted, address, setAddress]);
}
