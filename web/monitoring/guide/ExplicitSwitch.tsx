/*
 * Shows two chips that block or allow explicit tracks, with the active one taken from the
 * permissions in the store. A click sends the change through `changePermissions`, and a successful
 * save reloads the guide. A private hook requests the permissions for brand admins and watches the
 * shared loading flags to report a failed load.
 */
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUser, selectUserId } from '../../core/auth/authSelectors';
import { fetchOnboardingGuide } from '../../core/guide/onboardingGuideOperations';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast } from '../../core/toasts';
import {
  changePermissions,
  fetchPermissions,
  selectCanChangePermissions,
} from '../../core/users/permissionsOperations';
import { Chip } from '../../kit/chips/Chip';

const EXPLICIT = ['track:explicit:play'] as const;

/** Whether tracks with explicit lyrics may play in the locations of a brand. */
export function ExplicitSwitch({ lockReason }: { lockReason?: string }) {
  const { t } = useTranslation('guide');
  const dispatch = useAppDispatch();
  const isBrandAdmin = useAppSelector(state => selectUser(state)?.role === 'brand-admin');
  const isAllowed = useAppSelector(({ permissions }) => permissions.permissions.includes(EXPLICIT[0]));
  const isReady = useAppSelector(state => selectCanChangePermissions(state) && !state.permissions.loading);
  const [isSaving, setIsSaving] = useState(false);
  useFreshPermissions(isBrandAdmin);

  const save = async (allow: boolean) => {
    setIsSaving(true);
    const outcome = await dispatch(changePermissions(allow ? { add: EXPLICIT } : { remove: EXPLICIT }));
    setIsSaving(false);
    // Saving may change what the guide reports, so the guide is fetched again. The chips are
    // released before that and don't wait for it. An aborted change ends silently.
    if (changePermissions.fulfilled.match(outcome)) void dispatch(fetchOnboardingGuide({ force: true }));
    else if (!outcome.meta.aborted) showErrorToast(t('GUIDE_EXPLICIT_SAVE_ERROR'));
  };
  // Any one of these locks both chips. Only `lockReason` is also shown as a tooltip.
  const isOff = lockReason !== undefined || !isBrandAdmin || !isReady || isSaving;
  const choice = (textKey: string, allow: boolean) => (
    <Chip
      size="tiny"
      text={t(textKey)}
      active={isAllowed === allow}
      ariaPressed={isAllowed === allow}
      disabled={isOff}
      tooltip={lockReason}
      onClick={() => void save(allow)}
    />
  );
  return (
    <div role="group" aria-label={t('GUIDE_EXPLICIT_SWITCH_LABEL')} className="guide-explicit">
      {choice('GUIDE_EXPLICIT_BLOCK', false)}
      {choice('GUIDE_EXPLICIT_ALLOW', true)}
    </div>
  );
}

/** Loads the permissions, and shows an error if that fails, even if another component has sent the request. */
function useFreshPermissions(isWanted: boolean) {
  const { t } = useTranslation('guide');
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectUserId);
  const isLoading = useAppSelector(({ permissions }) => permissions.loading);
  const isLoaded = useAppSelector(({ permissions }) => Boolean(permissions.isLoaded));
  // User whose permissions were loading at the last run of the effect below, or null if nothing
  // was pending.
  const awaitedFor = useRef<string | null>(null);

  useEffect(() => {
    if (isWanted && userId) void dispatch(fetchPermissions());
  }, [dispatch, isWanted, userId]);

  useEffect(() => {
    if (isLoading) {
      awaitedFor.current = userId;
      return;
    }
    // Reached when loading is over. On a first run without a request the ref is still null, so no
    // error appears; the comparison also drops results awaited for another user.
    if (awaitedFor.current && awaitedFor.current === userId && !isLoaded) {
      showErrorToast(t('GUIDE_EXPLICIT_SAVE_ERROR'));
    }
    awaitedFor.current = null;
  }, [t, userId, isLoading, isLoaded]);
}
