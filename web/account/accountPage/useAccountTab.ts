import { useEffect } from 'react';
import { useSearchParams } from 'react-router';
import { selectUser, selectUserId } from '../../core/auth/authSelectors';
import { useLoad } from '../../core/followLoad';
import { useAppSelector } from '../../core/hooks';
import { getSubscriptionLevel } from '../../core/users/billingApi';
import { getAccountTabs, type AccountTab } from './accountTabs';

/** The tab of the address, as far as the user has it. */
export function useAccountTab() {
  const userId = useAppSelector(selectUserId);
  const role = useAppSelector(state => selectUser(state)?.role);
  const hasSuperAdmin = useAppSelector(({ auth }) => auth.hasSuperAdmin);
  const isLocationAdmin = role === 'location-admin';
  const payer = useLoad(isLocationAdmin ? userId : null, getSubscriptionLevel);
  const level = payer.status === 'answered' ? payer.answer.level : undefined;
  const tabs = getAccountTabs({ role, hasSuperAdmin, level });

  const [query, setQuery] = useSearchParams();
  const asked = query.get('tab');
  const tab = tabs.find(each => each === asked);
  const show = (next: AccountTab) =>
    setQuery(
      before => {
        before.set('tab', next);
        return before;
      },
      { replace: true },
    );

  // The billing address may still join the tabs.
  const areTabsKnown = !isLocationAdmin || payer.status !== 'waiting';
  const isLost = userId !== null && areTabsKnown && asked !== null && !tab;
  useEffect(() => {
    if (isLost) show('business');
    // oxlint-disable-next-line react/exhaustive-deps -- `show` is new each time
  }, [isLost]);
  return { tabs, tab: tab ?? 'business', show };
}
