/*
 * Lets the user replace the password after entering the current one. The form checks its rules
 * first and calls `save` only if all fields pass, so `save` does no checks of its own. A success
 * closes the form through `onClose`. After a failure it stays open with the values typed so far.
 */
import { Button, Form, Input } from 'antd';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { userApi } from '../../core/auth/userApi';
import { getErrorText } from '../../core/service/apiError';
import { showErrorToast, showSuccessToast } from '../../core/toasts';

type Passwords = { oldPassword: string; password: string; confirmPassword: string };

export function PasswordForm({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation('account');
  const [isSaving, setIsSaving] = useState(false);

  // The confirmation is left out here, since it only serves the check in the form and is not sent.
  const save = async ({ oldPassword, password }: Passwords) => {
    setIsSaving(true);
    try {
      await userApi.setPassword(oldPassword, password);
      showSuccessToast(t('PasswordChangedSuccess'));
      onClose();
    } catch (error) {
      // Prefers the text from the service. The translated message is used when getErrorText finds
      // none, for example if the error text is blank.
      showErrorToast(getErrorText(error) ?? t('PasswordChangeError'));
      // Only a failure unlocks the form. After a success `onClose` removes it, and staying locked
      // until then prevents a second submission.
      setIsSaving(false);
    }
  };

  return (
    <Form<Passwords>
      className="settings-box is-padded password-form"
      layout="vertical"
      requiredMark={false}
      disabled={isSaving}
      onFinish={values => void save(values)}
    >
      <Form.Item
        name="oldPassword"
        label={t('CurrentPasswordLabel')}
        rules={[{ required: true, message: t('EnterCurrentPassword') }]}
      >
        <Input.Password
          autoFocus // oxlint-disable-line jsx-a11y/no-autofocus -- the user has just opened the form
          autoComplete="current-password"
          placeholder={t('ChangePasswordPlaceholderCurrent')}
        />
      </Form.Item>
      <Form.Item
        name="password"
        label={t('NewPasswordLabel')}
        dependencies={['oldPassword']}
        rules={[
          { required: true, message: t('EnterNewPassword') },
          ({ getFieldValue }) => ({
            // Runs again when the current password changes, because `dependencies` names that
            // field. If both are "one" this fails, and changing the current password to "old"
            // clears the error without touching this field. An empty value passes, as the
            // `required` rule already reports it.
            async validator(_, password?: string) {
              if (password && password === getFieldValue('oldPassword'))
                throw new Error(t('SamePasswordAsCurrent'));
            },
          }),
        ]}
      >
        <Input.Password autoComplete="new-password" placeholder={t('ChangePasswordPlaceholderNew')} />
      </Form.Item>
      <Form.Item
        name="confirmPassword"
        label={t('ConfirmNewPasswordLabel')}
        dependencies={['password']}
        rules={[
          { required: true, message: t('PasswordConfirmRequired') },
          ({ getFieldValue }) => ({
            // The dependency on the new password matters if the user edits that one last: a
            // confirmation that matched before is then checked again.
            async validator(_, confirmed?: string) {
              if (confirmed && confirmed !== getFieldValue('password'))
                throw new Error(t('PasswordsDoNotMatch'));
            },
          }),
        ]}
      >
        <Input.Password autoComplete="new-password" placeholder={t('ChangePasswordPlaceholderConfirm')} />
      </Form.Item>
      <footer>
        <Button disabled={isSaving} onClick={onClose}>
          {t('Cancel')}
        </Button>
        <Button type="primary" htmlType="submit" loading={isSaving}>
          {t('UpdatePasswordButton')}
        </Button>
      </footer>
    </Form>
  );
}
