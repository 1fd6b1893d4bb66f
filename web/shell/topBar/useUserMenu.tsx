import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { authActions } from '../../core/auth/authSlice';
import { selectUserId } from '../../core/auth/authSelectors';
import { languageActions } from '../../core/auth/languageSlice';
import { isAiAssistantConfigured, isStoreBuild } from '../../core/config';
import { selectIsOnboardingGuideDismissed } from '../../core/guide/onboardingGuideSelectors';
import { restoreOnboardingGuide } from '../../core/guide/onboardingGuideOperations';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { useIsOffline } from '../../core/network';
import { ROUTES } from '../../core/routes';
import { uiActions } from '../../core/ui/uiActions';
import { ExternalLinkIcon } from '../../kit/base/icons/actionIcons';
import type { MenuItem, MenuItems } from '../../kit/base/menus/searchableMenu';
import { useIsMobile } from '../../kit/base/screen/windowWidth';
import { useActingAs } from '../../core/auth/actingAs';
import { openGetApp, openHelpCentre } from '../../core/outsideLinks';
import { signOut } from '../../core/auth/signOut';
import { buildCustomerItems } from './customerItems';
import { selectPaysForPlan } from '../../account/accountPage/accountTabs';
import { startTour } from '../../monitoring/tours/startTour';

/** Marks what opens a window of its own. */
const OUTSIDE = { extra: <ExternalLinkIcon size={16} /> };

const divider = (key: string): MenuItem => ({ type: 'divider', key });

/** The entries behind the avatar, as they apply to the user. */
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
  const { isAdminActing, isBrandAdminActing, isOwnAccount } = useActingAs();

  const entry = (key: string, textKey: string, onClick: () => void, more = {}): MenuItem => ({
    key,
    label: t(textKey),
    onClick,
    ...more,
  });
  const openAccount = (search = '') => void navigate({ pathname: ROUTES.USER_PROFILE, search });

  // The tour explains what a phone has no room for.
  const tour = isPhone
    ? []
    : [
        entry('tour', 'Product Tour', () => {
          void navigate(ROUTES.HOME);
          dispatch(startTour());
        }),
      ];
  const support = entry('support', 'Support', openHelpCentre, OUTSIDE);
  const logout = entry('logout', 'Log out', () => void dispatch(signOut()));

  if (isOffline) {
    return [
      entry('language', 'Language', () => dispatch(languageActions.openLanguageModal())),
      divider('divider-offline-1'),
      ...tour,
      divider('divider-offline-2'),
      support,
      logout,
    ];
  }

  const returnToAdmin = () => void dispatch(authActions.returnToAdmin());
  // Customers of a super admin know of one; resellers act from accounts like any other.
  const wayBack = isOwnAccount && !hasSuperAdmin ? 'Return to own account' : 'Return to Admin';
  const items: MenuItems = [];

  if (isBrandAdminActing) {
    const goBack = () => void dispatch(authActions.returnToBrandAdmin());
    items.push(entry('return-to-brand-admin', 'Return to Brand Admin', goBack));
  } else if (isAdminActing) {
    items.push(entry('return-to-admin', wayBack, returnToAdmin));
  }
  if (items.length > 0) items.push(divider('divider-impersonation'));

  if (customers.length > 0 && isAdminActing && !isBrandAdminActing) {
    items.push({
      key: 'users',
      label: t('Users Management'),
      className: 'submenu-aligned',
      children: [
        ...buildCustomerItems(customers, userId, dispatch),
        divider('divider-users'),
        entry('return-to-admin-users', wayBack, returnToAdmin),
      ],
    });
  }

  items.push(
    entry('account', 'Account', () => openAccount()),
    entry('language', 'Language', () => openAccount('?tab=language')),
  );
  if (paysForPlan) {
    const text = isStoreBuild() ? 'Account Settings' : 'Account & Billing';
    items.push(entry('subscription', text, () => openAccount('?tab=subscription')));
  }

  items.push(divider('divider-1'), ...tour);
  if (customers.length === 0 || isAdminActing) {
    const openGuide = () => {
      if (isGuideDismissed) void dispatch(restoreOnboardingGuide());
      void navigate(ROUTES.GUIDE);
    };
    items.push(entry('guide', 'Getting started', openGuide));
  }
  items.push(divider('divider-2'));

  if (!user?.isBrandAdmin) {
    const assistant = entry('support-ai-assistant', 'AI Assistant', () =>
      dispatch(uiActions.openAiAssistant()),
    );
    const helpCentre = entry('support-help-center', 'Help Center', openHelpCentre, OUTSIDE);
    items.push(
      isAiAssistantConfigured()
        ? {
            key: 'support',
            label: t('Support'),
            className: 'submenu-aligned',
            children: [assistant, helpCentre],
          }
        : support,
      entry('download', 'Download', openGetApp, OUTSIDE),
    );
    if (user?.role === 'location') {
      items.push(
        divider('divider-3'),
        entry('admin-mode-button', 'Admin mode', () => dispatch(uiActions.openStatusChangeModal())),
      );
    }
    items.push(divider('divider-6'));
  }
  items.push(logout);
  return items;
}
