/*
 * Fetches a session of the billing portal when mounted and shows its page in an iframe, or hands
 * it to the system's browser if `opensPortalOutside` says so. There is no open flag here: the
 * dialog is open as long as it is mounted, and closing it is an action on the store. In both cases
 * the user and the zones are reloaded once the user is done with the portal, because a payment
 * there can change them.
 */
import { Modal } from 'antd';
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { isSafePage, openOutside } from '../../core/pages/openPage';
import { useLoad } from '../../core/requests/useLoad';
import { getErrorReason } from '../../core/service/apiError';
import { useAppDispatch } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { billingApi } from '../../core/users/billingApi';
import { LoadError } from '../../kit/pageParts/EmptyState';
import { BusyRing } from '../../kit/waiting/BusyRing';
import { opensPortalOutside } from './outsidePages';
import { reloadAfterPayment } from './reloadAfterPayment';
import './OutsidePage.css';

/** `reason`: the service's error message, if the portal can't be loaded. */
async function loadPortal(): Promise<{ url?: string; reason?: string }> {
  try {
    const { portal_session: portal } = await billingApi.getBillingPortal();
    // A missing address and one that `isSafePage` refuses both give an empty answer. The dialog
    // then shows its general error text, since there is no `reason`.
    return portal?.access_url && isSafePage(portal.access_url) ? { url: portal.access_url } : {};
  } catch (error) {
    // Errors become an answer instead of a rejection, so the dialog can show the service's own
    // message next to its retry button.
    return { reason: getErrorReason(error) };
  }
}

/** The billing provider's portal: invoices, payment methods, the plan. */
export function SubscriptionModal() {
  const { t } = useTranslation('account');
  const dispatch = useAppDispatch();
  const portal = useLoad('portal', loadPortal);
  const isOutside = opensPortalOutside();
  const { url, reason } = portal.status === 'answered' ? portal.answer : {};
  const close = () => {
    dispatch(uiActions.closeSubscriptionModal());
    // The user may have paid an invoice in the portal.
    dispatch(reloadAfterPayment());
  };

  // Runs only for the outside case, and waits for the answer. If there is no address, the modal is
  // closed without opening a page.
  useEffect(() => {
    if (!isOutside || portal.status === 'waiting') return;
    if (url) {
      openOutside(url);
      // A page in the browser doesn't tell the app when it is closed, so the return of the focus
      // to this window is taken as the sign. The effect has no cleanup for this listener, so it
      // still works after the modal is closed in the next step. `once` limits it to a single
      // reload.
      addEventListener('focus', () => dispatch(reloadAfterPayment()), { once: true });
    }
    dispatch(uiActions.closeSubscriptionModal());
  }, [isOutside, portal.status, url, dispatch]);

  if (isOutside) return null;
  return (
    <Modal open centered width={500} footer={null} title={t('manageBilling')} onCancel={close}>
      <div className="outside-page">
        {portal.status === 'waiting' && <BusyRing size={32} />}
        {url && <iframe title="ChargeBee Portal" src={url} />}
        {portal.status !== 'waiting' && !url && (
          <LoadError title={reason ?? t('Failed to load billing portal')} onRetry={portal.retry} />
        )}
      </div>
    </Modal>
  );
}
