/*
 * Shows the checkout address from the store, either in an iframe or in the system's browser.
 * `opensCheckoutOutside` chooses between them: outside, an effect passes the address on and
 * nothing is drawn. Both ways end in `close`, which clears the store's flag and reloads the user
 * and the zones.
 */
import { Modal } from 'antd';
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { isSafePage, openOutside } from '../../core/pages/openPage';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { opensCheckoutOutside } from './outsidePages';
import { reloadAfterPayment } from './reloadAfterPayment';
import './OutsidePage.css';

/** The billing provider's checkout. It opens in a dialog, or in the web browser for the Mac App Store build. */
export function CheckoutModal() {
  const { t } = useTranslation('pricing');
  const dispatch = useAppDispatch();
  const isOpen = useAppSelector(({ ui }) => ui.checkoutModalOpen);
  // An address that `isSafePage` refuses becomes an empty string, so it reaches neither the iframe
  // nor the browser.
  const url = useAppSelector(({ ui }) => (isSafePage(ui.checkoutUrl) ? ui.checkoutUrl : ''));
  const isOutside = opensCheckoutOutside();
  const close = () => {
    dispatch(uiActions.closeCheckoutModal());
    dispatch(reloadAfterPayment());
  };

  // `close` sets `isOpen` to false, so the next run stops at the first check. That way one opening
  // of the checkout opens one browser page.
  useEffect(() => {
    if (!isOpen || !isOutside) return;
    if (url) openOutside(url);
    close();
    // oxlint-disable-next-line react/exhaustive-deps -- `close` always does the same
  }, [isOpen, isOutside, url]);

  if (isOutside) return null;
  return (
    <Modal
      open={isOpen}
      centered
      width={1200}
      footer={null}
      title={t('Plans & pricing')}
      destroyOnHidden
      onCancel={close}
    >
      <div className="outside-page is-checkout">{url && <iframe title="Checkout" src={url} />}</div>
    </Modal>
  );
}
