/*
 * Shows a dialog that is open for as long as it is mounted. Closing it only dispatches
 * `closePermissionsModal`, so the parent has to stop rendering it in response.
 */
import { Button, Modal } from 'antd';
import { useTranslation } from 'react-i18next';
import { useAppDispatch } from '../core/store/hooks';
import { uiActions } from '../core/ui/uiActions';
import { EmptyState } from '../kit/pageParts/EmptyState';
import { LockIcon } from '../kit/icons/signIcons';
import { VISUALLY_HIDDEN_STYLE } from '../kit/screen/visuallyHidden';

/** Tells location admins that their brand admin has disabled a feature. */
export function PermissionsModal() {
  const { t } = useTranslation('permissions');
  const dispatch = useAppDispatch();
  const close = () => dispatch(uiActions.closePermissionsModal());
  // The title appears twice on purpose: the hidden one names the dialog for screen readers, and
  // the one in `EmptyState` is visible.
  return (
    <Modal
      open
      title={<span style={VISUALLY_HIDDEN_STYLE}>{t('featureDisabledTitle')}</span>}
      onCancel={close}
      width={400}
      footer={null}
      centered
      destroyOnHidden
    >
      <EmptyState
        icon={<LockIcon size={48} />}
        title={t('featureDisabledTitle')}
        text={t('featureDisabledSubtitle')}
        action={
          <Button type="primary" onClick={close}>
            {t('gotIt')}
          </Button>
        }
      />
    </Modal>
  );
}
