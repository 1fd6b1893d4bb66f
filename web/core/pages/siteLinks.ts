import { AppConfig } from '../config';

type SitePage = 'home' | 'about' | 'contact' | 'download' | 'sonos' | 'imprint' | 'terms' | 'privacy';

/** Paths of the public web site, by language. */
const SITE_LINKS: Record<SitePage, { en: string; fr: string; de: string }> = {
  home: { en: '/', fr: '/fr', de: '/de' },
  about: { en: '/about', fr: '/fr/a-propos', de: '/de/ueber-uns' },
  contact: { en: '/contact', fr: '/fr/contact', de: '/de/kontakt' },
  download: { en: '/download', fr: '/fr/telecharger', de: '/de/download' },
  sonos: { en: '/sonos', fr: '/fr/sonos', de: '/de/sonos' },
  imprint: { en: '/imprint', fr: '/fr/mentions-legales', de: '/de/impressum' },
  terms: { en: '/terms', fr: '/fr/conditions', de: '/de/agb' },
  privacy: { en: '/privacy', fr: '/fr/confidentialite', de: '/de/datenschutz' },
};

/** In the user's language if the web site has it, else in English. */
export function getSiteLink(page: SitePage, language = 'en'): string {
  const code = language.slice(0, 2);
  const site = AppConfig.WEBSITE_URL || AppConfig.PUBLIC_BASE_URL;
  return site + SITE_LINKS[page][code === 'fr' || code === 'de' ? code : 'en'];
}

/** For links to other web sites: they open in a new tab without access to this page. */
export const OUTSIDE = { target: '_blank', rel: 'noopener noreferrer' };
