/**
 * The status with which an address answers, 0 where the browser may not tell, and null when nothing
 * answers. The page of the desktop application may ask the service and nobody else, so there the host looks.
 */
async function findStatus(address: string, timeoutMs: number, mode: RequestMode): Promise<number | null> {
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
    // Nobody waits for the rest, which may be a whole song.
    stop.abort();
  }
}

/** Whether anything answers at an address, be it with a refusal. Only who lets pages read is asked with "cors". */
export const canReach = async (address: string, timeoutMs: number, mode: RequestMode = 'no-cors') =>
  (await findStatus(address, timeoutMs, mode)) !== null;

/** Whether the server behind an address says that it is out itself. Some let no page read what they answer. */
export async function isServerOut(address: string, timeoutMs: number): Promise<boolean> {
  const status = await findStatus(address, timeoutMs, 'cors');
  return status !== null && status >= 500;
}
