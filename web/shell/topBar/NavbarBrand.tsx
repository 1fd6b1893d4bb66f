import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { isTopBarOfWindow } from '../../core/config';
import { openWebsite } from '../../core/pages/outsideLinks';
import { FULL_LOGO_URL } from '../../kit/pictures/logo';
import { useIsSidebarOpen } from '../layout/windowWidth';
import { useAppSelector } from '../../core/store/hooks';
import { HistoryButton } from './HistoryButton';
import { NavbarIconButton } from './NavbarIconButton';
import './NavbarBrand.css';

export const NavbarBrand = memo(function NavbarBrand() {
  const { t } = useTranslation('navbar');
  const isSignedIn = useAppSelector(({ auth }) => Boolean(auth.user));
  const isWide = useIsSidebarOpen();
  const name = t('Orvalia');
  return (
    <>
      <NavbarIconButton
        className="navigation-button"
        text={name}
        // Hidden in desktop windows without a title bar: on macOS, the window buttons are in this corner.
        styles={{ visibility: isTopBarOfWindow() ? 'hidden' : undefined }}
        icon={
          <span className={`history-logo ${isWide ? '' : 'is-collapsed'}`} role="img" aria-label={name}>
            <img className="history-logo__img" src={FULL_LOGO_URL} alt="" />
          </span>
        }
        onClick={openWebsite}
      />
      {isSignedIn && (
        <>
          <HistoryButton flip />
          <HistoryButton flip={false} />
        </>
      )}
    </>
  );
});
