import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { AppConfig, assetUrl } from '../core/config';
import { PublicPage } from './publicPages/PublicPage';
import { AppleIcon, PenguinIcon } from './publicPages/publicIcons';
import { getSiteLink } from '../core/pages/siteLinks';
import './GetAppPage.css';

type GetAppEntry = { id: string; title: string; href: string } & (
  | { type: 'desktop'; icon: ReactNode; iconLabel: string }
  | { type: 'store'; imgSrc: string; imgAlt: string }
);

const badge = (name: string) => assetUrl(`apps/blackbutton_${name}.svg`);

const getGroups = (): { heading: string; entries: GetAppEntry[] }[] => [
  {
    heading: 'Desktop Apps',
    entries: [
      {
        id: 'mac',
        title: 'Mac OS',
        type: 'desktop',
        href: `${AppConfig.DOWNLOAD_URL}/app/latest/orvalia.dmg`,
        icon: <AppleIcon size={18} />,
        iconLabel: 'Desktop App',
      },
      {
        id: 'windows',
        title: 'Windows',
        type: 'store',
        href: AppConfig.MICROSOFT_STORE_URL,
        imgSrc: badge('get-it-from-microsoft_135x40clean-1'),
        imgAlt: 'Get it from Microsoft',
      },
      {
        id: 'linux',
        title: 'Linux',
        type: 'desktop',
        href: `${getSiteLink('download')}#:~:text=Linux%20Desktop%20App`,
        icon: <PenguinIcon size={18} />,
        iconLabel: 'Desktop App',
      },
    ],
  },
  {
    heading: 'Mobile Apps',
    entries: [
      {
        id: 'ios',
        title: 'iOS App',
        type: 'store',
        href: AppConfig.APPLE_STORE_URL,
        imgSrc: badge('download-on-apple-store_135x40_clean'),
        imgAlt: 'Download on the App Store',
      },
      {
        id: 'android',
        title: 'Android App',
        type: 'store',
        href: AppConfig.GOOGLE_STORE_URL,
        imgSrc: badge('get-it-on-google-play-store_135x40_clean'),
        imgAlt: 'Get it on Google Play',
      },
    ],
  },
  {
    heading: 'Smart Integrations',
    entries: [
      {
        id: 'loxone',
        title: 'Loxone Smart Home',
        type: 'store',
        href: 'https://www.loxone.com/enen/smart-home/',
        imgSrc: badge('works-with-Loxone_270x80clean'),
        imgAlt: 'Works with Loxone',
      },
      {
        id: 'sonos',
        title: 'Sonos Sound System',
        type: 'store',
        href: getSiteLink('sonos'),
        imgSrc: badge('works-with-sonos_135x40_clean'),
        imgAlt: 'Works with Sonos',
      },
    ],
  },
];

/** Links to the desktop and mobile apps, and to other systems that can play Orvalia. */
export function GetAppPage() {
  const { t } = useTranslation('login');
  return (
    <PublicPage className="get-app-page">
      <p className="get-app-page-eyebrow">{t('getAppEyebrow')}</p>
      <h1>{t('Download Orvalia')}</h1>
      <p className="get-app-page-subtitle">
        {t('Enjoy the best business music player on any device. Synchronize your ambient sound instantly.')}
      </p>
      {getGroups().map(({ heading, entries }) => (
        <section key={heading} className="get-app-page-group">
          <h2>{t(heading)}</h2>
          <ul>
            {entries.map(entry => (
              <li key={entry.id}>
                <h3>{t(entry.title)}</h3>
                <AppEntryAction entry={entry} />
              </li>
            ))}
          </ul>
        </section>
      ))}
    </PublicPage>
  );
}

function AppEntryAction({ entry }: { entry: GetAppEntry }) {
  const { t } = useTranslation('login');
  return (
    <a className={`get-app-page-link is-${entry.type}`} href={entry.href} target="_blank" rel="noreferrer">
      {entry.type === 'store' ? (
        <img src={entry.imgSrc} alt={t(entry.imgAlt)} width={135} height={40} />
      ) : (
        <>
          {entry.icon}
          {t(entry.iconLabel)}
        </>
      )}
    </a>
  );
}
