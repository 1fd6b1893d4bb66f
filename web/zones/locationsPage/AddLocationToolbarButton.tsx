import { ANCHORS } from '../../core/anchors';
import { selectUser } from '../../core/auth/authSelectors';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { useLabelPreferences } from '../../core/labels';
import { useIsOffline } from '../../core/network';
import { uiActions } from '../../core/ui/uiActions';
import { WhiteButton } from '../../kit/base/buttons/BaseButton';
import { PlusIcon } from '../../kit/base/icons/actionIcons';
import { OfflineTip } from '../OfflineTip';

/** Location admins look after what is there. */
export function AddLocationToolbarButton() {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const user = useAppSelector(selectUser);
  const { isOffline } = useIsOffline();
  if (!user?.isBrandAdmin && user?.role !== 'brand-admin' && user?.role !== 'location') return null;
  return (
    <OfflineTip>
      <span id={ANCHORS.tourAddLocationButton}>
        <WhiteButton
          size="small"
          icon={<PlusIcon />}
          title={t('New')}
          disabled={isOffline}
          onClick={() => dispatch(uiActions.openLocationOptionsModal())}
        />
      </span>
    </OfflineTip>
  );
}
