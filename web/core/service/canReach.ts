/**
 * Resolves to the HTTP status of a URL: 0 if the browser hides it (`no-cors`), null without a response. In the desktop
 * app the host sends the request, because the page's content security policy only allows a few servers.
 */
export async function findStatus(address: string, timeoutMs: number, mode: RequestMode) {
  if (window.desktopPlayback) return window.desktopPlayback.findStatus(address, timeoutMs);
  const stop = new AbortController();
  setTimeout(() => stop.abort(), timeoutMs);
  try {
    const { status } = await fetch(address, {
      mode,
      credentials: 'omit',
      cache: 'no-store',
      signal: stop.signal,
    });
    return status;
  } catch {
    return null;
  } finally {
    // Only the status was needed; the rest may be a whole track.
    stop.abort();
  }
}

/** Whether a server responds at all, with any status. */
export const canReach = async (address: string, timeoutMs: number) =>
  (await findStatus(address, timeoutMs, 'no-cors')) !== null;

/** Whether a server responds with a 5xx status. False if the server doesn't allow CORS, which hides the status. */
export async function isServerOut(address: string, timeoutMs: number): Promise<boolean> {
  const status = await findStatus(address, timeoutMs, 'cors');
  return status !== null && status >= 500;
}
