import { useTranslation } from 'react-i18next';
import { AppConfig } from '../../core/config';
import { getSiteLink, OUTSIDE } from '../../core/pages/siteLinks';
import { FULL_LOGO_URL } from '../../kit/pictures/logo';
import { FacebookIcon, InstagramIcon, LinkedInIcon, PinterestIcon, XIcon, YouTubeIcon } from './publicIcons';
import { useAppSelector } from '../../core/store/hooks';
import './SiteFooter.css';

/**
 * `name` serves as React key, tooltip and accessible label, so it must be unique and can't be left
 * out: the link contains nothing but an icon. Unlike the legal labels, it isn't translated.
 */
const PROFILES = [
  { name: 'X (formerly Twitter)', url: AppConfig.X_URL, ProfileIcon: XIcon },
  { name: 'LinkedIn', url: AppConfig.LINKEDIN_URL, ProfileIcon: LinkedInIcon },
  { name: 'Instagram', url: AppConfig.INSTAGRAM_URL, ProfileIcon: InstagramIcon },
  { name: 'YouTube', url: AppConfig.YOUTUBE_URL, ProfileIcon: YouTubeIcon },
  { name: 'Facebook', url: AppConfig.FACEBOOK_URL, ProfileIcon: FacebookIcon },
  { name: 'Pinterest', url: AppConfig.PINTEREST_URL, ProfileIcon: PinterestIcon },
];

/**
 * `label` is a translation key, not the final text. `as const` keeps both fields as literal types
 * instead of `string`.
 */
const LEGAL_PAGES = [
  { label: 'Imprint', page: 'imprint' },
  { label: 'Terms', page: 'terms' },
  { label: 'Privacy', page: 'privacy' },
] as const;

/**
 * Read once when the module loads, not on each render.
 */
const YEAR = new Date().getFullYear();

export function SiteFooter() {
  const { t } = useTranslation('home');
  const language = useAppSelector(state => state.language.language);
  return (
    <footer className="site-footer">
      <div className="site-footer-brand">
        <a href={getSiteLink('home', language)} {...OUTSIDE}>
          <img src={FULL_LOGO_URL} alt="Orvalia" width={120} height={28} loading="lazy" />
        </a>
        <p>{t('footer.description')}</p>
      </div>
      <ul className="site-footer-profiles">
        {PROFILES.map(({ name, url, ProfileIcon }) => (
          <li key={name}>
            <a href={url} aria-label={name} title={name} {...OUTSIDE}>
              <ProfileIcon />
            </a>
          </li>
        ))}
      </ul>
      <div className="site-footer-legal">
        <span>{t('Copyright', { year: YEAR })}</span>
        {LEGAL_PAGES.map(({ label, page }) => (
          <a key={page} href={getSiteLink(page, language)} {...OUTSIDE}>
            {t(label)}
          </a>
        ))}
      </div>
    </footer>
  );
}
