import { useEffect } from 'react';
import { useSearchParams } from 'react-router';
import { selectUserId } from '../../core/auth/authSelectors';
import { useQueryChange } from '../../core/pages/useQueryChange';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { PricingPlan } from '../../core/users/billingTypes';
import { selectPaysForPlan } from '../accountPage/accountTabs';
import { isForSale } from './planRules';
import { startCheckout } from './startCheckout';

/** Opens the checkout for the plan in the URL, which the user had selected before signing in. */
export function useCheckoutFromAddress(plans: readonly PricingPlan[]) {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectUserId);
  const isUserKnown = useAppSelector(({ auth }) => !auth.requesting);
  const planId = useSearchParams()[0].get('plan_id');
  const changeQuery = useQueryChange();
  const paysForPlan = useAppSelector(selectPaysForPlan);
  const isReady = isUserKnown && userId !== null && plans.length > 0 && paysForPlan !== undefined;

  useEffect(() => {
    if (!isReady || !planId) return;
    if (paysForPlan && isForSale(plans, planId)) void dispatch(startCheckout(planId));
    else changeQuery({ plan_id: null });
    // oxlint-disable-next-line react/exhaustive-deps -- once for each user and plan
  }, [isReady, userId, planId]);

  // While a checkout is open, a reload must not start a second one.
  const isPaying = useAppSelector(({ ui }) => ui.checkoutModalOpen);
  useEffect(() => {
    if (isPaying) changeQuery({ plan_id: null });
  }, [isPaying, changeQuery]);
}
