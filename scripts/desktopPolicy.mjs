// What the page of the desktop application may load and reach: hosts that its settings name. Pictures and
// sounds come from wherever the service says, but the page can't read them.

const origins = addresses =>
  addresses.filter(address => address && URL.canParse(address)).map(address => new URL(address).origin);

/** Outside features, each with its setting. Their scripts ask hosts of their own. */
function outsideHosts({ ELEVENLABS_AGENT_ID, ASSISTANT_SCRIPT_URL, TRUSTPILOT_INTEGRATION_KEY }) {
  const scripts = [];
  const connections = [];
  if (ELEVENLABS_AGENT_ID) {
    scripts.push(...origins([ASSISTANT_SCRIPT_URL]));
    connections.push('https://*.elevenlabs.io', 'wss://*.elevenlabs.io');
  }
  if (TRUSTPILOT_INTEGRATION_KEY) {
    scripts.push('https://invitejs.trustpilot.com');
    connections.push('https://*.trustpilot.com');
  }
  return { scripts, connections };
}

/** Narrows the policy of a built entry document. */
export function withDesktopPolicy(html, settings) {
  const { API_URL = 'http://localhost:4300', CRASH_DSN, GEO_URL_1, GEO_URL_2 } = settings;
  const outside = outsideHosts(settings);
  const own = origins([API_URL, CRASH_DSN, GEO_URL_1, GEO_URL_2]);
  const scripts = ["'self'", ...outside.scripts, 'blob:', "'wasm-unsafe-eval'"];
  const connections = [...own, ...outside.connections, 'orvalia-offline:', 'blob:', 'data:'];
  return html.replace(
    /script-src [^;]*;( connect-src [^;]*;)?/,
    `script-src ${scripts.join(' ')}; connect-src ${[...new Set(connections)].join(' ')};`,
  );
}
