import { ANCHORS } from '../../core/anchors';
import { selectUser } from '../../core/auth/authSelectors';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { useLabelPreferences } from '../../core/labels';
import { uiActions } from '../../core/ui/uiActions';
import { WhiteButton } from '../../kit/base/buttons/BaseButton';
import { PlusIcon } from '../../kit/base/icons/actionIcons';
import { useOfflineReason } from '../useOfflineReason';

/** Location admins look after what is there. */
export function AddLocationToolbarButton() {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const user = useAppSelector(selectUser);
  const lockReason = useOfflineReason();
  if (!user?.isBrandAdmin && user?.role !== 'brand-admin' && user?.role !== 'location') return null;
  return (
    <span id={ANCHORS.tourAddLocationButton}>
      <WhiteButton
        size="small"
        icon={<PlusIcon />}
        title={t('New')}
        lockReason={lockReason}
        onClick={() => dispatch(uiActions.openLocationOptionsModal())}
      />
    </span>
  );
}
