import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { selectUserId } from '../core/auth/authSelectors';
import { fetchOnboardingGuide } from '../core/guide/onboardingGuideOperations';
import { ROUTES } from '../core/pages/routes';
import { useIsOffline } from '../core/service/network';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';

/** Loads the user's progress in the guide: with each visit to the home page, and on other pages only once. */
export function useOnboardingGuideRefresh() {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectUserId);
  const isOffline = useIsOffline();
  const isHome = useLocation().pathname === ROUTES.HOME;

  useEffect(() => {
    if (userId && !isOffline) void dispatch(fetchOnboardingGuide({ force: isHome }));
  }, [dispatch, userId, isOffline, isHome]);
}
