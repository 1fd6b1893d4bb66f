import { AppConfig, assetUrl, isDesktopApp } from '../../core/config';
import { isLocalHost } from '../../core/pages/openPage';
import { isSafeScript, withoutSecrets } from './addresses';
import { scheduleWhenIdle } from '../../core/scheduleWhenIdle';

const RECORDING_DELAY_MS = 1000;

function addScript(address: string, attributes: Record<string, string> = {}) {
  if (!isSafeScript(address)) return;
  const script = document.createElement('script');
  script.src = address;
  script.defer = true;
  for (const [name, value] of Object.entries(attributes)) script.setAttribute(name, value);
  document.head.append(script);
}

function startAnalytics() {
  const id = AppConfig.ANALYTICS_ID;
  if (!id || isDesktopApp()) return;
  const calls = ((window as Window & { dataLayer?: unknown[] }).dataLayer ??= []);
  // The script needs the `arguments` object itself, not an array.
  function gtag(..._call: unknown[]) {
    calls.push(arguments);
  }
  gtag('js', new Date());
  gtag('config', id, { page_location: withoutSecrets(location.href) });
  addScript(`https://www.googletagmanager.com/gtag/js?id=${encodeURIComponent(id)}`);
}

function startRecording() {
  const id = AppConfig.RECORDING_ID;
  if (!id || isDesktopApp() || isLocalHost(location.hostname)) return;
  // The script calls this function by its name, and processes the calls that are queued in `q`.
  function clarity(..._call: unknown[]) {
    clarity.q.push(arguments);
  }
  clarity.q = new Array<unknown>();
  Object.assign(window, { clarity });
  setTimeout(addScript, RECORDING_DELAY_MS, `https://www.clarity.ms/tag/${encodeURIComponent(id)}`);
}

/** The price table of the billing provider, for the two pages that may lead to a purchase. */
function startPricingTable() {
  if (/^\/(pricing|signup)/.test(location.pathname))
    scheduleWhenIdle(() => addScript(AppConfig.PRICING_SCRIPT_URL, { 'data-auto-init': 'true' }), 2000, 1200);
}

function addManifest() {
  // The desktop application has no server for the manifest.
  if (isDesktopApp()) return;
  const link = document.createElement('link');
  link.rel = 'manifest';
  link.href = assetUrl('manifest.json');
  document.head.append(link);
}

/** Third-party scripts load after the page, and only if they are configured. */
export const startOutsideScripts = () =>
  addEventListener('load', () => {
    addManifest();
    startAnalytics();
    startRecording();
    startPricingTable();
  });
