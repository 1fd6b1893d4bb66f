/** How many addresses of a module have failed; the next one must be new. */
const failures = new Map<string, number>();

/**
 * Loads a module that is fetched on demand, and tries again when that fails. Asking a second time is
 * enough for style sheets and in newer browsers; the others remember the failure with the address.
 */
export async function loadModule<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch {
    return load().catch(loadFromNewAddress);
  }
}

async function loadFromNewAddress(error: unknown) {
  const address = error instanceof Error && / module: (\S+)$/.exec(error.message)?.[1];
  if (!address) throw error;
  const attempt = failures.get(address) ?? 1;
  const url = new URL(address);
  url.searchParams.set('attempt', String(attempt));
  try {
    return await import(/* @vite-ignore */ url.href);
  } catch (again) {
    failures.set(address, attempt + 1);
    throw again;
  }
}
