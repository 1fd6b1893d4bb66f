/*
 * Asks for an e-mail address and sends an invitation to it. On success the dialog closes and a
 * separate message takes its place; on failure the reason appears below the field, which gets the
 * focus back. The function that returns the focus is obtained in the first render, before
 * `autoFocus` moves it, and is handed to the success message, since this form is gone by the time
 * that message closes.
 */
import { Button, Form, Input, Modal } from 'antd';
import { useState } from 'react';
import { flushSync } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { logError } from '../../core/log';
import { ApiError } from '../../core/service/apiError';
import { resellerApi } from '../../core/users/resellerApi';
import { returnFocus } from '../../kit/screen/keepFocus';
import { useIsMounted } from '../../kit/screen/useIsMounted';
import './clientDialogs.css';

type InviteBrandAdminModalProps = { open: boolean; onClose: () => void; onSuccess?: () => void };

/** Invites a brand admin to become a client of the reseller. */
export function InviteBrandAdminModal({ open, ...form }: InviteBrandAdminModalProps) {
  const { t } = useTranslation('userManagement');
  return (
    <Modal
      open={open}
      title={t('Invite User')}
      onCancel={form.onClose}
      width={600}
      footer={null}
      centered
      destroyOnHidden
    >
      <InviteForm {...form} />
    </Modal>
  );
}

/**
 * Unmounted with the closed dialog, so the address, the error and `isSending` start afresh with
 * each opening.
 */
function InviteForm({ onClose, onSuccess }: Omit<InviteBrandAdminModalProps, 'open'>) {
  const { t } = useTranslation(['userManagement', 'account']);
  const [form] = Form.useForm<{ email: string }>();
  const [isSending, setIsSending] = useState(false);
  const isMounted = useIsMounted();
  // When the invitation is sent, a success message replaces this dialog, and returns the focus when it closes.
  const [giveFocusBack] = useState(returnFocus);

  // Runs after the rules of the field have passed. A success leaves `isSending` set: the form is
  // about to go, and the button can't send a second invitation while the dialog closes.
  const send = async ({ email }: { email: string }) => {
    setIsSending(true);
    // Takes away the reason of an earlier failed attempt, so that it isn't shown while the new
    // request is running.
    form.setFields([{ name: 'email', errors: [] }]);
    try {
      await resellerApi.inviteBrandAdmin(email);
      // Cancel stays enabled during the request, so the form may be gone by now. Then there is
      // nothing to close, but the invitation has been sent, and the message below still tells the
      // user so.
      if (isMounted.current) onClose();
      onSuccess?.();
      Modal.success({
        title: t('Invitation Sent'),
        content: t(
          'The invitation has been sent successfully. The user will appear in this list once they accept the invitation.',
        ),
        okText: t('OK'),
        centered: true,
        width: 600,
        mask: { closable: true },
        afterClose: giveFocusBack,
      });
    } catch (error) {
      logError('Failed to invite a client:', error);
      // Just this code from the service gets a sentence of its own. Other failures, including
      // errors that are no `ApiError`, get the general one.
      const isNoBrandAdmin = error instanceof ApiError && error.code === 'USER_NOT_A_BRAND_ADMIN';
      const reason = isNoBrandAdmin
        ? t('You can only invite brand admin users')
        : t('Failed to send invitation');
      form.setFields([{ name: 'email', errors: [reason] }]);
      // React batches state updates: without `flushSync`, the field would still be disabled in the
      // DOM when `focusField` runs in the next step.
      flushSync(() => setIsSending(false)); // a disabled field can't take the focus
      form.focusField('email');
    }
  };
  return (
    <Form
      form={form}
      layout="vertical"
      requiredMark={false}
      noValidate // otherwise the browser shows its own error messages
      disabled={isSending}
      onFinish={values => void send(values)}
    >
      <Form.Item
        name="email"
        label={t('Email Address')}
        extra={t(
          'An invitation email will be sent to the provided email address. The user will be able to create their account and start managing their locations.',
        )}
        validateFirst
        rules={[
          { required: true, message: t('Please enter an email address') },
          { type: 'email', message: t('Please enter a valid email address') },
        ]}
      >
        <Input
          autoFocus // oxlint-disable-line jsx-a11y/no-autofocus -- the dialog has no other field
          type="email" // the browser removes spaces around a pasted address
          placeholder={t('Enter email address')}
        />
      </Form.Item>
      <div className="client-dialog-buttons">
        <Button disabled={false} onClick={onClose}>
          {t('Cancel')}
        </Button>
        <Button type="primary" htmlType="submit" disabled={isSending}>
          {t(isSending ? 'Sending...' : 'Send Invitation')}
        </Button>
      </div>
    </Form>
  );
}
