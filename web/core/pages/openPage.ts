import { isDesktopApp } from '../config';
import { navigateTo } from './routes';

/** A page of the application: a new window on the web, this window on the desktop. */
export function openAppPage(path: string): void {
  if (isDesktopApp()) navigateTo(path);
  else window.open(path, '_blank', 'noopener,noreferrer');
}

/** This very machine. */
export const isLocalHost = (host: string) => ['localhost', '127.0.0.1', '[::1]'].includes(host);

/** Whether a page from outside may stand in a frame or window of ours: the session lies beside it. */
export function isSafePage(url: string): boolean {
  if (!URL.canParse(url)) return false;
  const { protocol, hostname } = new URL(url);
  return protocol === 'https:' || (protocol === 'http:' && isLocalHost(hostname));
}

/** An address from outside, in a new window that can't reach this one. Unsafe ones are not opened. */
export function openOutside(url: string): void {
  if (isSafePage(url) || url.startsWith('mailto:')) window.open(url, '_blank', 'noopener,noreferrer');
}
