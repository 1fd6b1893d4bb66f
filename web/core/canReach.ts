/**
 * Whether anything answers at an address, be it with a refusal. The page of the desktop application may
 * ask the service and nobody else, so there the host looks.
 */
export async function canReach(address: string, patienceMs: number): Promise<boolean> {
  if (window.desktopPlayback) return window.desktopPlayback.canReach(address, patienceMs);
  try {
    const signal = AbortSignal.timeout(patienceMs);
    await fetch(address, { method: 'HEAD', mode: 'no-cors', credentials: 'omit', cache: 'no-store', signal });
    return true;
  } catch {
    return false;
  }
}
