/*
 * Asks a brand admin to confirm the demotion and carries it out. The dialog opens by a flag in the
 * store, and its content loads the locations to find out whether the demotion is possible yet.
 * Only when the default location alone is left can the button be used. The outer component holds
 * the running state, and the inner one reports to it when the request starts and ends.
 */
import { Button, Modal } from 'antd';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { demoteFromBrandAdmin } from '../../core/auth/authOperations';
import { locationsApi } from '../../core/locations/locationsApi';
import { logError } from '../../core/log';
import { useLoad } from '../../core/requests/useLoad';
import { getErrorReason } from '../../core/service/apiError';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showGeneralError } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import { notClosableWhile } from '../../kit/dialogs/notClosableWhile';
import { LoadError } from '../../kit/pageParts/EmptyState';
import { Notice } from '../../kit/pageParts/Notice';
import { Skeleton } from '../../kit/waiting/Skeleton';
import './DemoteModal.css';

/** Turns a brand admin back into a user with one location. */
export function DemoteModal() {
  const { t } = useTranslation('account');
  const dispatch = useAppDispatch();
  const isOpen = useAppSelector(({ ui }) => ui.demoteModalOpen);
  // Kept here and not in `Demotion`, because the dialog itself needs it to stay open while the
  // request is running.
  const [isRunning, setIsRunning] = useState(false);
  const close = () => dispatch(uiActions.closeDemoteModal());
  return (
    <Modal
      open={isOpen}
      title={t('demoteModalTitle')}
      centered
      width={520}
      footer={null}
      {...notClosableWhile(isRunning)}
      destroyOnHidden
      onCancel={close}
    >
      <Demotion isRunning={isRunning} onRun={setIsRunning} onClose={close} />
    </Modal>
  );
}

type DemotionProps = { isRunning: boolean; onRun: (isRunning: boolean) => void; onClose: () => void };

/**
 * A component of its own, so that the locations are loaded when the dialog's content is mounted
 * and not while it is closed. With `destroyOnHidden` the content is removed on closing and mounted
 * anew the next time.
 */
function Demotion({ isRunning, onRun, onClose }: DemotionProps) {
  const { t } = useTranslation('account');
  const dispatch = useAppDispatch();
  // While the locations are loading or after a failure, `isReady` below stays false and the button
  // is locked. An answer with the default location alone makes it true, one more location makes it
  // false, and an empty list counts as ready.
  const load = useLoad('locations', locationsApi.getUserLocations);
  // The brand admin first has to delete all locations except for the default one.
  const isReady = load.status === 'answered' && load.answer.every(location => location.is_default);

  const demote = async () => {
    onRun(true);
    try {
      // `unwrap` turns a rejected thunk into an exception. Without it the dialog would close even
      // after a failure.
      await dispatch(demoteFromBrandAdmin()).unwrap();
      onClose();
    } catch (error) {
      logError('Error demoting from brand admin:', error);
      // A reason from the service gets a dialog of its own, since it may tell the user what to do.
      // Otherwise the general error appears. In both cases this dialog stays open for another try.
      const reason = getErrorReason(error);
      if (reason) void Modal.error({ title: t('demoteErrorTitle'), content: reason, centered: true });
      else showGeneralError();
    }
    // Runs after success too, because the outer component stays mounted and would otherwise keep
    // the next opening locked.
    onRun(false);
  };

  return (
    <div className="demotion">
      <p>{t('demoteModalDescription')}</p>
      {load.status === 'waiting' && <Skeleton width="100%" height={42} radius={8} />}
      {load.status === 'failed' && <LoadError onRetry={load.retry} />}
      {load.status === 'answered' && (
        <Notice
          kind={isReady ? 'success' : 'warning'}
          title={t(isReady ? 'demoteReadyMessage' : 'demoteModalWarning')}
        />
      )}
      <footer>
        <Button disabled={isRunning} onClick={onClose}>
          {t('Cancel')}
        </Button>
        <Button danger loading={isRunning} disabled={!isReady} onClick={() => void demote()}>
          {t('demoteButton')}
        </Button>
      </footer>
    </div>
  );
}
