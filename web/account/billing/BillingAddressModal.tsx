/*
 * A flag in the store's `ui` state decides whether this dialog is visible; the component keeps no
 * state of its own. Both buttons clear that flag. The primary one then also navigates to the
 * profile route with `tab=billing-address`, the query parameter that `useAccountTab` reads.
 */
import { Modal } from 'antd';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { ROUTES } from '../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { CardIcon } from '../../kit/icons/signIcons';
import './BillingAddressModal.css';

/** Asks for a billing address if the location pays for itself. */
export function BillingAddressModal() {
  const { t } = useTranslation('account');
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const isOpen = useAppSelector(({ ui }) => ui.billingAddressModalOpen);
  const close = () => dispatch(uiActions.closeBillingAddressModal());
  return (
    <Modal
      open={isOpen}
      centered
      width={600}
      title={
        <span className="billing-address-title">
          <CardIcon />
          {t('billingAddressRequiredTitle', { defaultValue: 'Billing address required' })}
        </span>
      }
      cancelText={t('billingAddressRequiredSecondaryCta', { defaultValue: 'Maybe later' })}
      okText={t('billingAddressRequiredPrimaryCta', { defaultValue: 'Update billing address' })}
      onCancel={close}
      onOk={() => {
        // The flag is in the store and not in the URL, so navigating doesn't clear it. It has to
        // be cleared here as well.
        close();
        // If the user's tabs don't include this one, `useAccountTab` falls back to "business".
        void navigate(`${ROUTES.USER_PROFILE}?tab=billing-address`);
      }}
    >
      <p>
        {t('billingAddressRequiredDescription', {
          defaultValue: 'Please update your billing address to keep your Orvalia account active.',
        })}
      </p>
    </Modal>
  );
}
