import { useEffect, useState } from 'react';
import { useSearchParams } from 'react-router';
import { selectUser, selectUserId } from '../../core/auth/authSelectors';
import { useQueryChange } from '../../core/pages/useQueryChange';
import { useAppSelector } from '../../core/store/hooks';
import { getSubscriptionLevel } from '../../core/users/billingApi';
import type { SubscriptionLevel } from '../../core/users/billingTypes';
import { getAccountTabs, type AccountTab } from './accountTabs';

/** The tab of the address, as far as the user has it. */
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

  // As long as nobody knows who pays, the billing address may still join the tabs.
  const isLost = userId !== null && isLevelKnown && asked !== null && !tab;
  useEffect(() => {
    if (isLost) show('business');
    // oxlint-disable-next-line react/exhaustive-deps -- `show` is new each time
  }, [isLost]);
  return { tabs, tab: tab ?? 'business', show };
}

/** Who pays for a location admin's location. Asked again whenever the user's record was renewed. */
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
      // Nobody loses the tab they type in because the network is gone.
      () => isWanted && setKnown(before => (before?.userId === userId ? before : { userId })),
    );
    return () => {
      isWanted = false;
    };
  }, [isLocationAdmin, userId, user]);

  const isOfUser = isLocationAdmin && known?.userId === userId;
  return { level: isOfUser ? known.level : undefined, isLevelKnown: !isLocationAdmin || isOfUser };
}
