import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { isDesktopApp, isInstalledWebApp } from '../../core/config';
import { ChevronLeftIcon, ChevronRightIcon } from '../../kit/icons/signIcons';
import { NavbarIconButton } from './NavbarIconButton';

/**
 * Goes back if `flip` is set, otherwise forward. Only visible on phones and in installed applications: elsewhere the
 * browser has its own buttons.
 */
export function HistoryButton({ flip }: { flip: boolean }) {
  const { t } = useTranslation('navigation');
  const navigate = useNavigate();
  useLocation(); // re-renders after each navigation, for `canGoBack` and `canGoForward`
  const canNavigate = flip ? window.navigation?.canGoBack : window.navigation?.canGoForward;
  const isAlwaysVisible = isDesktopApp() || isInstalledWebApp();
  return (
    <NavbarIconButton
      className={`history-button ${canNavigate === false ? 'is-end' : ''} ${isAlwaysVisible ? '' : 'mobile-visible'}`}
      text={t(flip ? 'Go back' : 'Go forward')}
      icon={flip ? <ChevronLeftIcon /> : <ChevronRightIcon />}
      onClick={() => void navigate(flip ? -1 : 1)}
    />
  );
}
