import { ANCHORS } from '../../core/anchors';
import { selectMayAddLocations } from '../../core/auth/permissions';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { useLabelPreferences } from '../../core/labels';
import { uiActions } from '../../core/ui/uiActions';
import { WhiteButton } from '../../kit/buttons/BaseButton';
import { PlusIcon } from '../../kit/icons/actionIcons';
import { useOfflineReason } from '../useOfflineReason';

export function AddLocationToolbarButton() {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const isOffered = useAppSelector(selectMayAddLocations);
  const lockReason = useOfflineReason();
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
