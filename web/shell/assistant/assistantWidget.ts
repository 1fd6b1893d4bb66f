import { AppConfig } from '../../core/config';

const SCRIPT_ID = 'elevenlabs-convai-script';

export const hasAssistantScript = () => document.getElementById(SCRIPT_ID) !== null;

/** The script could read the session, so it needs HTTPS and has to match the configured hash. */
export function loadAssistantScript(report: (isLoaded: boolean) => void) {
  const { ASSISTANT_SCRIPT_URL: url, ASSISTANT_SCRIPT_HASH: hash } = AppConfig;
  if (!url.startsWith('https://') || !hash) return report(false);
  const script = document.createElement('script');
  script.id = SCRIPT_ID;
  script.async = true;
  script.crossOrigin = 'anonymous';
  script.integrity = hash;
  script.src = url;
  script.addEventListener('load', () => report(true));
  script.addEventListener('error', () => {
    script.remove(); // otherwise the panel would not load the script again when it is reopened
    report(false);
  });
  document.body.append(script);
}

/** The widget needs WebGL for its animated orb. */
export function isWebGlAvailable() {
  try {
    const canvas = document.createElement('canvas');
    return Boolean(canvas.getContext('webgl2') ?? canvas.getContext('webgl'));
  } catch {
    return false;
  }
}

/**
 * The widget is made for a corner of the window. These styles let it fill the panel, above a line of text of this
 * height.
 */
const FOOT = '20px';
const STYLES = `
  .sheet[data-variant], .sheet[variant] {
    box-sizing: border-box !important;
    width: 100% !important;
    max-width: none !important;
    height: calc(100% - ${FOOT}) !important;
    max-height: none !important;
    margin: 0 0 ${FOOT} !important;
    border: 1px solid var(--el-base-border) !important;
    border-radius: 12px !important;
    box-shadow: none !important;
  }
  .overlay > p {
    line-height: ${FOOT} !important;
    translate: none !important;
    transform: none !important;
  }
`;

/** Styles of the page don't reach into the widget's shadow root. */
export function adoptAssistantStyles(root: ShadowRoot) {
  try {
    const sheet = new CSSStyleSheet();
    sheet.replaceSync(STYLES);
    root.adoptedStyleSheets = [...root.adoptedStyleSheets, sheet];
  } catch {
    // An older browser shows the widget in its own layout.
  }
}
