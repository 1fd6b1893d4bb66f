import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { selectUserId } from '../../core/auth/authSelectors';
import { authActions } from '../../core/auth/authSlice';
import { useImpersonation } from '../../core/auth/impersonation';
import { languageActions } from '../../core/auth/languageSlice';
import { signOut } from '../../core/auth/signOut';
import { isAiAssistantConfigured, isStoreBuild } from '../../core/config';
import { restoreOnboardingGuide } from '../../core/guide/onboardingGuideOperations';
import { selectIsOnboardingGuideDismissed } from '../../core/guide/onboardingGuideSelectors';
import { openGetAppPage, openHelpCentre } from '../../core/pages/outsideLinks';
import { ROUTES } from '../../core/pages/routes';
import { leavePage } from '../../core/pages/unsavedWork';
import { ExternalLinkIcon } from '../../kit/icons/actionIcons';
import { joinMenuGroups } from '../../kit/menus/joinMenuGroups';
import type { MenuItem, MenuItems } from '../../kit/menus/searchableMenu';
import { useIsMobile } from '../../kit/screen/windowWidth';
import { useIsOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { usePhoneEntries } from '../navigation/useNavigationEntries';
import { buildCustomerItems } from './customerItems';
import { selectPaysForPlan } from '../../account/accountPage/accountTabs';
import { startTour } from '../../monitoring/tours/startTour';
import { leaveSession } from '../../zones/dialogs/leaveSession';

/** Icon of entries that open a new window. */
const OUTSIDE = { extra: <ExternalLinkIcon size={16} /> };

export function useUserMenu(): MenuItems {
  const { t } = useTranslation(['home', 'account']);
  const navigate = useNavigate();
  const dispatch = useAppDispatch();
  const isOffline = useIsOffline();
  const isPhone = useIsMobile();
  const user = useAppSelector(({ auth }) => auth.user);
  const userId = useAppSelector(selectUserId);
  const hasSuperAdmin = useAppSelector(({ auth }) => auth.hasSuperAdmin);
  const paysForPlan = useAppSelector(selectPaysForPlan) !== false;
  const customers = useAppSelector(({ users }) => users.users);
  const isGuideDismissed = useAppSelector(selectIsOnboardingGuideDismissed);
  const phoneEntries = usePhoneEntries();
  const { isAdminImpersonating, isBrandAdminImpersonating, isOwnAccount } = useImpersonation();

  const entry = (key: string, textKey: string, onClick: () => void, more = {}): MenuItem => ({
    key,
    label: t(textKey),
    onClick,
    ...more,
  });
  const openAccount = (search = '') => void navigate({ pathname: ROUTES.USER_PROFILE, search });
  const startProductTour = () =>
    leavePage(() => {
      void navigate(ROUTES.HOME);
      dispatch(startTour());
    });
  const openGuide = () => {
    if (isGuideDismissed) void dispatch(restoreOnboardingGuide());
    void navigate(ROUTES.GUIDE);
  };
  const returnToAdmin = () => leaveSession(() => dispatch(authActions.returnToAdmin()));
  const returnToBrandAdmin = () => leaveSession(() => dispatch(authActions.returnToBrandAdmin()));

  // The tour explains parts of the page that phones don't show.
  const tour = !isPhone && entry('tour', 'Product Tour', startProductTour);
  const support = entry('support', 'Support', openHelpCentre, OUTSIDE);
  const logout = entry('logout', 'Log out', () => leaveSession(() => dispatch(signOut())));
  if (isOffline) {
    const language = entry('language', 'Language', () => dispatch(languageActions.openLanguageModal()));
    return joinMenuGroups([language], [tour], [support, logout]);
  }

  // After impersonating a customer, resellers return to their own account, and super admins to an admin account.
  // `hasSuperAdmin` is only true for customers of super admins.
  const returnLabel = isOwnAccount && !hasSuperAdmin ? 'Return to own account' : 'Return to Admin';
  const customersMenu: MenuItem = {
    key: 'users',
    label: t('Users Management'),
    className: 'submenu-aligned',
    children: [
      ...buildCustomerItems(customers, userId, dispatch),
      { key: 'divider-users', type: 'divider' },
      entry('return-to-admin-users', returnLabel, returnToAdmin),
    ],
  };
  const help: MenuItem = {
    key: 'support',
    label: t('Support'),
    className: 'submenu-aligned',
    children: [
      entry('support-ai-assistant', 'AI Assistant', () => dispatch(uiActions.openAiAssistant())),
      entry('support-help-center', 'Help Center', openHelpCentre, OUTSIDE),
    ],
  };
  const hasSidebarHelp = Boolean(user?.isBrandAdmin) && !isPhone;
  return joinMenuGroups(
    [
      isBrandAdminImpersonating
        ? entry('return-to-brand-admin', 'Return to Brand Admin', returnToBrandAdmin)
        : isAdminImpersonating && entry('return-to-admin', returnLabel, returnToAdmin),
    ],
    isPhone ? phoneEntries.map(({ id, label, onClick }) => ({ key: id, label, onClick })) : [],
    [
      customers.length > 0 && isAdminImpersonating && !isBrandAdminImpersonating && customersMenu,
      entry('account', 'Account', () => openAccount()),
      entry('language', 'Language', () => openAccount('?tab=language')),
      paysForPlan &&
        entry('subscription', isStoreBuild() ? 'Account Settings' : 'Account & Billing', () =>
          openAccount('?tab=subscription'),
        ),
    ],
    [tour, (customers.length === 0 || isAdminImpersonating) && entry('guide', 'Getting started', openGuide)],
    [
      !hasSidebarHelp && (isAiAssistantConfigured() && !user?.isBrandAdmin ? help : support),
      !hasSidebarHelp && entry('download', 'Download', openGetAppPage, OUTSIDE),
    ],
    [
      user?.role === 'location' &&
        !user.isBrandAdmin &&
        entry('admin-mode-button', 'Admin mode', () => dispatch(uiActions.openStatusChangeModal())),
    ],
    [logout],
  );
}
