import type { TokenData } from '../../core/auth/authTypes';
import { AppConfig, isDesktopApp, isStoreBuild } from '../../core/config';
import { isSafePage } from '../../core/pages/openPage';

/** As the account page's address has it: the sign-up form is its home page. */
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
      // Storage may be switched off; the id then lives as long as the page.
    }
  }
  return null;
}

/** A single sign-on takes the whole window: on its way back the page knows its own question by the id. */
export function storeRedirectId(id: string): void {
  for (const storage of storages) {
    try {
      storage().setItem(REDIRECT_ID_KEY, id);
    } catch {
      // As above.
    }
  }
}

type FragmentSession = Pick<TokenData, 'token' | 'refreshToken' | 'expiresAt' | 'refreshTokenExpiresAt'> & {
  redirectId: string;
};

/** The session that a single sign-on hands over in the address's fragment. */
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

/** The id that ties this page to the account page in its frame, and what the fragment brought. */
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

/** Where the visitor comes from; the desktop builds speak for themselves. */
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

type AccountPageOptions = {
  form: FormType;
  /** The organisation of a single sign-on. */
  slug?: string;
  redirectId: string;
  language: string;
  /** Of the page itself. */
  query: URLSearchParams;
};

export function getAccountPageUrl({ form, slug, redirectId, language, query }: AccountPageOptions): string {
  const values = new URLSearchParams({
    from: AppConfig.DESKTOP_TAG,
    redirectId,
    language,
    theme: 'dark',
    showLogo: 'false',
    showLangSelector: 'false',
    embedder: location.href.replace(/#.*$/s, ''),
    // An organisation's page leads back to addresses of the web only.
    ...(isDesktopApp() && { hideSocialLogin: 'true' }),
    ...(isStoreBuild() && { device: 'mac' }),
  });
  for (const [name, value] of Object.entries(readCampaign(query))) if (value) values.set(name, value);
  const path = slug ? `auth/sso/${encodeURIComponent(slug)}` : form;
  return `${AppConfig.ACCOUNT_ORVALIA_URL}/${path}?${values}`;
}

/** Null when the setting is no address: then no message is accepted and none is sent. */
export const getAccountOrigin = () =>
  URL.canParse(AppConfig.ACCOUNT_ORVALIA_URL) ? new URL(AppConfig.ACCOUNT_ORVALIA_URL).origin : null;

/** Where a single sign-on may lead the whole window. */
export const validateSsoAuthorize = (url: unknown) =>
  typeof url === 'string' && isSafePage(url) ? new URL(url).href : null;

export type AccountMessage =
  | { type: 'authorize'; url: string }
  | { type: 'layout'; isOnboarding: boolean }
  | { type: 'navigate'; form: FormType }
  | { type: 'signedIn'; session: TokenData };

/** What the account page says; null for everything that isn't meant for this page. */
export function readAccountMessage(
  { data, origin }: Pick<MessageEvent<unknown>, 'data' | 'origin'>,
  redirectId: string,
): AccountMessage | null {
  if (typeof data !== 'string' || origin !== getAccountOrigin()) return null;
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
        ? // The rest of the record is the service's own.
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
