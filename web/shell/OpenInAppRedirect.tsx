import { useEffect, useRef } from 'react';
import { useLocation } from 'react-router';
import { isAndroid, isIOS } from '../core/config';
import { isSsoPath } from '../core/pages/routes';
import { refreshIfNeeded } from '../core/service/tokenRefresh';
import { isLighthouse } from './device';
import { APP_DEEP_LINK, buildAndroidIntentUrl, isSafeAppLink } from './mobileApp';

const ATTEMPT_KEY = 'orvalia_mobile_deeplink_attempted';
const ANDROID_DELAY_MS = 120;

function hasTried(): boolean {
  try {
    return sessionStorage.getItem(ATTEMPT_KEY) === 'true';
  } catch {
    // Without storage the page could not remember the attempt, and would repeat it.
    return true;
  }
}

function openApp(target: string, fallbackUrl: string) {
  sessionStorage.setItem(ATTEMPT_KEY, 'true');
  if (!isAndroid()) return location.assign(target);
  const link = document.createElement('a');
  link.href = buildAndroidIntentUrl(target, fallbackUrl);
  link.hidden = true;
  document.body.append(link);
  link.click();
  link.remove();
}

/** Opens the mobile app on phones, once per browser session. */
export function OpenInAppRedirect() {
  const { pathname, search } = useLocation();
  const isUnwanted = useRef(false);

  useEffect(() => {
    const query = new URLSearchParams(search);
    // After one of these URLs, the app isn't opened for the rest of the visit: leaving the page could stop the music,
    // or lose the session of a single sign-on.
    isUnwanted.current ||= query.get('openApp') === '0' || isSsoPath(pathname);
    if (!(isIOS() || isAndroid()) || isLighthouse() || isUnwanted.current || hasTried()) return;
    const link = query.get('app_link')?.trim();
    const target = link && isSafeAppLink(link) ? link : APP_DEEP_LINK;
    query.set('openApp', '0');
    const attempt = () => openApp(target, `${location.origin}${pathname}?${query}`);

    if (isAndroid()) {
      let isLeft = false;
      setTimeout(async () => {
        // If the app isn't installed, Android reloads the page, and a pending token refresh would be lost.
        await refreshIfNeeded();
        if (!isLeft) attempt();
      }, ANDROID_DELAY_MS);
      return () => void (isLeft = true);
    }
    // Safari only opens the app in response to a tap.
    const waiting = new AbortController();
    const { signal } = waiting;
    const answer = () => {
      waiting.abort();
      attempt();
    };
    addEventListener('touchend', answer, { signal });
    addEventListener('click', answer, { signal });
    return () => waiting.abort();
  }, [pathname, search]);

  return null;
}
