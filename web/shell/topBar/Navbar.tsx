import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { useIsOffline } from '../../core/service/network';
import { loadedComponent } from '../loadedPage';
import { lazy, preload } from '../modules';
import { NavbarBrand } from './NavbarBrand';
import { NoNetworkIcon } from './NoNetworkIcon';
import { UserSection } from './UserSection';
import './Navbar.css';

const Search = loadedComponent(preload(lazy(() => import('../../browse/searchBox/Search'), 'Search')), {
  isQuiet: true,
});

export const Navbar = memo(function Navbar() {
  const { t } = useTranslation('playingBar');
  const isOffline = useIsOffline();
  return (
    <header id="navbar-container" className="navbar navbar-bar">
      <div className="navbar-side navbar-side--left" data-each-click>
        <NavbarBrand />
      </div>
      <div className="navbar-search">
        {isOffline ? (
          <span className="offline-label">
            <NoNetworkIcon size={14} />
            {t('Offline')}
          </span>
        ) : (
          <Search />
        )}
      </div>
      <div className="navbar-side navbar-side--right">
        <UserSection />
      </div>
    </header>
  );
});
