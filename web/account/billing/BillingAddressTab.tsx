/*
 * Loads the stored billing address into a form and sends back only the fields that differ from it.
 * The loaded address is the baseline for two comparisons: which edits a save has to send, and
 * whether there is unsaved work. After a successful save the submitted values become the new
 * baseline. Loading and saving report through one message above the form, and the form is disabled
 * while either is running.
 */
import { Button, Form, Input } from 'antd';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useUnsavedWork } from '../../core/pages/unsavedWork';
import { hasEdits, pickEdits } from '../../core/requests/edits';
import { useLoad } from '../../core/requests/useLoad';
import { getErrorReason } from '../../core/service/apiError';
import { billingApi } from '../../core/users/billingApi';
import type { BillingAddress } from '../../core/users/billingTypes';
import { Notice } from '../../kit/pageParts/Notice';
import { SettingsSection } from '../../kit/pageParts/SettingsSection';
import './BillingAddressTab.css';

type Outcome = { kind: 'success' | 'error'; text: string };

/** Never rejects: if the address can't be loaded, the user can still enter it again. */
const loadAddress = (): Promise<{ address?: BillingAddress; reason?: string; hasFailed?: boolean }> =>
  billingApi.getBillingAddress().then(
    address => ({ address }),
    (error: unknown) => ({ reason: getErrorReason(error), hasFailed: true }),
  );

/** Scrolls to the message above the form, which is out of view on phones. */
const reveal = (outcome: HTMLElement | null) => outcome?.scrollIntoView({ block: 'nearest' });

/** Billing address of a location that pays for itself. */
export function BillingAddressTab() {
  const { t } = useTranslation('account');
  const load = useLoad('address', loadAddress);
  const [form] = Form.useForm<BillingAddress>();
  const [isSaving, setIsSaving] = useState(false);
  const [saved, setSaved] = useState<Outcome>();
  // All three are undefined until the load is answered. After that, either `address` or
  // `hasFailed` can be set, but not both.
  const { address, reason, hasFailed } = load.status === 'answered' ? load.answer : {};
  // The state stays undefined until the first save, so the default follows `address` when the load
  // is answered. With `useState(address)` the baseline would stay at the undefined of the first
  // render, and each loaded field would count as an edit.
  const [stored = address ?? {}, setStored] = useState<BillingAddress>();
  const loaded: Outcome | undefined = hasFailed
    ? { kind: 'error', text: reason ?? t('billingAddressLoadError') }
    : undefined;
  // The result of a save replaces the load error. While a save runs, `saved` is undefined and the
  // load error would return, but the message is hidden as long as `isBusy` is true.
  const outcome = saved ?? loaded;
  const isBusy = isSaving || load.status === 'waiting';

  // This is a function because typing in the form doesn't render this component again. A boolean
  // computed during render would miss the latest edits.
  useUnsavedWork(() => !isBusy && hasEdits(stored, form.getFieldsValue()));

  // The order matters: the baseline moves only after the request has succeeded. With "Pier 1"
  // stored and "Pier 2" typed, only `line1` is sent. If that is refused, the baseline is still
  // "Pier 1", so the edit counts as unsaved and the next attempt sends it again.
  const save = async (values: BillingAddress) => {
    setIsSaving(true);
    setSaved(undefined);
    try {
      // Without edits no request is sent, but the user still sees the success message.
      if (hasEdits(stored, values)) await billingApi.updateBillingAddress(pickEdits(stored, values));
      setStored(values);
      setSaved({ kind: 'success', text: t('billingAddressSaveSuccess') });
    } catch (error) {
      setSaved({ kind: 'error', text: getErrorReason(error) ?? t('billingAddressSaveError') });
    }
    setIsSaving(false);
  };

  // `missing` does two jobs: it makes the field required and is the message shown when it is
  // empty. `whitespace` also refuses a value of nothing but spaces. Fields without it, such as
  // `company` and `line2`, may be left empty.
  const field = (name: keyof BillingAddress, label: string, placeholder: string, missing?: string) => (
    <Form.Item
      name={name}
      label={label}
      rules={missing ? [{ required: true, whitespace: true, message: missing }] : []}
    >
      <Input placeholder={placeholder} />
    </Form.Item>
  );
  return (
    <SettingsSection title={t('Billing address')} collapsible={false}>
      {outcome && !isBusy && (
        <div ref={reveal} className="billing-address-outcome">
          <Notice kind={outcome.kind} title={outcome.text} />
        </div>
      )}
      <Form<BillingAddress>
        // `initialValues` only apply on mount, so the form is remounted when the address is loaded.
        key={load.status}
        form={form}
        className="settings-box is-padded settings-fields billing-address"
        layout="vertical"
        requiredMark={false}
        disabled={isBusy}
        initialValues={address}
        onFinish={values => void save(values)}
      >
        {field(
          'first_name',
          t('First name'),
          t('billingAddressFirstNamePlaceholder'),
          t('Please enter your first name'),
        )}
        {field(
          'last_name',
          t('Last name'),
          t('billingAddressLastNamePlaceholder'),
          t('Please enter your last name'),
        )}
        {field('company', t('Company name'), t('billingAddressCompanyPlaceholder'))}
        {field(
          'line1',
          t('Street and house number'),
          t('billingAddressLine1Placeholder'),
          t('Add your street and house number'),
        )}
        {field('line2', t('billingAddressLine2Label'), t('billingAddressLine2Placeholder'))}
        {field('line3', t('billingAddressLine3Label'), t('billingAddressLine3Placeholder'))}
        {field('city', t('City'), t('billingAddressCityPlaceholder'), t('Add your city'))}
        {field('state', t('billingAddressStateLabel'), t('billingAddressStatePlaceholder'))}
        {field('zip', t('Zip code'), t('billingAddressZipPlaceholder'), t('Add your zip code'))}
        {field('country', t('Country'), t('billingAddressCountryPlaceholder'), t('Add your country'))}
        <footer>
          <Button type="primary" htmlType="submit" loading={isBusy}>
            {t(isSaving ? 'billingAddressSaving' : 'Save')}
          </Button>
        </footer>
      </Form>
    </SettingsSection>
  );
}
