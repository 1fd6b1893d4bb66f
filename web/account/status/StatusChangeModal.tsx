/*
 * Explains what a user gains as brand admin and, on confirmation, dispatches the promotion.
 * Whether the dialog is open is kept in the store's `ui` state, while the running request is local
 * state here. Continue runs `promote`, which waits for the result and only then closes the dialog
 * and collapses the zones panel. If the promotion fails, the dialog stays open with an error
 * toast, so the user can try again or cancel.
 */
import { Button, Modal } from 'antd';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { promoteToBrandAdmin } from '../../core/auth/authOperations';
import { selectUser } from '../../core/auth/authSelectors';
import { assetUrl } from '../../core/config';
import { logError } from '../../core/log';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showGeneralError } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import { notClosableWhile } from '../../kit/dialogs/notClosableWhile';
import { CheckIcon } from '../../kit/icons/actionIcons';
import './StatusChangeModal.css';

/**
 * Each text is both the translation key and the React key, so the entries must stay unique, and a
 * changed text needs a matching translation.
 */
const GAINS = ['Central Dashboard', 'Permission management', 'Monitoring & analytics'];

/** Turns a user with one location into a brand admin. */
export function StatusChangeModal() {
  const { t } = useTranslation('account');
  const dispatch = useAppDispatch();
  const isOpen = useAppSelector(({ ui }) => ui.statusChangeModalOpen);
  const email = useAppSelector(state => selectUser(state)?.email);
  // Disables both buttons and feeds `notClosableWhile`, so a second click can't start a second
  // promotion.
  const [isRunning, setIsRunning] = useState(false);
  const close = () => dispatch(uiActions.closeStatusChangeModal());

  const promote = async () => {
    setIsRunning(true);
    try {
      // `unwrap` throws if the thunk was rejected. Without it, the awaited dispatch would resolve
      // even then, and the dialog would close as if the promotion had worked.
      await dispatch(promoteToBrandAdmin()).unwrap();
      close();
      // The zones panel opens automatically for users with one location, but not for brand admins.
      dispatch(uiActions.collapseZones());
    } catch (error) {
      logError('Error promoting to brand admin:', error);
      showGeneralError();
    }
    // Reached after success and failure alike, because the catch block doesn't rethrow.
    // `destroyOnHidden` drops only the dialog's content, not this state, so a flag left on would
    // block the buttons at the next opening.
    setIsRunning(false);
  };

  return (
    <Modal
      open={isOpen}
      title={t('Change of Status')}
      centered
      width={900}
      footer={null}
      {...notClosableWhile(isRunning)}
      destroyOnHidden
      onCancel={close}
    >
      <div className="status-change">
        <div>
          <p>{t('statusChangeDescription', { email })}</p>
          <ul className="settings-box">
            {GAINS.map(gain => (
              <li key={gain}>
                <CheckIcon size={18} />
                {t(gain)}
              </li>
            ))}
          </ul>
          <p className="status-change-way-back">{t('statusChangeReversible')}</p>
          <footer>
            <Button disabled={isRunning} onClick={close}>
              {t('Cancel')}
            </Button>
            <Button type="primary" disabled={isRunning} onClick={() => void promote()}>
              {isRunning ? t('Processing...') : t('Continue')}
            </Button>
          </footer>
        </div>
        <img
          src={assetUrl('images/console.png')}
          width={450}
          height={350}
          alt={t('Console Dashboard Preview')}
        />
      </div>
    </Modal>
  );
}
