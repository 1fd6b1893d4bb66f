/** The number of the next attempt, by the module's URL. */
const failures = new Map<string, number>();

/**
 * Loads a module with `import()`, and retries if that fails. Some browsers remember that a URL has failed, so the last
 * attempt uses a new one.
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
