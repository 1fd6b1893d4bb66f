import { useTranslation } from 'react-i18next';
import { getSiteLink, OUTSIDE } from '../../core/pages/siteLinks';
import { FULL_LOGO_URL } from '../../kit/pictures/logo';
import { FacebookIcon, InstagramIcon, LinkedInIcon, PinterestIcon, XIcon, YouTubeIcon } from './publicIcons';
import { useAppSelector } from '../../core/store/hooks';
import './SiteFooter.css';

const PROFILES = [
  { name: 'X (formerly Twitter)', url: 'https://x.com/orvalia', ProfileIcon: XIcon },
  { name: 'LinkedIn', url: 'https://www.linkedin.com/company/orvalia', ProfileIcon: LinkedInIcon },
  { name: 'Instagram', url: 'https://www.instagram.com/orvalia', ProfileIcon: InstagramIcon },
  { name: 'YouTube', url: 'https://www.youtube.com/@orvalia', ProfileIcon: YouTubeIcon },
  { name: 'Facebook', url: 'https://www.facebook.com/orvalia', ProfileIcon: FacebookIcon },
  { name: 'Pinterest', url: 'https://www.pinterest.com/orvalia', ProfileIcon: PinterestIcon },
];

const LEGAL_PAGES = [
  { label: 'Imprint', page: 'imprint' },
  { label: 'Terms', page: 'terms' },
  { label: 'Privacy', page: 'privacy' },
] as const;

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
        <span>{t('Copyright')}</span>
        {LEGAL_PAGES.map(({ label, page }) => (
          <a key={page} href={getSiteLink(page, language)} {...OUTSIDE}>
            {t(label)}
          </a>
        ))}
      </div>
    </footer>
  );
}
