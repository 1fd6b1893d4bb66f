// What the page of the desktop application may load and reach.

/** Scripts come with the application, or from the hosts that its settings name. */
function scriptHosts({ ASSISTANT_SCRIPT_URL, PRICING_SCRIPT_URL, TRUSTPILOT_INTEGRATION_KEY }) {
  const invitations = TRUSTPILOT_INTEGRATION_KEY && 'https://invitejs.trustpilot.com';
  const addresses = [ASSISTANT_SCRIPT_URL, PRICING_SCRIPT_URL, invitations];
  return addresses
    .filter(address => address && URL.canParse(address))
    .map(address => new URL(address).origin);
}

/** Where sounds and covers lie the service tells with each of them, so only files are out of reach. */
const CONNECTIONS = 'https: wss: http://localhost:* http://127.0.0.1:* orvalia-offline: blob: data:';

/** Narrows the policy of a built entry document. */
export function withDesktopPolicy(html, settings) {
  const scripts = ["'self'", ...new Set(scriptHosts(settings)), 'blob:', "'wasm-unsafe-eval'"].join(' ');
  return html.replace(
    /script-src [^;]*;( connect-src [^;]*;)?/,
    `script-src ${scripts}; connect-src ${CONNECTIONS};`,
  );
}
