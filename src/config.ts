import { app } from 'electron';

/** A host built without settings works with the local service. */
const defaults = {
  /** Access tokens go only to this domain and its subdomains. */
  SERVICE_DOMAIN: 'localhost',
  API_URL: '',
  /** Used for offline copies instead of API_URL. */
  OFFLINE_API_URL: '',
  /** Server that offers updates. Without it, the application doesn't check for any. */
  UPDATE_URL: '',
  /** 17 bytes as hexadecimal digits. Offline copies can only be read with the key that wrote them. */
  OFFLINE_KEY: '4f7276616c69612d6f66666c696e652d31',
  DEV_SERVER_URL: 'http://localhost:3000',
  PUBLIC_BASE_URL: 'https://localhost:4300',
  WEBSITE_URL: '',
  HELP_URL: '',
  /** The page's HTML file, if it isn't build/index.html. */
  ORVALIA_PAGE: '',
};

type HostSettings = Readonly<typeof defaults>;

/** scripts/build.mjs declares this constant at the top of the built code. */
declare const BUILT_SETTINGS: Partial<HostSettings> | undefined;

function readSettings(): HostSettings {
  const built = typeof BUILT_SETTINGS === 'undefined' ? {} : BUILT_SETTINGS;
  // Installed applications ignore the environment of the user's machine.
  const local = app.getAppPath().endsWith('.asar') ? {} : process.env;
  const given = Object.keys(defaults).flatMap(name => {
    const value = local[name] || (built as NodeJS.Dict<string>)[name];
    return value ? [[name, value]] : [];
  });
  return { ...defaults, ...Object.fromEntries(given) };
}

export const hostConfig = readSettings();
