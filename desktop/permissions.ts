type Details = { requestingUrl: string; isMainFrame: boolean; mediaTypes?: string[]; mediaType?: string };
type RequestHandler = (
  contents: unknown,
  permission: string,
  answer: (isGranted: boolean) => void,
  details: Details,
) => void;
type CheckHandler = (
  contents: unknown,
  permission: string,
  requestingOrigin: string,
  details: Details,
) => boolean;

/** The host's rules for what pages may ask of the machine; without any, everything is allowed. */
class Session {
  #request: RequestHandler | undefined;
  #check: CheckHandler | undefined;

  setPermissionRequestHandler = (handler: RequestHandler | null) =>
    void (this.#request = handler ?? undefined);
  setPermissionCheckHandler = (handler: CheckHandler | null) => void (this.#check = handler ?? undefined);

  /** What a page at `url` gets to hear when it asks for `permission`. */
  async allows(contents: unknown, permission: string, url: string, isMainFrame: boolean) {
    const media = permission === 'media' ? { mediaTypes: ['audio'], mediaType: 'audio' } : {};
    const details = { requestingUrl: url, isMainFrame, ...media };
    if (this.#check?.(contents, permission, new URL(url).origin, details) === false) return false;
    const { promise, resolve } = withResolvers<boolean>();
    if (this.#request) this.#request(contents, permission, resolve, details);
    else resolve(true);
    return promise;
  }
}

function withResolvers<T>() {
  let resolve: (value: T) => void = () => {};
  const promise = new Promise<T>(settle => (resolve = settle));
  return { promise, resolve };
}

export const session = { defaultSession: new Session() };
