import { memo, type ComponentType } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { selectMayCreate, useHasPermission } from '../../core/auth/permissions';
import { useLabelPreferences } from '../../core/labels';
import { locationsPath, ROUTES } from '../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { selectIsLibraryCollapsed } from '../../core/ui/uiSelectors';
import type { IconProps } from '../../kit/icons/Icon';
import {
  CreateIcon,
  HomeIcon,
  LibraryIcon,
  SearchIcon,
  StoreOutlineIcon,
} from '../../kit/icons/navigationIcons';
import './MobileMenu.css';

/** The main navigation at the bottom of phones. */
export const MobileMenu = memo(function MobileMenu() {
  const { t } = useTranslation('navbar');
  const { locationPhraseOptions } = useLabelPreferences();
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const dispatch = useAppDispatch();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const ownLocationsPath = useAppSelector(({ auth }) => locationsPath(auth.user?.labelPreferences));
  const maySearch = useHasPermission('track:search');
  const mayCreate = useAppSelector(selectMayCreate);
  const isLibraryOpen = !useAppSelector(selectIsLibraryCollapsed);

  const page = (path: string, isHere: boolean) => ({
    active: isHere && !isLibraryOpen,
    onClick: () => {
      if (isLibraryOpen) dispatch(uiActions.collapseLibrary());
      void navigate(path);
    },
  });

  return (
    <nav className="mobile-menu" aria-label={t('Main navigation')}>
      <MenuButton
        label={t(isBrandAdmin ? 'Dashboard' : 'Home')}
        Icon={HomeIcon}
        {...page(ROUTES.HOME, pathname === ROUTES.HOME || pathname === ROUTES.CONSOLE)}
      />
      {maySearch && (
        <MenuButton
          label={t('Explore')}
          Icon={SearchIcon}
          {...page(ROUTES.SEARCH, pathname.startsWith(ROUTES.SEARCH))}
        />
      )}
      {mayCreate && (
        <MenuButton
          label={t('Create')}
          Icon={CreateIcon}
          {...page(ROUTES.CREATE, pathname.startsWith(ROUTES.CREATE))}
        />
      )}
      {isBrandAdmin ? (
        <MenuButton
          label={t('My locations', locationPhraseOptions)}
          Icon={StoreOutlineIcon}
          {...page(ownLocationsPath, pathname === ownLocationsPath)}
        />
      ) : (
        <MenuButton
          label={t('Your Library')}
          Icon={LibraryIcon}
          active={isLibraryOpen}
          onClick={() => dispatch(uiActions.toggleLibrary())}
        />
      )}
    </nav>
  );
});

type MenuButtonProps = {
  label: string;
  Icon: ComponentType<IconProps>;
  active: boolean;
  onClick: () => void;
};

const MenuButton = ({ label, Icon, active, onClick }: MenuButtonProps) => (
  <button
    type="button"
    className={`mobile-menu-button ${active ? 'active' : ''}`}
    aria-current={active ? 'page' : undefined}
    onClick={onClick}
  >
    <Icon size={25} active={active} />
    <span className="mobile-menu-label">{label}</span>
  </button>
);
