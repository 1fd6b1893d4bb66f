import { Button, Form, Modal, type RefSelectProps } from 'antd';
import { useRef, useState, type RefObject } from 'react';
import { useNavigate } from 'react-router';
import { selectIsBrandAdmin, selectUser } from '../../core/auth/authSelectors';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { useLabelPreferences } from '../../core/labels';
import { locationsPath } from '../../core/routes';
import { showErrorToast, showWarningToast } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import { IconButton } from '../../kit/base/buttons/IconButton';
import { ArrowLeftIcon } from '../../kit/base/icons/signIcons';
import { useIsMounted } from '../../kit/base/screen/useIsMounted';
import { uniqueLowercaseEmails, validEmails } from './emailLists';
import { InviteEmailTagsSelect } from './InviteEmailTagsSelect';
import { followUpInvitations, sendInvitations } from './sendInvitations';
import './invitations.css';

/** Asks people to join as locations of this account. */
export function InviteLocationModal() {
  const { t, tLocationLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const open = useAppSelector(state => state.ui.inviteLocationModalOpen);
  const close = () => dispatch(uiActions.closeInviteLocationModal());
  const field = useRef<RefSelectProps>(null);
  const goBack = () => {
    close();
    dispatch(uiActions.openLocationOptionsModal());
  };
  return (
    <Modal
      open={open}
      onCancel={close}
      afterOpenChange={isShown => isShown && field.current?.focus()}
      title={
        <span className="invite-title">
          <IconButton label={t('Back', { ns: 'playingBar' })} icon={<ArrowLeftIcon />} onClick={goBack} />
          {tLocationLabel('Invite a location', { ns: 'account' })}
        </span>
      }
      width={575}
      footer={null}
      centered
      destroyOnHidden
    >
      <InviteForm field={field} />
    </Modal>
  );
}

function InviteForm({ field }: { field: RefObject<RefSelectProps | null> }) {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const user = useAppSelector(selectUser);
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const [form] = Form.useForm<{ emails: string[] }>();
  /** Also what is still being typed: the press on the button enters it. */
  const [filled, setFilled] = useState<string[]>([]);
  const [isSending, setIsSending] = useState(false);
  const isMounted = useIsMounted();
  const text = (key: string, values?: object) => t(key, { ns: 'account', ...values });

  const send = async (emails: string[]) => {
    const wanted = uniqueLowercaseEmails(emails);
    if (wanted.length === 0 || isSending) return;
    setIsSending(true);
    const { sent, failed, hasBrandAdmin } = await sendInvitations(wanted);
    if (hasBrandAdmin) showErrorToast(text('cannotInviteBrandAdminAsLocation'));
    if (sent.length > 0) {
      await dispatch(followUpInvitations(sent, isBrandAdmin));
      dispatch(uiActions.openInviteSuccessModal(sent));
      // Whoever has closed the dialog meanwhile is about something else.
      if (isMounted.current) {
        void navigate(`${locationsPath(user?.labelPreferences)}?tab=invitations`);
        dispatch(uiActions.closeInviteLocationModal());
      }
    }
    if (failed.length > 0) {
      if (sent.length === 0) showErrorToast(text('failedToSendInvitation'));
      else {
        const counts = { sent: sent.length, failed: failed.join(', ') };
        showWarningToast(text('invitationsPartialSuccess', counts));
      }
    }
    setIsSending(false);
  };
  const validateEmails = async (_: unknown, value: string[]) => {
    if (validEmails(value).length === 0) throw new Error(text('Please enter a valid email address'));
  };
  return (
    <Form
      form={form}
      layout="vertical"
      requiredMark={false}
      className="invite-form"
      onValuesChange={(_, { emails }) => setFilled(emails)}
      onFinish={({ emails }) => void send(emails)}
    >
      <Form.Item
        name="emails"
        label={text('Email address(es)')}
        extra={text('inviteLocationEmailsHint')}
        validateTrigger={['onChange', 'onBlur']}
        rules={[{ validator: validateEmails }]}
      >
        <InviteEmailTagsSelect
          ref={field}
          placeholder={text('Enter email addresses')}
          onSearch={typed => setFilled([...(form.getFieldValue('emails') ?? []), typed])}
        />
      </Form.Item>
      <Button
        type="primary"
        size="large"
        htmlType="submit"
        disabled={isSending || validEmails(filled).length === 0}
      >
        {text(isSending ? 'Sending...' : 'Send invitations')}
      </Button>
    </Form>
  );
}
