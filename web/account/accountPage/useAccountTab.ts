import { useEffect, useState } from 'react';
import { useSearchParams } from 'react-router';
import { selectUser, selectUserId } from '../../core/auth/authSelectors';
import { useQueryChange } from '../../core/pages/useQueryChange';
import { useAppSelector } from '../../core/store/hooks';
import { getSubscriptionLevel } from '../../core/users/billingApi';
import type { SubscriptionLevel } from '../../core/users/billingTypes';
import { getAccountTabs, type AccountTab } from './accountTabs';

/** The tab in the URL, or "business" if the user doesn't have that tab. */
export function useAccountTab() {
  const userId = useAppSelector(selectUserId);
  const role = useAppSelector(state => selectUser(state)?.role);
  const hasSuperAdmin = useAppSelector(({ auth }) => auth.hasSuperAdmin);
  const { level, isLevelKnown } = useSubscriptionLevel();
  const tabs = getAccountTabs({ role, hasSuperAdmin, level });

  const [query] = useSearchParams();
  const changeQuery = useQueryChange();
  const asked = query.get('tab');
  const tab = tabs.find(each => each === asked);
  const show = (next: AccountTab) => changeQuery({ tab: next });

  // Until the subscription level is loaded, it isn't known whether the user has the tab "billing-address".
  const isLost = userId !== null && isLevelKnown && asked !== null && !tab;
  useEffect(() => {
    if (isLost) show('business');
    // oxlint-disable-next-line react/exhaustive-deps -- `show` is new in each render
  }, [isLost]);
  return { tabs, tab: tab ?? 'business', show };
}

/** Loads who pays for a location admin's location. Reloads it after each change of the user's record. */
function useSubscriptionLevel() {
  const user = useAppSelector(selectUser);
  const userId = useAppSelector(selectUserId);
  const isLocationAdmin = user?.role === 'location-admin';
  const [known, setKnown] = useState<{ userId: string | null; level?: SubscriptionLevel }>();

  useEffect(() => {
    if (!isLocationAdmin) return undefined;
    let isWanted = true;
    const asked = getSubscriptionLevel().then(({ level }) => level);
    asked.then(
      level => isWanted && setKnown({ userId, level }),
      // After an error the last level stays. Otherwise the tab that the user types in could disappear.
      () => isWanted && setKnown(before => (before?.userId === userId ? before : { userId })),
    );
    return () => {
      isWanted = false;
    };
  }, [isLocationAdmin, userId, user]);

  const isOfUser = isLocationAdmin && known?.userId === userId;
  return { level: isOfUser ? known.level : undefined, isLevelKnown: !isLocationAdmin || isOfUser };
}
