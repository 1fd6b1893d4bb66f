import { AppConfig } from '../core/config';

const APP_SCHEME = AppConfig.MOBILE_APP_SCHEME || 'orvalia';

export const APP_DEEP_LINK = `${APP_SCHEME}://`;

/** The link comes from the URL, so it may only lead to the mobile app or to our own pages. */
export function isSafeAppLink(link: string): boolean {
  if (!URL.canParse(link)) return false;
  const { protocol, origin } = new URL(link);
  return protocol === `${APP_SCHEME}:` || (protocol === 'https:' && origin === AppConfig.PUBLIC_BASE_URL);
}

/** Android opens the app, or the fallback where it isn't installed. */
export function buildAndroidIntentUrl(target: string, fallbackUrl: string): string {
  const [, scheme = APP_SCHEME, rest = target] = /^([a-z][\w+.-]*):\/\/(.*)$/is.exec(target) ?? [];
  // "#Intent" starts the fields of the intent, and ";" separates them.
  const place = (rest || 'open').replaceAll('#', '%23').replaceAll(';', '%3B');
  const fields = [
    `scheme=${scheme}`,
    ...(AppConfig.MOBILE_PACKAGE ? [`package=${AppConfig.MOBILE_PACKAGE}`] : []),
    `S.browser_fallback_url=${encodeURIComponent(fallbackUrl)}`,
  ];
  return `intent://${place}#Intent;${fields.join(';')};end`;
}
