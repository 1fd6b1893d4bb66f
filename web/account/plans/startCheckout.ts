import i18next from 'i18next';
import { logError } from '../../core/log';
import { isSafePage } from '../../core/pages/openPage';
import { startLatest } from '../../core/requests/latest';
import type { AppThunk } from '../../core/store/storeTypes';
import { showErrorToast } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import { billingApi } from '../../core/users/billingApi';

/** Ignores the response to a pending checkout request: the user has left the plans, or changed period or currency. */
export const ignorePendingCheckout = () => void startLatest('checkout');

/** Opens the billing provider's checkout for a plan. */
export const startCheckout =
  (planId: string): AppThunk<Promise<void>> =>
  async dispatch => {
    const isWanted = startLatest('checkout');
    try {
      const { url = '' } = await billingApi.createCheckout(planId);
      if (!isWanted()) return;
      if (!isSafePage(url)) throw new Error('The checkout has no page that may be opened');
      dispatch(uiActions.openCheckoutModal(url));
    } catch (error) {
      if (!isWanted()) return;
      logError('Checkout error:', error);
      showErrorToast(i18next.t('Failed to start checkout process. Please try again.', { ns: 'pricing' }));
    }
  };
