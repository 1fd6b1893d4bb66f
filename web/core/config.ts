import { version } from '../../package.json';

/** All settings are optional. External services without a setting are disabled. */
const defaults = {
  API_URL: 'http://localhost:4300/api',
  CLIENT_ID: '000000000000000000000000',
  ACCOUNT_ORVALIA_URL: 'http://127.0.0.1:4300',
  ASSET_BASE_URL: 'http://127.0.0.1:4300',
  PUBLIC_BASE_URL: 'http://localhost:4300',
  DESKTOP_TAG: 'desktop',
  STATE_KEY: '00000000000000000000000000000000',
  TRUSTPILOT_INTEGRATION_KEY: '',
  REVIEW_SCRIPT_URL: 'https://invitejs.trustpilot.com/tp.min.js',
  ELEVENLABS_AGENT_ID: '',
  ASSISTANT_SCRIPT_URL: '',
  ASSISTANT_SCRIPT_HASH: '',
  CRASH_DSN: '',
  ANALYTICS_ID: '',
  RECORDING_ID: '',
  PRICING_SCRIPT_URL: '',
  GEO_URL_1: '',
  GEO_URL_2: '',
  ADDRESS_LOOKUP_URL: '',
  ADDRESS_LOOKUP_KEY: '',
  CAST_RECEIVER_ID: '',
  MOBILE_APP_SCHEME: '',
  MOBILE_PACKAGE: '',
  WEBSITE_URL: '',
  HELP_URL: '',
  DOWNLOAD_URL: 'https://download.orvalia.com',
  APPLE_STORE_URL: 'https://apps.apple.com/app/orvalia',
  GOOGLE_STORE_URL: 'https://play.google.com/store/apps/details?id=com.orvalia',
  MICROSOFT_STORE_URL: 'https://apps.microsoft.com/detail/orvalia?hl=en-us&gl=US',
  X_URL: 'https://x.com/orvalia',
  LINKEDIN_URL: 'https://www.linkedin.com/company/orvalia',
  INSTAGRAM_URL: 'https://www.instagram.com/orvalia',
  YOUTUBE_URL: 'https://www.youtube.com/@orvalia',
  FACEBOOK_URL: 'https://www.facebook.com/orvalia',
  PINTEREST_URL: 'https://www.pinterest.com/orvalia',
  SLACK_HOOKS_URL: 'https://hooks.slack.com/services/',
};

type Settings = Readonly<typeof defaults>;

/** Fixed at build time: the build writes the settings into the HTML. */
export const AppConfig: Settings = { ...defaults, ...readSettings() };

function readSettings(): Partial<Settings> {
  const block = globalThis.document?.getElementById('settings')?.textContent;
  if (!block) return {};
  const given: Record<string, unknown> = JSON.parse(block);
  const known = Object.keys(defaults).filter(name => typeof given[name] === 'string' && given[name] !== '');
  return Object.fromEntries(known.map(name => [name, given[name]]));
}

// The desktop host sets these properties. Browsers don't have them, and some tests not even a `window`.
export const isDesktopApp = () => globalThis.window?.IN_DESKTOP_ENV === true;

/** The Mac App Store build: plans and billing open in the web browser. */
export const isStoreBuild = () => globalThis.window?.IS_MAS === true;

/** Only on Windows. Elsewhere, the window buttons are in a corner of the page. */
export const hasNativeTitleBar = () => globalThis.window?.IS_WINDOWS === true;

/** The page's top bar is also the window's title bar: the system handles clicks there, except on buttons. */
export const isTopBarOfWindow = () => isDesktopApp() && !hasNativeTitleBar();

export const isInstalledWebApp = () =>
  !isDesktopApp() && Boolean(globalThis.window?.matchMedia?.('(display-mode: standalone)').matches);

/** Whether the user may download without the usual limits. Nobody has such access yet. */
export const hasUnrestrictedAccess = () => false;

/** The service's name for this application, in request headers and in reports of played tracks. */
export const getPlatformTag = () => (isDesktopApp() ? AppConfig.DESKTOP_TAG : 'web');

export const getAppVersion = () => version;

type OperatingSystem = 'ios' | 'android' | 'macos' | 'windows' | 'linux' | 'web' | 'unknown';

type LegacyNavigator = Navigator & { userAgentData?: { platform?: string } };

export function detectOperatingSystem(): OperatingSystem {
  const page = globalThis.window as (Window & { opera?: unknown }) | undefined;
  if (!page) return 'unknown';
  const navigator: LegacyNavigator = page.navigator;
  const agent = navigator.userAgent || navigator.vendor || String(page.opera ?? '');
  const platform = navigator.userAgentData?.platform || navigator.platform || '';
  // The order matters: user agents of iOS also contain "Mac", those of Android "Linux".
  if (/iPad|iPhone|iPod/.test(agent) && !('MSStream' in page)) return 'ios';
  if (/android/i.test(agent)) return 'android';
  if (/mac/i.test(platform) || /macintosh/i.test(agent)) return 'macos';
  if (/win32|win64|windows|wince/i.test(platform) || /windows/i.test(agent)) return 'windows';
  if (/linux/i.test(platform) || /linux/i.test(agent)) return 'linux';
  return 'web';
}

export const isIOS = () => detectOperatingSystem() === 'ios';
export const isAndroid = () => detectOperatingSystem() === 'android';

export const getAiAssistantAgentId = () => AppConfig.ELEVENLABS_AGENT_ID.trim();
export const isAiAssistantConfigured = () => getAiAssistantAgentId() !== '';

/** The product name of the hardware player. */
export const playerName = 'Tessiv';

/** URL of a file that is deployed with the page. */
export const assetUrl = (path: string) => `./${path.replace(/^\/+/, '')}`;

export const LIKED_SONGS_COVER_IMAGE = assetUrl('images/liked-songs.png');
export const BANNED_SONGS_COVER_IMAGE = assetUrl('images/banned-songs.png');
export const SCHEDULE_COVER_IMAGE = assetUrl('images/calendar.png');
export const DEFAULT_USER_IMAGE = assetUrl('images/user-default.png');
export const EQUALIZER_IMAGE = assetUrl('images/equaliser.svg');

export const { ASSET_BASE_URL } = AppConfig;
export const DEFAULT_COVER_IMAGE = `${ASSET_BASE_URL}/default.jpg`;
export const DEFAULT_PLAYLIST_COVER_IMAGE = DEFAULT_COVER_IMAGE;
export const MOOD_IMAGE_URL_PREFIX = `${ASSET_BASE_URL}/mood_`;

export const isDefaultCoverImage = (url: string | null | undefined) =>
  !url?.trim() || url === DEFAULT_COVER_IMAGE || /\/default\.jpg(\?.*)?$/.test(url);

export const PRIMARY_COLOR = '#ff6259';

export const CHART_COLORS = [
  PRIMARY_COLOR,
  '#7c5cff',
  '#22c1a8',
  '#f5b14c',
  '#5b8def',
  '#e85d9e',
  '#4dd0e1',
  '#9e9e9e',
];

/** Taste styles of a station's target group; `label` and `subLabel` are text keys. */
export const LIFESTYLE_OPTIONS = ['mainstream', 'trendy', 'alternative'].map(id => ({
  id,
  label: id,
  subLabel: `${id} description`,
}));
