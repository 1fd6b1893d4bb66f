import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation } from 'react-router';
import { AppConfig } from '../core/config';
import { useLabelPreferences } from '../core/labels';
import { stripTrailingSlash } from '../core/pages/routes';
import { mainStore } from '../core/store/mainStore';
import { findPageTitle, type TitledRoute } from './pageTitle';

const APP_NAME = 'Orvalia Web App';
const SHORT_DESCRIPTION = 'Music for your business—made simple';

/** Labels of the navigation, by title key. If a label is translated, it is used as the title. */
const NAVBAR_TITLE_KEYS = new Map([
  ['home', 'Home'],
  ['create', 'Create'],
  ['browse', 'Browse'],
  ['dashboard', 'Dashboard'],
  ['permissions', 'Permissions'],
  ['station', 'Station'],
  ['playlist', 'Playlist'],
  ['schedule', 'Schedule'],
  ['zones', 'Zones'],
  ['profile', 'Profile'],
  ['library', 'Brand library'],
  ['my_library', 'Your Library'],
  ['locations', 'My locations'],
  ['genres', 'Genres'],
  ['moods', 'Moods'],
]);

/** Translates titles, with the account's own words for locations and zones. */
function useTitles() {
  const { t, i18n } = useTranslation(['titles', 'navbar', 'meta']);
  const { zonePhraseOptions, locationPhraseOptions } = useLabelPreferences();

  function translateTitle(key: string, fallback = key): string {
    // Other titles don't get these options: because of `context`, i18next would look up "create_location", not
    // "create".
    const nouns = /location|zone/.test(key) && { ...zonePhraseOptions, ...locationPhraseOptions };
    const navbarKey = NAVBAR_TITLE_KEYS.get(key);
    if (navbarKey) {
      const text = t(navbarKey, { ns: 'navbar', ...nouns });
      if (text && text !== navbarKey) return text;
    }
    return t(key, { ns: 'titles', defaultValue: fallback, ...nouns });
  }

  const describe = (metaKey: string, title: string) =>
    i18n.exists(`${metaKey}.title`, { ns: 'meta' })
      ? {
          title: t(`${metaKey}.title`, { ns: 'meta' }),
          description: t(`${metaKey}.description`, { ns: 'meta' }),
        }
      : { title, description: SHORT_DESCRIPTION };

  return { translateTitle, describe };
}

/**
 * Updates the title of the document, and the meta tags for search engines and shared links. Without `routes`, only on
 * public pages.
 */
export function usePageSEO(routes?: readonly TitledRoute[]) {
  const { pathname } = useLocation();
  const { translateTitle, describe } = useTitles();
  const page = findPageTitle(stripTrailingSlash(pathname), routes);

  const name = translateTitle('app_name', APP_NAME);
  const title = page ? translateTitle(page.titleKey, page.fallback) : '';
  const isTitled = page && page.titleKey !== 'not_found' && title && title !== page.titleKey;
  const documentTitle = isTitled ? `${title} | ${name}` : APP_NAME;
  const meta = describe(page?.metaKey ?? '', title);
  const robots = page?.isIndexable ? 'index, follow' : 'noindex, nofollow';
  const hasPage = page !== null;

  useEffect(() => {
    // During playback, the title shows the current track.
    if (hasPage && !mainStore().getState().player.playing) document.title = documentTitle;
  }, [hasPage, documentTitle, pathname]);

  useEffect(() => {
    if (!hasPage) return;
    setMetaTag('description', meta.description);
    for (const network of ['og', 'twitter']) {
      setMetaTag(`${network}:description`, meta.description);
      setMetaTag(`${network}:title`, `${meta.title} | Orvalia`);
    }
    setCanonicalLink(pathname);
    setMetaTag('og:url', AppConfig.PUBLIC_BASE_URL + pathname);
    setMetaTag('robots', robots);
  }, [hasPage, pathname, meta.title, meta.description, robots]);
}

/** For the public pages. On all others, `AppRoutes` calls `usePageSEO` with its routes. */
export function PageSEO() {
  usePageSEO();
  return null;
}

function findOrAdd<Name extends 'meta' | 'link'>(name: Name, attribute: string, value: string) {
  const found = document.head.querySelector<HTMLElementTagNameMap[Name]>(`${name}[${attribute}="${value}"]`);
  if (found) return found;
  const element = document.createElement(name);
  element.setAttribute(attribute, value);
  document.head.append(element);
  return element;
}

function setMetaTag(name: string, content: string) {
  findOrAdd('meta', name.startsWith('og:') ? 'property' : 'name', name).content = content;
}

function setCanonicalLink(path: string) {
  const clean = path.replace(/[?#].*$/s, '');
  findOrAdd('link', 'rel', 'canonical').href = AppConfig.PUBLIC_BASE_URL + stripTrailingSlash(clean);
}
