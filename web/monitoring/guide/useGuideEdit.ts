/*
 * Sends changes of the guide to the store and turns the outcome into toasts and a boolean.
 * `hideGuide` builds on `edit`, so its failures are reported there.
 */
import { useTranslation } from 'react-i18next';
import { dismissOnboardingGuide } from '../../core/guide/onboardingGuideOperations';
import { useAppDispatch } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { showErrorToast, showInfoToast } from '../../core/toasts';

type Edit = AppThunk<Promise<{ meta: { requestStatus: 'fulfilled' | 'rejected'; aborted?: boolean } }>>;

/** Functions that edit the guide. Each resolves to whether the service has accepted the change, and shows errors. */
export function useGuideEdit() {
  const { t } = useTranslation('guide');
  const dispatch = useAppDispatch();

  const edit = async (change: Edit) => {
    const { meta } = await dispatch(change);
    // An aborted change shows no error but still resolves to false, so callers don't treat it as
    // accepted.
    if (meta.requestStatus === 'rejected' && !meta.aborted) showErrorToast(t('GUIDE_ACTION_ERROR'));
    return meta.requestStatus === 'fulfilled';
  };
  const hideGuide = async () => {
    const isHidden = await edit(dismissOnboardingGuide());
    if (isHidden) showInfoToast(t('GUIDE_HIDDEN_TOAST'));
    return isHidden;
  };
  return { edit, hideGuide };
}
