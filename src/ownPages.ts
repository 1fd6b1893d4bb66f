import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { app, shell, type IpcMainEvent, type IpcMainInvokeEvent } from 'electron';
import { hostConfig } from './config';
import { isDev, isWindows } from './environment';
import { loggedUrl } from './log';

const EXTERNAL_URL_PROTOCOLS = ['https:', 'mailto:'];

export const getEntryDocument = () =>
  path.resolve(app.getAppPath(), hostConfig.ORVALIA_PAGE || 'build/index.html');

/** URL of a page of the application; `route` is its hash route. */
export function getPageUrl(route = '') {
  const url = isDev ? new URL(hostConfig.DEV_SERVER_URL) : pathToFileURL(getEntryDocument());
  url.hash = route;
  return url.href;
}

export const getAppRootUrl = () => new URL('.', getPageUrl()).href;

/** Returns null if the URL is invalid. */
function normalizeUrlForCompare(value: string): string | null {
  try {
    const url = decodeURI(new URL(value).href);
    // Windows paths are case-insensitive.
    return isWindows ? url.toLowerCase() : url;
  } catch {
    return null;
  }
}

export function isAppUrl(targetUrl: unknown): boolean {
  if (typeof targetUrl !== 'string') return false;
  const root = normalizeUrlForCompare(getAppRootUrl());
  // The hash may contain what users typed, such as a lone "%", which can't be decoded.
  const target = normalizeUrlForCompare(targetUrl.replace(/#[^]*/, ''));
  return root !== null && target?.startsWith(root) === true;
}

export function openExternalSafely(targetUrl: string) {
  if (!URL.canParse(targetUrl) || !EXTERNAL_URL_PROTOCOLS.includes(new URL(targetUrl).protocol)) {
    console.warn('Blocked opening external URL:', loggedUrl(targetUrl));
    return;
  }
  shell.openExternal(targetUrl).catch(error => console.error('Failed to open external URL:', error));
}

/** Only the top frame of an application page may send messages to the host. */
export function isTrustedSender({ senderFrame }: IpcMainEvent | IpcMainInvokeEvent): boolean {
  return Boolean(senderFrame && !senderFrame.parent && isAppUrl(senderFrame.url));
}
