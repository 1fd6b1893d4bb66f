/*
 * Lets the user confirm the deletion of the account, which is scheduled rather than done at once.
 * Confirming sends the time of deletion as a user setting, then shows a message, closes the dialog
 * and signs the user out after a short delay. If the request fails, the dialog stays open for
 * another attempt and nobody is signed out.
 */
import { Modal } from 'antd';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { signOut } from '../../core/auth/signOut';
import { userApi } from '../../core/auth/userApi';
import { logError } from '../../core/log';
import { openOutside } from '../../core/pages/openPage';
import { getSiteLink } from '../../core/pages/siteLinks';
import { currentSession } from '../../core/service/session';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { notClosableWhile } from '../../kit/dialogs/notClosableWhile';

/**
 * A fixed length of 24 hours, so a change to or from summer time doesn't shift the result: 30 ×
 * 86,400,000 ms are always 720 hours.
 */
const DAY_MS = 24 * 60 * 60 * 1000;
const DAYS_UNTIL_DELETION = 30;
/** Time to read the success message. */
const SIGN_OUT_DELAY_MS = 2000;

type DeleteAccountModalProps = { open: boolean; onClose: () => void };

/** Asks the service to delete the account in thirty days. */
export function DeleteAccountModal({ open, onClose }: DeleteAccountModalProps) {
  const { t, i18n } = useTranslation('account');
  const dispatch = useAppDispatch();
  const email = useAppSelector(state => selectUser(state)?.email);
  const [isAsking, setIsAsking] = useState(false);

  const ask = async () => {
    setIsAsking(true);
    // Counted from the browser's clock at the moment of the click, and sent in UTC.
    const deleteAccountAt = new Date(Date.now() + DAYS_UNTIL_DELETION * DAY_MS).toISOString();
    try {
      await userApi.updateUserSettings({ deleteAccountAt });
      showSuccessToast(t('DeleteAccountModal'));
      onClose();
      // Taken before the delay, so the timer can compare it with the session at that time. The
      // timer is not tied to the component and still fires when the dialog is gone.
      const session = currentSession();
      setTimeout(() => {
        // Another user may have signed in meanwhile.
        if (currentSession() === session) dispatch(signOut());
      }, SIGN_OUT_DELAY_MS);
    } catch (error) {
      logError('Error deleting account:', error);
      showErrorToast(t('Failed to delete account. Please try again.'));
    }
    // Also reached after an error, as the catch block doesn't rethrow. The reset is needed after a
    // success too: the privacy tab keeps this component mounted while it is closed, and the next
    // opening would otherwise show a locked dialog.
    setIsAsking(false);
  };

  return (
    <Modal
      open={open}
      title={t('DeleteAccountTitle')}
      centered
      okText={t('DeleteAccountTitle')}
      okButtonProps={{ danger: true, type: 'default', loading: isAsking }}
      cancelText={t('Cancel')}
      cancelButtonProps={{ disabled: isAsking }}
      {...notClosableWhile(isAsking)}
      onOk={() => void ask()}
      onCancel={onClose}
    >
      <div className="delete-account-text">
        <p>
          {t('DeleteAccount1')}{' '}
          <button type="button" onClick={() => openOutside(getSiteLink('privacy', i18n.language))}>
            {t('DeleteAccount1Bis')}
          </button>
        </p>
        <p>{t('DeleteAccount2')}</p>
        <p>
          {t('DeleteAccount3')} <strong>{email}</strong>
        </p>
        <p>{t('DeleteAccount4')}</p>
        <p className="is-warning">{t('DeleteAccount5')}</p>
      </div>
    </Modal>
  );
}
