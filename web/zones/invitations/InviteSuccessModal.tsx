/*
 * Shows a confirmation dialog whose open state and addresses both come from the store.
 * `InviteLocationModal` fills them when it dispatches `openInviteSuccessModal`, so this dialog
 * needs nothing from the form, which may be unmounted by then. Closing the dialog and pressing its
 * button dispatch the same action.
 */
import { Button, Modal } from 'antd';
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { CheckIcon } from '../../kit/icons/actionIcons';
import { EmptyState } from '../../kit/pageParts/EmptyState';
import { VISUALLY_HIDDEN_STYLE } from '../../kit/screen/visuallyHidden';
import './invitations.css';

/** Confirms that invitations were sent. */
export function InviteSuccessModal() {
  const { t } = useTranslation('account');
  const dispatch = useAppDispatch();
  const open = useAppSelector(state => state.ui.inviteSuccessModalOpen);
  const emails = useAppSelector(state => state.ui.inviteSuccessEmails);
  const close = () => dispatch(uiActions.closeInviteSuccessModal());
  // Undefined for an empty list, and then the dialog shows no text below its title. One address is
  // named in the text, while three addresses give only the count 3.
  const [email] = emails;
  // The dialog title is hidden visually but still names the dialog for screen readers. Sighted
  // users read the same words in `EmptyState`.
  return (
    <Modal
      open={open}
      title={<span style={VISUALLY_HIDDEN_STYLE}>{t('invitationSentSuccessfully')}</span>}
      onCancel={close}
      width={460}
      footer={null}
      centered
      destroyOnHidden
    >
      <EmptyState
        icon={
          <span className="invite-success-disc">
            <CheckIcon size={32} />
          </span>
        }
        title={t('invitationSentSuccessfully')}
        text={
          emails.length > 1
            ? t('invitationSentToMultipleEmails', { count: emails.length })
            : email && t('invitationSentToEmail', { email })
        }
        action={
          <Button type="primary" size="large" onClick={close}>
            {t('Continue')}
          </Button>
        }
      />
    </Modal>
  );
}
