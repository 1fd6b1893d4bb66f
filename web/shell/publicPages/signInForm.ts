import type { TokenData } from '../../core/auth/authTypes';
import { AppConfig, isDesktopApp, isStoreBuild } from '../../core/config';
import { isSafePage } from '../../core/pages/openPage';

// The service's sign-in form is a page of its own, which our sign-in page shows in a frame.

/** Path of the form. With the empty path, users can sign up. */
export type FormType = 'signin' | '';

const REDIRECT_ID_KEY = 'account-embed-redirect-id';
const ID_LENGTH = 24;

/** Random; lower-case letters and digits, the first one a letter. */
function createRedirectId(): string {
  const digits = crypto.getRandomValues(new Uint32Array(ID_LENGTH));
  return [...digits].map((digit, index) => (index ? digit % 36 : 10 + (digit % 26)).toString(36)).join('');
}

const storages = [() => sessionStorage, () => localStorage];

function readStoredRedirectId(): string | null {
  for (const storage of storages) {
    try {
      const id = storage().getItem(REDIRECT_ID_KEY);
      if (id) return id;
    } catch {
      // If storage is disabled, the id is lost with the next reload.
    }
  }
  return null;
}

/**
 * For single sign-on, the user leaves this page, and returns with a session and an id. If the stored id is the same,
 * this page has requested the session.
 */
export function storeRedirectId(id: string): void {
  for (const storage of storages) {
    try {
      storage().setItem(REDIRECT_ID_KEY, id);
    } catch {
      // Storage is disabled.
    }
  }
}

type FragmentSession = Pick<TokenData, 'token' | 'refreshToken' | 'expiresAt' | 'refreshTokenExpiresAt'> & {
  redirectId: string;
};

/** Reads the session that single sign-on returns in the fragment of the URL. */
function readAccountAuthFragment(fragment: string): FragmentSession | null {
  const code = new URLSearchParams(fragment.replace(/^#/, '')).get('account-auth');
  if (!code) return null;
  try {
    const bytes = Uint8Array.from(atob(code.replaceAll('-', '+').replaceAll('_', '/')), character =>
      character.charCodeAt(0),
    );
    const { token, refreshToken, expiresAt, refreshTokenExpiresAt, redirectId } = JSON.parse(
      new TextDecoder().decode(bytes),
    );
    if (typeof token !== 'string' || !token || typeof redirectId !== 'string' || !redirectId) return null;
    return { token, refreshToken, expiresAt, refreshTokenExpiresAt, redirectId };
  } catch {
    return null;
  }
}

/**
 * Returns the id that connects this page with the sign-in form, and the session in the fragment. `isOurs`: this page
 * has requested that session.
 */
export function resolveRedirectId(fragment: string) {
  const session = readAccountAuthFragment(fragment);
  const stored = readStoredRedirectId();
  if (session)
    return { redirectId: stored ?? session.redirectId, session, isOurs: session.redirectId === stored };
  const redirectId = stored ?? createRedirectId();
  if (!stored) storeRedirectId(redirectId);
  return { redirectId, session: null, isOurs: false };
}

function detectBrowserName(agent = globalThis.navigator?.userAgent): string {
  if (!agent) return 'browser';
  if (agent.includes('Edg/')) return 'Edge';
  if (agent.includes('Chrome') && !agent.includes('Edg')) return 'Chrome';
  if (agent.includes('Safari') && !agent.includes('Chrome')) return 'Safari';
  if (agent.includes('Firefox')) return 'Firefox';
  if (agent.includes('Opera') || agent.includes('OPR')) return 'Opera';
  return agent;
}

const CAMPAIGN = ['utm_source', 'utm_medium', 'utm_campaign', 'utm_term', 'utm_content'];

/**
 * Returns the `utm_` parameters, which say where the user comes from. In the desktop builds, source and medium are
 * fixed.
 */
function readCampaign(query: URLSearchParams): Record<string, string> {
  const given = Object.fromEntries(CAMPAIGN.map(name => [name, query.get(name) ?? '']));
  if (isStoreBuild()) return { ...given, utm_source: 'mac', utm_medium: 'app' };
  if (window.IS_WINDOWS) return { ...given, utm_source: 'windows', utm_medium: 'app' };
  if (isDesktopApp()) return { ...given, utm_source: AppConfig.DESKTOP_TAG, utm_medium: 'app' };
  return {
    ...given,
    utm_source: given.utm_source || 'web',
    utm_medium: given.utm_medium || detectBrowserName(),
  };
}

type SignInFormOptions = {
  form: FormType;
  /** The organisation for single sign-on. */
  slug?: string;
  redirectId: string;
  language: string;
  /** The query of this page. */
  query: URLSearchParams;
};

export function getSignInFormUrl({ form, slug, redirectId, language, query }: SignInFormOptions): string {
  const values = new URLSearchParams({
    from: AppConfig.DESKTOP_TAG,
    redirectId,
    language,
    theme: 'dark',
    showLogo: 'false',
    showLangSelector: 'false',
    embedder: location.href.replace(/#.*$/s, ''),
    // Single sign-on can't return to the desktop application.
    ...(isDesktopApp() && { hideSocialLogin: 'true' }),
    ...(isStoreBuild() && { device: 'mac' }),
  });
  for (const [name, value] of Object.entries(readCampaign(query))) if (value) values.set(name, value);
  const path = slug ? `auth/sso/${encodeURIComponent(slug)}` : form;
  return `${AppConfig.ACCOUNT_ORVALIA_URL}/${path}?${values}`;
}

/** Null if `ACCOUNT_ORVALIA_URL` is not a URL: then no messages are accepted or sent. */
export const getSignInFormOrigin = () =>
  URL.canParse(AppConfig.ACCOUNT_ORVALIA_URL) ? new URL(AppConfig.ACCOUNT_ORVALIA_URL).origin : null;

/** Returns null if the window must not open this URL for single sign-on. */
export const validateSsoAuthorize = (url: unknown) =>
  typeof url === 'string' && isSafePage(url) ? new URL(url).href : null;

export type SignInMessage =
  | { type: 'authorize'; url: string }
  | { type: 'layout'; isOnboarding: boolean }
  | { type: 'navigate'; form: FormType }
  | { type: 'signedIn'; session: TokenData };

/** Reads a message of the sign-in form. Returns null if it is invalid or not meant for this page. */
export function readSignInMessage(
  { data, origin }: Pick<MessageEvent<unknown>, 'data' | 'origin'>,
  redirectId: string,
): SignInMessage | null {
  if (typeof data !== 'string' || origin !== getSignInFormOrigin()) return null;
  const message = parseRecord(data);
  if (message?.redirectId !== redirectId) return null;
  switch (message.type) {
    case 'sso-authorize': {
      const url = validateSsoAuthorize(message.url);
      return url ? { type: 'authorize', url } : null;
    }
    case 'account-layout':
      return { type: 'layout', isOnboarding: message.layout === 'onboarding' };
    case 'account-navigate':
      if (message.route === 'signup') return { type: 'navigate', form: '' };
      return message.route === 'signin' ? { type: 'navigate', form: 'signin' } : null;
    default:
      return typeof message.token === 'string' && message.token
        ? // Only the token is checked, because this message comes from the service's own form.
          { type: 'signedIn', session: message as TokenData }
        : null;
  }
}

function parseRecord(text: string): Record<string, unknown> | null {
  try {
    const value: unknown = JSON.parse(text);
    return typeof value === 'object' ? (value as Record<string, unknown>) : null;
  } catch {
    return null;
  }
}
