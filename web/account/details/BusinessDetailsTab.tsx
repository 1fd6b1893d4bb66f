/*
 * Lets users edit their name, e-mail address, company and business type in one form and saves the
 * changes together. The text fields live in the antd form, the business type in a state of its
 * own, and both are compared with the stored user to find what has changed. A save sends the
 * settings first and the e-mail address second, after a confirmation. It then patches the store,
 * and the new record flows back into the form without overwriting edits. A new business type can
 * open a dialog with recommended stations.
 */
import { Button, Form, Input, type FormInstance } from 'antd';
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { patchUser } from '../../core/auth/authActions';
import { selectUser } from '../../core/auth/authSelectors';
import type { User } from '../../core/auth/authTypes';
import { isGranted } from '../../core/auth/permissions';
import { refreshUser } from '../../core/auth/refreshUser';
import { userApi } from '../../core/auth/userApi';
import { logError } from '../../core/log';
import { useUnsavedWork } from '../../core/pages/unsavedWork';
import { hasEdits, pickEdits } from '../../core/requests/edits';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showGeneralError, showSuccessToast } from '../../core/toasts';
import { showConfirmModal } from '../../kit/dialogs/showConfirmModal';
import { SettingsSection } from '../../kit/pageParts/SettingsSection';
import { BusinessTypeSection } from './BusinessTypeSection';
import { CompanyDetails } from './CompanyDetails';
import {
  toChoice,
  toDetailsValues,
  toSettings,
  type BusinessChoice,
  type DetailsValues,
} from './detailsValues';
import { RecommendedStationsModal } from './RecommendedStationsModal';
import { useBusinessChoice } from './useBusinessChoice';
import './BusinessDetailsTab.css';

/** Form for the user, the company and its business type. */
export function BusinessDetailsTab() {
  // Without a user nothing is drawn, so the form and its hooks can rely on a record.
  const user = useAppSelector(selectUser);
  return user && <BusinessDetailsForm user={user} />;
}

function BusinessDetailsForm({ user }: { user: User }) {
  const { t } = useTranslation('account');
  const form = useDetailsForm(user);
  const { choice, choose, isChanged } = useBusinessChoice(user);
  const { isSaving, save, recommended, closeRecommended } = useDetailsSave(user, choice, form);
  // Typing in a field doesn't render this component, so the values are read when the function is
  // called. During a save nothing counts as unsaved.
  useUnsavedWork(() => !isSaving && (isChanged || hasEdits(toDetailsValues(user), form.getFieldsValue())));
  // Builds a required name field; `whitespace` also refuses a text of spaces. It is called as a
  // plain function: a component declared here would be a new type in each render, and its input
  // would lose the focus while typing.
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
        noValidate // otherwise the browser shows its own error messages
        disabled={isSaving}
        initialValues={toDetailsValues(user)}
        onFinish={save}
      >
        <SettingsSection title={t('General Details')} subtitle={t('GeneralDetailsSubtitle')}>
          <div className="settings-box is-padded settings-fields">
            {text('first_name', t('First name'), t('Add your first name'), t('Please enter your first name'))}
            {text('last_name', t('Last name'), t('Add your last name'), t('Please enter your last name'))}
            <Form.Item name="email" label={t('Email')}>
              <Input type="email" placeholder={t('Add your email')} />
            </Form.Item>
          </div>
        </SettingsSection>
        <CompanyDetails user={user} />
        <BusinessTypeSection choice={choice} onChange={choose} disabled={isSaving} />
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

/**
 * Keeps the form in step with the stored user. `initialValues` counts just for the first render,
 * so later changes of the record have to be written into the fields here.
 */
function useDetailsForm(user: User) {
  const [form] = Form.useForm<DetailsValues>();
  // The record that the fields were last filled from. Edits are found by comparing with it, not
  // with the new record, where a change from elsewhere would look like an edit. Example: the
  // fields hold "Augusta" (typed over "Ada") and "Byron", and the new record has "A." and "King".
  // Then "Augusta" stays and "Byron" becomes "King".
  const shown = useRef(user);
  useEffect(() => {
    // Updates the fields that the user has not edited.
    const edits = pickEdits(toDetailsValues(shown.current), form.getFieldsValue());
    // Has to follow `pickEdits`, which still needs the previous record.
    shown.current = user;
    form.setFieldsValue({ ...toDetailsValues(user), ...edits });
  }, [form, user]);
  return form;
}

function useDetailsSave(user: User, choice: BusinessChoice, form: FormInstance<DetailsValues>) {
  const { t } = useTranslation('account');
  const dispatch = useAppDispatch();
  const [isSaving, setIsSaving] = useState(false);
  // The saved choice that the dialog recommends stations for, or null while there is none.
  const [recommended, setRecommended] = useState<BusinessChoice | null>(null);

  // Saves the settings, then the e-mail address if there is a new one. Each part is patched into
  // the store as soon as it is saved, so a refused address leaves the saved settings in place.
  const send = async (values: DetailsValues, newEmail?: string) => {
    // Comes from the record of the render in which the save began. The patches below don't change
    // it, so the comparison with the old choice still holds after them.
    const stored = toChoice(user);
    const isOtherType = choice.type !== stored.type;
    const isOtherSpecialty = choice.specialty !== stored.specialty;
    setIsSaving(true);
    try {
      const settings = toSettings(user, values, choice);
      // Nothing is sent if no setting has changed, for example if just the e-mail address is new.
      if (Object.keys(settings).length > 0) await userApi.updateUserSettings(settings);
      dispatch(patchUser(settings));
      // It is saved without outer spaces. Otherwise they would count as an unsaved change.
      if (values.brandName) form.setFieldValue('brandName', values.brandName.trim());
      if (newEmail) {
        await userApi.updateUserEmail(newEmail);
        // Otherwise the field would still count as unsaved if the service stores the address in lower case.
        dispatch(patchUser({ email: newEmail }));
      }
      showSuccessToast(t(newEmail ? 'Email updated successfully' : 'Changes saved successfully'));
      // From "bar" with "wine", a change to "hotel" counts, and so does another specialty of
      // "bar". Going back to no specialty doesn't, as that gives nothing new to recommend.
      const isNewTaste = isOtherType || (choice.specialty !== null && isOtherSpecialty);
      if (isGranted(user, 'station:create') && !newEmail && choice.type && isNewTaste) setRecommended(choice);
    } catch (error) {
      logError('Failed to save the account:', error);
      showGeneralError();
    }
    // After an error, too: the service may have saved some of the changes.
    void refreshUser();
    setIsSaving(false);
  };

  // Runs once the rules of the fields have passed, and decides whether the save needs a
  // confirmation first.
  const save = (values: DetailsValues) => {
    const email = values.email.trim();
    // Users need an e-mail address to sign in: an empty field gets the old one back.
    if (!email) form.setFieldValue('email', user.email);
    if (!email || email === user.email) {
      void send(values);
      return;
    }
    // The other fields wait for the answer as well: if the user cancels, nothing is sent and all
    // edits stay in the form.
    showConfirmModal({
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
