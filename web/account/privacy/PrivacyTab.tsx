/*
 * Shows the user's identity and the ways to change the password, read the privacy policy and
 * delete the account. The parts share no state with each other: the identity comes from the store,
 * while the password and deletion parts each remember whether their form or dialog is open. That
 * form and dialog send their requests themselves and report back only through `onClose`, so
 * nothing here learns whether a request succeeded or the user cancelled.
 */
import { Button } from 'antd';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { formatFullName } from '../../core/auth/userRules';
import { openOutside } from '../../core/pages/openPage';
import { getSiteLink } from '../../core/pages/siteLinks';
import { useAppSelector } from '../../core/store/hooks';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { TrashIcon } from '../../kit/icons/actionIcons';
import { PermissionsIcon } from '../../kit/icons/navigationIcons';
import { ChevronRightIcon, LockIcon, MailIcon } from '../../kit/icons/signIcons';
import { SettingsSection } from '../../kit/pageParts/SettingsSection';
import { DeleteAccountModal } from './DeleteAccountModal';
import { getInitials } from './initials';
import { PasswordForm } from './PasswordForm';
import { Picture } from '../../kit/pictures/Picture';
import './PrivacyTab.css';

/** E-mail address, password, privacy policy, and deletion of the account. */
export function PrivacyTab() {
  const { t } = useTranslation('account');
  return (
    <>
      <SettingsSection title={t('LoginEmailLabel')} collapsible={false}>
        <Identity />
      </SettingsSection>
      <SettingsSection
        title={t('ChangePasswordLabel')}
        subtitle={t('ChangePasswordDescription')}
        collapsible={false}
      >
        <Password />
      </SettingsSection>
      <SettingsSection title={t('PrivacyLabel')} collapsible={false}>
        <div className="settings-box settings-row privacy-row">
          <PermissionsIcon />
          <p>{t('PrivacyPolicyText')}</p>
          <ReadPolicyButton />
        </div>
      </SettingsSection>
      <SettingsSection title={t('DeleteAccountLabel')} collapsible={false}>
        <DeleteAccount />
      </SettingsSection>
    </>
  );
}

function Identity() {
  // The empty object covers the time without a user, for instance when the sign-out after a
  // deletion empties the store while this tab is still drawn.
  const { first_name, last_name, email = '', profilePicture } = useAppSelector(selectUser) ?? {};
  // May be empty. The line with the name is then left out, and getInitials falls back to the
  // e-mail address.
  const fullName = formatFullName(first_name, last_name);
  return (
    <div className="settings-box settings-row privacy-row">
      <span className="privacy-avatar">
        <Picture src={profilePicture} standIn={getInitials(fullName, email)} />
      </span>
      <div>
        {fullName && <strong>{fullName}</strong>}
        <span className="privacy-email">
          <MailIcon size={16} />
          {email}
        </span>
      </div>
    </div>
  );
}

function Password() {
  const { t } = useTranslation('account');
  // Undefined until the form has been opened once. This differs from "closed" so that the row
  // takes the focus only after the form has gone, and not when the tab is first shown.
  const [form, setForm] = useState<'open' | 'closed'>();
  // Replaces the row instead of covering it. The row is therefore mounted anew when the form
  // closes, which is the moment `autoFocus` takes effect. It also means that a reopened form
  // starts empty.
  if (form === 'open') return <PasswordForm onClose={() => setForm('closed')} />;
  // The dots are fixed text and say nothing about the length of the password.
  return (
    <button
      type="button"
      className="settings-box settings-row privacy-row"
      aria-label={t('ChangePasswordLabel')}
      autoFocus={form === 'closed'} // oxlint-disable-line jsx-a11y/no-autofocus -- the form that had the focus is gone
      onClick={() => setForm('open')}
    >
      <LockIcon />
      <span className="privacy-mask">••••••••••</span>
      <ChevronRightIcon />
    </button>
  );
}

/**
 * Passes the current language of the interface, so the policy opens to match what the user is
 * reading.
 */
function ReadPolicyButton() {
  const { t, i18n } = useTranslation('account');
  return (
    <BaseButton
      size="small"
      title={t('ReadMoreLabel')}
      onClick={() => openOutside(getSiteLink('privacy', i18n.language))}
    />
  );
}

function DeleteAccount() {
  const { t } = useTranslation('account');
  // Tells whether the dialog is open. The state of the same name in DeleteAccountModal means
  // something else: that its request is pending.
  const [isAsking, setIsAsking] = useState(false);
  // The dialog is rendered even while closed, so its own state outlives each closing. Its place
  // inside the row doesn't affect the layout, because antd draws a modal outside its parent
  // element.
  return (
    <div className="settings-box settings-row privacy-row">
      <TrashIcon />
      <p>{t('DeleteAccountText')}</p>
      <Button danger onClick={() => setIsAsking(true)}>
        {t('DeleteAccountTitle')}
      </Button>
      <DeleteAccountModal open={isAsking} onClose={() => setIsAsking(false)} />
    </div>
  );
}
