import { app } from 'electron';

/** A host built without settings works with the local service. */
const defaults = {
  /** Access tokens go only to this domain and its subdomains. */
  SERVICE_DOMAIN: 'localhost',
  API_URL: '',
  /** For offline copies alone; goes before the one above. */
  OFFLINE_API_URL: '',
  /** Host that holds the updates; without it none are looked for. */
  UPDATE_URL: '',
  /** 17 bytes as hexadecimal digits. Copies can be read only with the key that wrote them. */
  OFFLINE_KEY: '4f7276616c69612d6f66666c696e652d31',
  DEV_SERVER_URL: 'http://localhost:3000',
  PUBLIC_BASE_URL: 'https://localhost:4300',
  WEBSITE_URL: '',
  HELP_URL: '',
  /** Entry document of the page, when it isn't the one of the build. */
  ORVALIA_PAGE: '',
};

type HostSettings = Readonly<typeof defaults>;

/** Written in front of the host's code when it is built. */
declare const BUILT_SETTINGS: Partial<HostSettings> | undefined;

function readSettings(): HostSettings {
  const built = typeof BUILT_SETTINGS === 'undefined' ? {} : BUILT_SETTINGS;
  // In a package the settings are final: the environment of a user's machine has no say.
  const local = app.getAppPath().endsWith('.asar') ? {} : process.env;
  const given = Object.keys(defaults).flatMap(name => {
    const value = local[name] || (built as NodeJS.Dict<string>)[name];
    return value ? [[name, value]] : [];
  });
  return { ...defaults, ...Object.fromEntries(given) };
}

export const hostConfig = readSettings();
