import { useEffect, useLayoutEffect, useRef } from 'react';
import { fetchUser } from '../core/auth/authOperations';
import { selectIsBrandAdmin, selectUser, selectUserId } from '../core/auth/authSelectors';
import { languageActions } from '../core/auth/languageSlice';
import { useWindowReturn } from '../core/pages/useWindowReturn';
import { isDesktopOffline } from '../core/service/network';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { mainStore } from '../core/store/mainStore';
import { uiActions } from '../core/ui/uiActions';
import { billingApi } from '../core/users/billingApi';
import { isWindowUpTo } from '../kit/screen/windowWidth';
import { normalizeLanguageCode } from '../texts/language';

/** Effects of the main window that don't depend on the page. */
export function useStartupEffects() {
  useLanguage();
  useBillingAddressCheck();
  useNoContextMenu();
  useExpandSidebar();
  useZonesDrawer();
  useUserRefresh();
}

/** Switches to the language of the user's profile, also when another computer has changed it. */
function useLanguage() {
  const dispatch = useAppDispatch();
  const profileLanguage = useAppSelector(state => selectUser(state)?.language);

  useEffect(() => {
    const known = normalizeLanguageCode(profileLanguage);
    if (known && known !== mainStore().getState().language.language)
      dispatch(languageActions.setLanguage({ language: known }));
  }, [dispatch, profileLanguage]);
}

const ADDRESS_FIELDS = ['line1', 'city', 'zip', 'country'] as const;

/** Locations that pay for themselves need an address for their invoices. */
function useBillingAddressCheck() {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectUserId);
  const isLocationAdmin = useAppSelector(state => selectUser(state)?.role === 'location-admin');
  const checked = useRef<string>(undefined);

  useEffect(() => {
    if (!userId || !isLocationAdmin || checked.current === userId) return;
    checked.current = userId;
    const check = async () => {
      const { level } = await billingApi.getSubscriptionLevel();
      if (level !== 'location') return;
      const address = await billingApi.getBillingAddress();
      const isComplete = ADDRESS_FIELDS.every(field => address?.[field]);
      if (!isComplete && selectUserId(mainStore().getState()) === userId)
        dispatch(uiActions.openBillingAddressModal());
    };
    // If a request fails, the check runs again after the next reload.
    check().catch(() => {});
  }, [dispatch, userId, isLocationAdmin]);
}

function useNoContextMenu() {
  const isSignedIn = useAppSelector(state => selectUser(state) !== null);
  useEffect(() => {
    if (!isSignedIn) return;
    const prevent = (event: Event) => event.preventDefault();
    document.addEventListener('contextmenu', prevent);
    return () => document.removeEventListener('contextmenu', prevent);
  }, [isSignedIn]);
}

/** Expands the sidebar for brand admins, if the window is wide enough. */
function useExpandSidebar() {
  const dispatch = useAppDispatch();
  const brandAdminId = useAppSelector(state => (selectIsBrandAdmin(state) ? selectUserId(state) : undefined));
  useLayoutEffect(() => {
    if (brandAdminId && !isWindowUpTo('narrowSidebar')) dispatch(uiActions.openLibrary());
  }, [dispatch, brandAdminId]);
}

/** Opens the zones panel once for locations with several zones, and again after each product tour. */
function useZonesDrawer() {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectUserId);
  const role = useAppSelector(state => selectUser(state)?.role);
  const isReady = useAppSelector(({ zones }) => !zones.loading && zones.zones.length > 1);
  const { zonesCollapsed, billingAddressModalOpen, tourOpen } = useAppSelector(state => state.ui);
  const openedFor = useRef<string>(undefined);

  useLayoutEffect(() => {
    if (!userId || (role !== 'location' && role !== 'location-admin') || billingAddressModalOpen) return;
    if (tourOpen) openedFor.current = undefined;
    if (tourOpen || !isReady || openedFor.current === userId) return;
    if (isWindowUpTo('drawers')) return;
    openedFor.current = userId;
    // After a reload, the panel may already be open.
    if (zonesCollapsed) dispatch(uiActions.openZones());
  }, [dispatch, userId, role, isReady, zonesCollapsed, billingAddressModalOpen, tourOpen]);
}

const REFRESH_INTERVAL_MS = 120_000;

/** Reloads the user's record when the window is focused again. The music isn't affected. */
function useUserRefresh() {
  const dispatch = useAppDispatch();
  const isSignedIn = useAppSelector(state => selectUser(state) !== null);
  const refreshedAt = useRef(-Infinity);
  useWindowReturn(() => {
    const now = performance.now();
    if (!isSignedIn || isDesktopOffline() || now - refreshedAt.current < REFRESH_INTERVAL_MS) return;
    refreshedAt.current = now;
    void dispatch(fetchUser(true));
  });
}
