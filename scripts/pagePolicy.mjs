// The page's Content-Security-Policy. It only allows scripts and connections for hosts that are in the page's settings
// or that an enabled feature needs. If SOUND_HOSTS isn't set, the page in browsers may connect to all hosts over HTTPS.
// Images and sounds may come from any host.

const origins = addresses =>
  addresses.filter(address => address && URL.canParse(address)).map(address => new URL(address).origin);

/** Features of other providers, the settings that switch them on, and the hosts that they need. */
const FEATURES = [
  {
    setting: 'ELEVENLABS_AGENT_ID',
    scripts: ({ ASSISTANT_SCRIPT_URL }) => origins([ASSISTANT_SCRIPT_URL]),
    connections: ['https://*.elevenlabs.io', 'wss://*.elevenlabs.io'],
  },
  {
    setting: 'TRUSTPILOT_INTEGRATION_KEY',
    scripts: ({ REVIEW_SCRIPT_URL = 'https://invitejs.trustpilot.com' }) => origins([REVIEW_SCRIPT_URL]),
    connections: ['https://*.trustpilot.com'],
  },
];

const WEB_FEATURES = [
  ...FEATURES,
  {
    setting: 'ANALYTICS_ID',
    scripts: () => ['https://www.googletagmanager.com'],
    connections: [
      'https://www.googletagmanager.com',
      'https://*.google-analytics.com',
      'https://*.analytics.google.com',
    ],
  },
  {
    setting: 'RECORDING_ID',
    scripts: () => ['https://*.clarity.ms'],
    connections: ['https://*.clarity.ms'],
  },
  {
    setting: 'PRICING_SCRIPT_URL',
    scripts: ({ PRICING_SCRIPT_URL }) => origins([PRICING_SCRIPT_URL]),
    connections: [],
  },
  { setting: 'CAST_RECEIVER_ID', scripts: () => ['https://www.gstatic.com'], connections: [] },
];

const LOCAL = 'http://localhost:4300';

/** Writes the policy into a built HTML file, for a web server or for the desktop application. */
export function withPolicy(html, settings, place) {
  const isDesktop = place === 'desktop';
  const features = (isDesktop ? FEATURES : WEB_FEATURES).filter(({ setting }) => settings[setting]);
  const { API_URL = LOCAL, CRASH_DSN, GEO_URL_1, GEO_URL_2, ADDRESS_LOOKUP_URL } = settings;
  const { ACCOUNT_ORVALIA_URL, PRICING_SCRIPT_URL, SOUND_HOSTS } = settings;
  const connections = [
    ...(isDesktop ? ['orvalia-offline:'] : ["'self'"]),
    ...origins([API_URL, CRASH_DSN, GEO_URL_1, GEO_URL_2, ADDRESS_LOOKUP_URL]),
    ...features.flatMap(feature => feature.connections),
    // In a browser, the page itself checks whether these servers can be reached. On the desktop, Electron does.
    ...(isDesktop ? [] : origins([ACCOUNT_ORVALIA_URL, PRICING_SCRIPT_URL])),
    ...(isDesktop ? [] : (SOUND_HOSTS?.split(' ') ?? ['https:'])),
    'blob:',
    'data:',
  ];
  const scripts = ["'self'", ...features.flatMap(feature => feature.scripts(settings))];
  const policy = {
    // Features of other providers load worklets from `blob:` URLs.
    'script-src': [...scripts, 'blob:', "'wasm-unsafe-eval'"],
    'connect-src': connections,
    'object-src': ["'none'"],
    'base-uri': ["'self'"],
  };
  const rules = Object.entries(policy).map(([name, sources]) => `${name} ${[...new Set(sources)].join(' ')}`);
  return html.replace(/(http-equiv="Content-Security-Policy" content=")[^"]*/, `$1${rules.join('; ')}`);
}

/** Adds settings to a built HTML file and updates its policy. */
export function withSettings(html, settings, place) {
  let all = settings;
  const page = html.replace(/(<script id="settings"[^>]*>)([^<]*)/, (_, start, built) => {
    all = { ...JSON.parse(built.trim() || '{}'), ...settings };
    return start + JSON.stringify(all).replaceAll('<', '\\u003c');
  });
  return withPolicy(page, all, place);
}
