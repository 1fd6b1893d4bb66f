import { App, Button, Form, Input, type FormInstance } from 'antd';
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { patchUser } from '../../core/auth/authActions';
import { selectUser } from '../../core/auth/authSelectors';
import type { User } from '../../core/auth/authTypes';
import { isGranted } from '../../core/auth/permissions';
import { userApi } from '../../core/auth/userApi';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { logError } from '../../core/log';
import { refreshUser } from '../../core/refreshUser';
import { showGeneralError, showSuccessToast } from '../../core/toasts';
import { showConfirmModal } from '../../kit/base/dialogs/showConfirmModal';
import { SettingsSection } from '../../kit/base/pageParts/SettingsSection';
import { BusinessTypeSection } from './BusinessTypeSection';
import { CompanyDetails } from './CompanyDetails';
import { toDetailsValues, toSettings, type BusinessChoice, type DetailsValues } from './detailsValues';
import { RecommendedStationsModal } from './RecommendedStationsModal';
import { useBusinessChoice } from './useBusinessChoice';
import './BusinessDetailsTab.css';

/** Who the user is, and what kind of business the music is for. */
export function BusinessDetailsTab() {
  const user = useAppSelector(selectUser);
  return user && <BusinessDetailsForm user={user} />;
}

function BusinessDetailsForm({ user }: { user: User }) {
  const { t } = useTranslation('account');
  const form = useDetailsForm(user);
  const [choice, setChoice] = useBusinessChoice();
  const { isSaving, save, recommended, closeRecommended } = useDetailsSave(user, choice, form);
  const text = (name: 'first_name' | 'last_name', label: string, placeholder: string, missing: string) => (
    <Form.Item name={name} label={label} rules={[{ required: true, whitespace: true, message: missing }]}>
      <Input placeholder={placeholder} />
    </Form.Item>
  );
  return (
    <>
      <Form<DetailsValues>
        form={form}
        layout="vertical"
        requiredMark={false}
        disabled={isSaving}
        initialValues={toDetailsValues(user)}
        scrollToFirstError={{ block: 'center' }}
        onFinish={save}
      >
        <SettingsSection title={t('General Details')} subtitle={t('GeneralDetailsSubtitle')}>
          <div className="settings-box is-padded details-fields">
            {text('first_name', t('First name'), t('Add your first name'), t('Please enter your first name'))}
            {text('last_name', t('Last name'), t('Add your last name'), t('Please enter your last name'))}
            <Form.Item name="email" label={t('Email')}>
              <Input type="email" placeholder={t('Add your email')} />
            </Form.Item>
          </div>
        </SettingsSection>
        <CompanyDetails user={user} />
        <BusinessTypeSection choice={choice} onChange={setChoice} disabled={isSaving} />
        <footer className="details-save">
          <Button type="primary" size="large" htmlType="submit" loading={isSaving}>
            {t('Save')}
          </Button>
        </footer>
      </Form>
      <RecommendedStationsModal business={recommended} onClose={closeRecommended} />
    </>
  );
}

/** The form saves all of its fields: those that hold what was stored follow changes made elsewhere. */
function useDetailsForm(user: User) {
  const [form] = Form.useForm();
  const shown = useRef(user);
  useEffect(() => {
    const [before, now] = [toDetailsValues(shown.current), toDetailsValues(user)];
    shown.current = user;
    for (const { name } of form.getFieldsError())
      if (form.getFieldValue(name) === readAt(before, name)) form.setFieldValue(name, readAt(now, name));
  }, [form, user]);
  return form;
}

const readAt = (values: DetailsValues, path: (string | number)[]) =>
  path.reduce<unknown>((part, key) => Reflect.get(Object(part), key), values);

function useDetailsSave(user: User, choice: BusinessChoice, form: FormInstance) {
  const { t } = useTranslation('account');
  const { modal } = App.useApp();
  const dispatch = useAppDispatch();
  const [isSaving, setIsSaving] = useState(false);
  const [recommended, setRecommended] = useState<BusinessChoice | null>(null);

  const send = async (values: DetailsValues, newEmail?: string) => {
    const { business_type, sub_business_type } = user;
    setIsSaving(true);
    try {
      const settings = toSettings(user, values, choice);
      await userApi.updateUserSettings(settings);
      dispatch(patchUser(settings));
      try {
        if (newEmail) await userApi.updateUserEmail(newEmail);
      } finally {
        // The rest was accepted even when the address is refused.
        void refreshUser();
      }
      showSuccessToast(t(newEmail ? 'Email updated successfully' : 'Changes saved successfully'));
      const isOther =
        choice.type !== (business_type ?? '') ||
        (choice.specialty !== null && choice.specialty !== sub_business_type);
      if (isGranted(user, 'station:create') && !newEmail && choice.type && isOther) setRecommended(choice);
    } catch (error) {
      logError('Failed to save the account:', error);
      showGeneralError();
    }
    setIsSaving(false);
  };

  const save = (values: DetailsValues) => {
    const email = values.email.trim();
    // Nobody signs in without one: the old one stays, and shows.
    if (!email) form.setFieldValue('email', user.email);
    if (!email || email === user.email) {
      void send(values);
      return;
    }
    showConfirmModal(modal, {
      title: t('Confirm email change'),
      content: t('Are you sure you want to update your email to {{email}}?', { email }),
      okText: t('Yes, update'),
      okButton: { type: 'primary' },
      cancelText: t('Cancel'),
      onOk: () => send(values, email),
    });
  };
  return { isSaving, save, recommended, closeRecommended: () => setRecommended(null) };
}
