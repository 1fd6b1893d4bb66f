/*
 * Shows the toolbar button that opens the modal with the options for a new location. Users without
 * the permission get nothing at all, whereas a lock reason from useOfflineReason is passed on to a
 * button that stays in place.
 */
import { selectMayAddLocations } from '../../core/auth/permissions';
import { useLabelPreferences } from '../../core/labels';
import { ANCHORS } from '../../core/pages/anchors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { WhiteButton } from '../../kit/buttons/BaseButton';
import { PlusIcon } from '../../kit/icons/actionIcons';
import { useOfflineReason } from '../useOfflineReason';

export function AddLocationToolbarButton() {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const isOffered = useAppSelector(selectMayAddLocations);
  const lockReason = useOfflineReason();
  // Comes after all hooks, so that their order stays the same when the permission changes.
  if (!isOffered) return null;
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
