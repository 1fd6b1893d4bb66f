import { isDesktopApp } from '../config';
import { navigateTo } from './routes';

/** Opens a page of the application: in a new window on the web, in this window in the desktop app. */
export function openAppPage(path: string): void {
  if (isDesktopApp()) navigateTo(path);
  else window.open(path, '_blank', 'noopener,noreferrer');
}

export const isLocalHost = (host: string) => ['localhost', '127.0.0.1', '[::1]'].includes(host);

/** Only https pages, and http pages of this computer, may be opened in a frame or window. */
export function isSafePage(url: string): boolean {
  if (!URL.canParse(url)) return false;
  const { protocol, hostname } = new URL(url);
  return protocol === 'https:' || (protocol === 'http:' && isLocalHost(hostname));
}

/** Opens an external URL in a new window without access to this one. Unsafe URLs are ignored. */
export function openOutside(url: string): void {
  if (isSafePage(url) || url.startsWith('mailto:')) window.open(url, '_blank', 'noopener,noreferrer');
}
