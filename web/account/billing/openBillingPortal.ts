import { isStoreBuild } from '../../core/config';
import { logError } from '../../core/log';
import { openOutside } from '../../core/pages/openPage';
import { mainStore } from '../../core/store/mainStore';
import { uiActions } from '../../core/ui/uiActions';
import { billingApi } from '../../core/users/billingApi';

/**
 * Opens the portal in the web browser if this is the build for the Mac App Store. Otherwise `SubscriptionModal` opens
 * it.
 */
export async function openBillingPortal(): Promise<void> {
  if (!isStoreBuild()) {
    mainStore().dispatch(uiActions.openSubscriptionModal());
    return;
  }
  try {
    const { portal_session: portal } = await billingApi.getBillingPortal();
    if (portal?.access_url) openOutside(portal.access_url);
  } catch (error) {
    logError('Failed to load billing portal:', error);
  }
}
