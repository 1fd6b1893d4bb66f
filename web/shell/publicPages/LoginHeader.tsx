import { useEffect, useRef, useState, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Link, useLocation, useNavigate } from 'react-router';
import { languageActions } from '../../core/auth/languageSlice';
import { signOut } from '../../core/auth/signOut';
import { isDesktopApp, isStoreBuild, isTopBarOfWindow } from '../../core/config';
import { ROUTES, stripTrailingSlash } from '../../core/pages/routes';
import { WhiteButton, type ButtonSize } from '../../kit/buttons/BaseButton';
import { CloseIcon } from '../../kit/icons/actionIcons';
import { CaretDownIcon } from '../../kit/icons/signIcons';
import { FULL_LOGO_URL, LOGO_MARK_DATA_URI } from '../../kit/pictures/logo';
import { useIsMobile, useIsWindowUpTo } from '../../kit/screen/windowWidth';
import { LANGUAGE_OPTIONS } from '../../texts/languages';
import { getSiteLink, OUTSIDE } from '../../core/pages/siteLinks';
import type { FormType } from './signInForm';
import { LanguageFlag } from './LanguageFlag';
import { MenuIcon } from './publicIcons';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import './LoginHeader.css';

type Entry = { key: string; label: string; route?: string; url?: string };

const getEntries = (): Entry[] => [
  { key: 'about', label: 'About', url: getSiteLink('about') },
  { key: 'features', label: 'Features', url: getSiteLink('home') },
  ...(isStoreBuild()
    ? []
    : [
        { key: 'pricing', label: 'Pricing', route: ROUTES.PUBLIC_PRICING },
        { key: 'get-app', label: 'Get App', route: ROUTES.GET_APP },
      ]),
  { key: 'contact', label: 'Contact', url: getSiteLink('contact') },
];

const MENU_ID = 'login-mobile-menu';

export type LoginHeaderProps = {
  /** The form that the sign-in page shows; other pages have none. */
  formType?: FormType;
  onToggleForm?: () => void;
  variant?: 'default' | 'gradient';
};

/** The bar at the top of public pages. In narrow windows, a menu contains its links. */
export function LoginHeader({ formType, onToggleForm, variant = 'default' }: LoginHeaderProps) {
  const { t } = useTranslation(['navbar', 'controls']);
  const isMobile = useIsMobile();
  const [isExpanded, setIsExpanded] = useState(false);
  // Wide windows have no button to close the menu, for example after a tablet was rotated.
  const isMenuOpen = useIsWindowUpTo('drawers') && isExpanded;
  const toggle = useRef<HTMLButtonElement>(null);
  const close = () => setIsExpanded(false);
  useOpenMenu(isMenuOpen, () => {
    close();
    toggle.current?.focus();
  });

  const authButton = <AuthArea formType={formType} onToggleForm={onToggleForm} onChoose={close} />;
  const logo = isMobile
    ? { src: LOGO_MARK_DATA_URI, width: 68, height: 68 }
    : { src: FULL_LOGO_URL, width: 497, height: 116 };
  return (
    <header className={`login-header is-${variant} ${isTopBarOfWindow() ? 'is-drag-area' : ''}`}>
      {!isDesktopApp() && (
        <a className="login-header-logo" href={getSiteLink('home')} {...OUTSIDE}>
          <img alt="Orvalia" {...logo} />
        </a>
      )}
      <nav className="login-header-nav" aria-label={t('Main navigation')}>
        <NavigationLinks activeClass="navLinkActive" onChoose={close} />
      </nav>
      <div className="login-header-actions">
        <LanguageButton onChoose={close} />
        <div className="login-header-auth">{authButton}</div>
        <button
          ref={toggle}
          type="button"
          className="login-header-toggle"
          aria-expanded={isMenuOpen}
          aria-controls={MENU_ID}
          aria-label={isMenuOpen ? t('Close menu') : t('Open menu')}
          onClick={() => setIsExpanded(!isMenuOpen)}
        >
          {isMenuOpen ? <CloseIcon size={24} /> : <MenuIcon size={24} />}
        </button>
      </div>
      {isMenuOpen && (
        <>
          <button
            type="button"
            className="login-header-backdrop"
            tabIndex={-1}
            aria-label={t('Close menu')}
            onClick={close}
          />
          <div
            id={MENU_ID}
            className="login-header-menu"
            role="dialog"
            aria-modal="true"
            aria-label={t('Main navigation')}
          >
            <NavigationLinks activeClass="mobileNavLinkActive" onChoose={close} />
            {authButton}
          </div>
        </>
      )}
    </header>
  );
}

/** While the menu is open, the page behind it is inert and doesn't scroll. Escape closes the menu. */
function useOpenMenu(isOpen: boolean, leave: () => void) {
  useEffect(() => {
    if (!isOpen) return;
    const listen = ({ key }: KeyboardEvent) => key === 'Escape' && leave();
    const page = [...document.querySelectorAll<HTMLElement>('.login-header ~ *')];
    for (const part of page) part.inert = true;
    document.body.classList.add('login-header-menu-open');
    addEventListener('keydown', listen);
    return () => {
      for (const part of page) part.inert = false;
      document.body.classList.remove('login-header-menu-open');
      removeEventListener('keydown', listen);
    };
  });
}

function NavigationLinks({ activeClass, onChoose }: { activeClass: string; onChoose: () => void }) {
  const { t } = useTranslation('login');
  const path = stripTrailingSlash(useLocation().pathname);
  return getEntries().map(({ key, label, route, url }): ReactNode => {
    if (!route) {
      return (
        <a key={key} href={url} onClick={onChoose} {...OUTSIDE}>
          {t(label)}
        </a>
      );
    }
    const isActive = path === route;
    return (
      <Link
        key={key}
        to={route}
        className={isActive ? activeClass : undefined}
        aria-current={isActive ? 'page' : undefined}
        onClick={onChoose}
      >
        {t(label)}
      </Link>
    );
  });
}

function LanguageButton({ onChoose }: { onChoose: () => void }) {
  const dispatch = useAppDispatch();
  const language = useAppSelector(state => state.language.language);
  const { t } = useTranslation('account');
  const name = LANGUAGE_OPTIONS.find(({ value }) => value === language)?.label ?? t('Language');
  const open = () => {
    dispatch(languageActions.openLanguageModal());
    onChoose();
  };
  return (
    <button type="button" className="login-header-language" aria-label={name} onClick={open}>
      <LanguageFlag language={language} />
      <span className="login-header-language-name">{name}</span>
      <CaretDownIcon size={16} />
    </button>
  );
}

type AuthAreaProps = Pick<LoginHeaderProps, 'formType' | 'onToggleForm'> & { onChoose: () => void };

function AuthArea({ formType, onToggleForm, onChoose }: AuthAreaProps) {
  const { t } = useTranslation(['login', 'home']);
  const navigate = useNavigate();
  const dispatch = useAppDispatch();
  const isSignedIn = useAppSelector(state => state.auth.user !== null);
  const choose = (action: () => void) => () => {
    action();
    onChoose();
  };

  if (formType !== undefined) {
    const showForms = onToggleForm ?? (() => void navigate(ROUTES.LOGIN));
    return <DynamicAuthButton formType={formType} size="small" onClick={choose(showForms)} />;
  }
  return isSignedIn ? (
    <WhiteButton size="small" title={t('Log out')} onClick={choose(() => dispatch(signOut()))} />
  ) : (
    <WhiteButton
      size="small"
      title={t('Try for free')}
      onClick={choose(() => void navigate(ROUTES.SIGNUP))}
    />
  );
}

type DynamicAuthButtonProps = { formType?: FormType; onClick: () => void; size?: ButtonSize };

/** Switches between the sign-in and the sign-up form. */
function DynamicAuthButton({ formType, ...button }: DynamicAuthButtonProps) {
  const { t } = useTranslation('home');
  return <WhiteButton {...button} title={t(formType === '' ? 'Log In' : 'Sign Up')} />;
}
