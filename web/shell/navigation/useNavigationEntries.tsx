import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useIsReseller } from '../../core/auth/impersonation';
import { selectMayCreate, useHasPermission } from '../../core/auth/permissions';
import { signOut } from '../../core/auth/signOut';
import { browseActions } from '../../core/browse/browseSlice';
import {
  selectOnboardingGuideProgress,
  selectShouldShowOnboardingGuide,
} from '../../core/guide/onboardingGuideSelectors';
import { useLabelPreferences } from '../../core/labels';
import { ANCHORS } from '../../core/pages/anchors';
import { openGetAppPage, openHelpCentre } from '../../core/pages/outsideLinks';
import {
  AlertsIcon,
  BookIcon,
  BrowseIcon,
  CreateIcon,
  DownloadAppIcon,
  HistoryIcon,
  HomeIcon,
  ImportIcon,
  LogoutIcon,
  PermissionsIcon,
  StoreOutlineIcon,
  SupportIcon,
  UserIcon,
} from '../../kit/icons/navigationIcons';
import { GuideGlyph } from './GuideGlyph';
import { historyPath, locationsPath, ROUTES } from '../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { leaveSession } from '../../zones/dialogs/leaveSession';
import type { NavigationEntry } from './NavigationList';

const SIZE = 24;

/** The entries of all sidebars; each list picks its own. */
export function useNavigationEntries() {
  const { t } = useTranslation(['navbar', 'home', 'locations', 'alerts', 'playlist']);
  const { locationPhraseOptions } = useLabelPreferences();
  const { pathname, search } = useLocation();
  const navigate = useNavigate();
  const dispatch = useAppDispatch();
  const user = useAppSelector(({ auth }) => auth.user);
  const isGuideOpen = useAppSelector(selectShouldShowOnboardingGuide);
  const progress = useAppSelector(selectOnboardingGuideProgress);

  const mayCreate = useAppSelector(selectMayCreate);
  const mayCreatePlaylists = useHasPermission('playlist:create');
  const maySearch = useHasPermission('track:search');

  /** An entry that opens a page and is highlighted there. */
  const page = (
    id: string,
    label: string,
    path: string,
    Icon: typeof HomeIcon,
    more: Partial<NavigationEntry> = {},
  ): NavigationEntry => {
    const isActive = more.isActive ?? pathname === path;
    return {
      id,
      label,
      isActive,
      icon: <Icon size={SIZE} active={isActive} />,
      onClick: () => void navigate(path),
      ...more,
    };
  };

  const accountQuery = '?tab=business';
  return {
    // Brand admins and resellers have home pages with other URLs: the entry is highlighted there, too.
    home: page(ANCHORS.home, t(user?.isBrandAdmin ? 'Dashboard' : 'Home'), ROUTES.HOME, HomeIcon, {
      isActive: pathname === ROUTES.HOME || pathname === ROUTES.CONSOLE,
    }),
    customers: page('home-button', t('Home'), ROUTES.HOME, HomeIcon, {
      isActive: pathname === ROUTES.HOME || pathname === ROUTES.USER_MANAGEMENT,
    }),
    guide: page('guide-button', t('Getting started'), ROUTES.GUIDE, GuideGlyph, {
      visible: isGuideOpen || pathname === ROUTES.GUIDE,
      badge: progress.total > 0 && (
        <span className="navigation-guide-badge">
          {progress.completed}/{progress.total}
        </span>
      ),
    }),
    browse: page(ANCHORS.browseButton, t('Browse'), ROUTES.SEARCH, BrowseIcon, {
      visible: maySearch,
      onClick: () => {
        dispatch(browseActions.setSection('ALL'));
        void navigate(ROUTES.SEARCH);
      },
    }),
    create: page(ANCHORS.createButton, t('Create'), ROUTES.CREATE, CreateIcon, {
      visible: Boolean(user) && mayCreate,
    }),
    import: {
      id: 'spotify-import-nav-button',
      label: t('spotifyImportModalTitle', { ns: 'playlist' }),
      icon: <ImportIcon size={SIZE} />,
      visible: Boolean(user) && mayCreatePlaylists,
      onClick: () => dispatch(uiActions.openPlaylistImportModal({ source: 'spotify' })),
    },
    locations: page(
      ANCHORS.myLocationsButton,
      t(user?.isBrandAdmin ? 'My locations' : 'My location', locationPhraseOptions),
      locationsPath(user?.labelPreferences),
      StoreOutlineIcon,
    ),
    history: page(
      ANCHORS.playbackHistoryButton,
      t('Playback history', { ns: 'locations' }),
      historyPath(user?.labelPreferences),
      HistoryIcon,
    ),
    brandLibrary: page(ANCHORS.brandLibraryButton, t('Brand library'), ROUTES.BRAND_LIBRARY, BookIcon),
    alerts: page('alerts-button', t('Reporting & Alerts', { ns: 'alerts' }), ROUTES.ALERTS, AlertsIcon),
    account: page(
      ANCHORS.accountButton,
      t('Account', { ns: 'home' }),
      ROUTES.USER_PROFILE + accountQuery,
      UserIcon,
      { isActive: pathname === ROUTES.USER_PROFILE && ['', accountQuery].includes(search) },
    ),
    permissions: page('permissions', t('Permissions'), ROUTES.PERMISSIONS, PermissionsIcon),
    support: {
      id: ANCHORS.supportButton,
      label: t('Support', { ns: 'home' }),
      icon: <SupportIcon size={SIZE} />,
      onClick: openHelpCentre,
    },
    download: {
      id: ANCHORS.downloadButton,
      label: t('Download', { ns: 'home' }),
      icon: <DownloadAppIcon size={SIZE} />,
      onClick: openGetAppPage,
    },
    logout: {
      id: ANCHORS.logoutButton,
      label: t('Log out', { ns: 'home' }),
      icon: <LogoutIcon size={SIZE} />,
      onClick: () => leaveSession(() => dispatch(signOut())),
    },
  } satisfies Record<string, NavigationEntry>;
}

/** Entries of the sidebar that phones show in the account menu, because their menu at the bottom has no room. */
export function usePhoneEntries(): NavigationEntry[] {
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const isReseller = useIsReseller();
  const entries = useNavigationEntries();
  const { brandLibrary, locations, history, alerts, permissions } = entries;
  const all = isReseller
    ? [entries.import, brandLibrary]
    : isBrandAdmin
      ? [entries.import, brandLibrary, history, alerts, permissions]
      : [entries.import, locations, history];
  return all.filter(({ visible = true }: NavigationEntry) => visible);
}
