/*
 * Shows a dialog that collects e-mail addresses and sends an invitation to each distinct one. The
 * outer component takes the open state from the store and owns the ref to the field, because both
 * the opening of the dialog and a failed sending move the focus there. A submission passes through
 * `send`, which cleans the list, sends it as a job with progress, and then reports either failures
 * in the field or success in another dialog. The user may close the dialog while requests run, so
 * the code checks whether the form is still mounted before it touches the form or the page.
 */
import { Button, Form, Modal, type RefSelectProps } from 'antd';
import { useRef, useState, type RefObject } from 'react';
import { useNavigate } from 'react-router';
import { selectIsBrandAdmin, selectUser } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { logError } from '../../core/log';
import { locationsPath } from '../../core/pages/routes';
import { followProgress, useProgress } from '../../core/requests/progress';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showLastingToast } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import { IconButton } from '../../kit/buttons/IconButton';
import { ArrowLeftIcon } from '../../kit/icons/signIcons';
import { useIsMounted } from '../../kit/screen/useIsMounted';
import { listFew } from '../../texts/formats';
import { uniqueLowercaseEmails, validEmails } from './emailLists';
import { InviteEmailTagsSelect } from './InviteEmailTagsSelect';
import { followUpInvitations, sendInvitations } from './sendInvitations';
import './invitations.css';

/**
 * `followProgress` and `useProgress` must get the same key, or the form wouldn't see the progress
 * of the job that `send` starts.
 */
const JOB = 'invitations';

/** Invites people by e-mail to join the account as locations. */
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
  // The focus waits for `afterOpenChange`, when the field exists. `destroyOnHidden` unmounts the
  // form on closing, so typed addresses and errors don't survive until the next opening.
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
  /** The addresses in the field, including the one that is being typed. The button is disabled while none is valid. */
  const [filled, setFilled] = useState<string[]>([]);
  const progress = useProgress(JOB);
  const isMounted = useIsMounted();
  const text = (key: string, values?: object) => t(key, { ns: 'account', ...values });

  const send = async (emails: string[]) => {
    const wanted = uniqueLowercaseEmails(emails);
    // The validator already demands a valid address. This line also stops a second submission
    // while a job is running.
    if (wanted.length === 0 || progress) return;
    // The follow-up is awaited inside the job, so the form stays disabled until the reloading is
    // over too. `isBrandAdmin` is the value from before the sending, which `followUpInvitations`
    // relies on.
    const { sent, failed, hasBrandAdmin } = await followProgress(JOB, wanted.length, async onStep => {
      const outcome = await sendInvitations(wanted, onStep);
      if (outcome.sent.length > 0) await dispatch(followUpInvitations(outcome.sent, isBrandAdmin));
      return outcome;
    });
    if (hasBrandAdmin) showErrorToast(text('cannotInviteBrandAdminAsLocation'));
    if (failed.length > 0) return showFailed(failed, sent.length);
    // Reached with nothing sent and nothing failed if the only address belongs to a brand admin.
    // The toast has explained it, and the dialog stays open with the address.
    if (sent.length === 0) return;
    dispatch(uiActions.openInviteSuccessModal(sent));
    // If the user has closed the dialog meanwhile, the page must not change.
    if (!isMounted.current) return;
    void navigate(`${locationsPath(user?.labelPreferences)}?tab=invitations`);
    dispatch(uiActions.closeInviteLocationModal());
  };
  /** Addresses that failed stay in the field, so that the user can correct or retry them. */
  const showFailed = (failed: string[], sent: number) => {
    // With 2 sent and 2 failed, the message gives the number sent and names the failed addresses.
    // With none sent, a general message is enough, since the field still shows them.
    const message =
      sent > 0
        ? text('invitationsPartialSuccess', { sent, failed: listFew(failed) })
        : text('failedToSendInvitation');
    // Without a mounted form there is no field to carry the error, so a toast carries it instead.
    if (!isMounted.current) return showLastingToast('error', message);
    // `setFields` doesn't trigger `onValuesChange`, so `filled` has to be updated separately.
    // Otherwise it would still contain the addresses that were sent.
    form.setFields([{ name: 'emails', value: failed, errors: [message] }]);
    setFilled(failed);
    field.current?.focus();
  };
  const validateEmails = async (_: unknown, value: string[]) => {
    if (validEmails(value).length === 0) throw new Error(text('Please enter a valid email address'));
  };
  // The form has no initial values, so `getFieldValue` gives undefined until something is entered,
  // hence the empty list in `onSearch`. Refusals of single addresses don't reject `send`; the
  // catch in `onFinish` logs other errors.
  return (
    <Form
      form={form}
      layout="vertical"
      requiredMark={false}
      className="invite-form"
      disabled={progress !== undefined}
      onValuesChange={(_, { emails }) => setFilled(emails)}
      onFinish={({ emails }) =>
        void send(emails).catch(error => logError('Error sending invitations:', error))
      }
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
        disabled={progress !== undefined || validEmails(filled).length === 0}
      >
        {progress ? `${text('Sending...')} ${progress.done}/${progress.total}` : text('Send invitations')}
      </Button>
    </Form>
  );
}
