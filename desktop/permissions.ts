type Details = {
  requestingUrl: string;
  isMainFrame: boolean;
  securityOrigin?: string;
  mediaTypes?: string[];
  mediaType?: string;
};
type RequestHandler = (
  contents: unknown,
  permission: string,
  answer: (isGranted: boolean) => void,
  details: Details,
) => void;
type CheckHandler = (contents: unknown, permission: string, origin: string, details: Details) => boolean;

/** The host's handlers for permissions. Without them, everything is allowed. */
let askHost: RequestHandler | null = null;
let checkWithHost: CheckHandler | null = null;

type BeforeRequest = (details: { url: string }, answer: (verdict: { cancel?: boolean }) => void) => void;
let filesRule: BeforeRequest | null = null;

/** Whether the host lets pages load this `file:` URL. */
export const mayRead = (url: string) =>
  new Promise<boolean>(resolve =>
    filesRule ? filesRule({ url }, ({ cancel }) => resolve(!cancel)) : resolve(true),
  );

export const session = {
  defaultSession: {
    webRequest: {
      /** Ignores the filter: the host only has a rule for `file:` URLs. */
      onBeforeRequest: (_filter: { urls: string[] }, rule: BeforeRequest | null) => void (filesRule = rule),
    },
    /** The DevTools protocol has no such command. */
    flushStorageData() {},
    setPermissionRequestHandler: (handler: RequestHandler | null) => void (askHost = handler),
    setPermissionCheckHandler: (handler: CheckHandler | null) => void (checkWithHost = handler),
  },
};

const MICROPHONE = { mediaTypes: ['audio'], mediaType: 'audio' };
const CAMERA = { mediaTypes: ['video'], mediaType: 'video' };

/** Chromium's name of each permission, Electron's name, and details that Electron adds. */
const PERMISSIONS: [name: string, permission: string, details?: object][] = [
  ['microphone', 'media', MICROPHONE],
  ['camera', 'media', CAMERA],
  ['clipboard-read', 'clipboard-read'],
  ['clipboard-write', 'clipboard-sanitized-write'],
  ['notifications', 'notifications'],
  ['geolocation', 'geolocation'],
];

const originOf = (url: string) => (url.startsWith('file:') ? 'file:///' : `${new URL(url).origin}/`);

/** The host's decision on each permission, for the page at `url` or the frame at `frameUrl` in it. */
export const allows = (contents: unknown, url: string, frameUrl?: string) =>
  Promise.all(
    PERMISSIONS.map(async ([name, permission, more]) => {
      const details =
        permission === 'media'
          ? // Electron passes the page's URL here, even if a frame asks.
            { requestingUrl: url, isMainFrame: true, securityOrigin: originOf(frameUrl ?? url), ...more }
          : { requestingUrl: frameUrl ?? url, isMainFrame: frameUrl === undefined };
      const isRefused = checkWithHost?.(contents, permission, new URL(url).origin, details) === false;
      const isGranted =
        !isRefused &&
        (await new Promise<boolean>(resolve =>
          askHost ? askHost(contents, permission, resolve, details) : resolve(true),
        ));
      return { name, isGranted };
    }),
  );
