/*
 * Shows a dialog with one price field and saves what a reseller charges a client for each zone.
 * The outer component holds the dialog, the inner one the form and its saving state. Once the
 * field is valid, the form sends the price as text together with the currency, hands the saved
 * number to the caller and then closes the dialog. If the request fails, the dialog stays open
 * with the typed price.
 */
import { Button, Form, InputNumber, Modal } from 'antd';
import { useInsertionEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { logError } from '../../core/log';
import { getClientId } from '../../core/users/clientId';
import { showGeneralError } from '../../core/toasts';
import { resellerApi } from '../../core/users/resellerApi';
import type { ResellerClient } from '../../core/users/userTypes';
import { returnFocus } from '../../kit/screen/keepFocus';
import { useIsMounted } from '../../kit/screen/useIsMounted';
import { getDecimalSign, readPrice } from './clientRules';
import './clientDialogs.css';

type EditResellPriceModalProps = {
  open: boolean;
  onClose: () => void;
  user: ResellerClient;
  /**
   * Fills the field when the form mounts. antd reads `initialValues` once, so a later change does
   * not reach a dialog that is already open.
   */
  initialPrice: number;
  /** Called with the price that the service has saved. */
  onSuccess: (price: number) => void;
};

/** Lets resellers change what a client pays per zone. */
export function EditResellPriceModal({ open, onClose, ...form }: EditResellPriceModalProps) {
  const { t } = useTranslation('userManagement');
  return (
    <Modal
      open={open}
      title={t('Edit reseller price')}
      onCancel={onClose}
      width={500}
      footer={null}
      centered
      destroyOnHidden
    >
      <PriceForm {...form} onClose={onClose} />
    </Modal>
  );
}

/**
 * A component of its own, because `destroyOnHidden` unmounts it with the closed dialog: each
 * opening starts with `initialPrice` and without an old error.
 */
function PriceForm({ user, initialPrice, onSuccess, onClose }: Omit<EditResellPriceModalProps, 'open'>) {
  const { t } = useTranslation('userManagement');
  const [isSaving, setIsSaving] = useState(false);
  const isMounted = useIsMounted();
  const { company_name, email, currency = 'EUR' } = user;
  // `returnFocus` has to run before `autoFocus` moves the focus, and only an insertion effect runs that early.
  useInsertionEffect(returnFocus, []);

  const save = async ({ price }: { price: number }) => {
    // The id goes into the request, so without one nothing is sent and the dialog stays as it is.
    const id = getClientId(user);
    if (!id) return;
    setIsSaving(true);
    try {
      const saved = await resellerApi.updateResellerPricing(id, {
        resellerBillingPricePerZone: String(price),
        currency,
      });
      // Some responses have no price: then the one that was sent counts.
      onSuccess(Number(saved?.resellerBillingPricePerZone ?? price));
      // The user can close the dialog while the request is running, which unmounts this form. The
      // caller still gets the price then, but a late `onClose` could shut a dialog that has been
      // opened again meanwhile.
      if (isMounted.current) onClose();
    } catch (error) {
      logError('Failed to update reseller price:', error);
      showGeneralError();
    }
    setIsSaving(false);
  };
  return (
    <Form
      className="client-price-form"
      layout="vertical"
      requiredMark={false}
      disabled={isSaving}
      initialValues={{ price: initialPrice }}
      onFinish={(values: { price: number }) => void save(values)}
    >
      <p>{company_name ? `${company_name} • ${email}` : email}</p>
      <Form.Item
        name="price"
        label={t('Resell price')}
        rules={[{ required: true, type: 'number', min: 0, message: t('Please enter a price') }]}
      >
        <InputNumber<number | string>
          autoFocus // oxlint-disable-line jsx-a11y/no-autofocus -- the dialog has no other field
          step={1}
          controls={false}
          parser={readPrice}
          decimalSeparator={getDecimalSign()}
          suffix={currency}
        />
      </Form.Item>
      <Button type="primary" htmlType="submit" loading={isSaving}>
        {t('Update price')}
      </Button>
    </Form>
  );
}
