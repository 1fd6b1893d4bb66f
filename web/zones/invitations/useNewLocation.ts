import { useNavigate } from 'react-router';
import { useLabelPreferences } from '../../core/labels';
import { newLocationPath } from '../../core/pages/routes';
import { useAppDispatch } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import type { SubscriptionPreferenceTarget } from '../../core/ui/uiTypes';
import type { SubscriptionLevel } from '../../core/users/billingTypes';

/** Opens the form or the invitation for a new location. Before the first one, a brand admin chooses who pays. */
export function useNewLocation() {
  const { locationLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  return (target: SubscriptionPreferenceTarget, level: SubscriptionLevel | undefined) => {
    if (level === 'none') dispatch(uiActions.openSubscriptionPreferenceModal(target));
    else if (target === 'invite') dispatch(uiActions.openInviteLocationModal());
    else void navigate(newLocationPath({ location: locationLabel }));
  };
}
