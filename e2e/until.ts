/** Waits until `read` gives something; the last word before a test gives up is `what`. */
export async function until<T>(
  what: string,
  read: () => Promise<T | false | null | undefined>,
  withinMs = 40_000,
): Promise<T> {
  const end = Date.now() + withinMs;
  for (;;) {
    const value = await read().catch(waitForNextPage);
    if (value) return value;
    if (Date.now() > end) throw new Error(`${what}: not within ${withinMs} ms`);
    await new Promise(resolve => setTimeout(resolve, 25));
  }
}

/** A page that is just being left answers nothing; the next one will. */
function waitForNextPage(error: unknown) {
  if (error instanceof Error && error.message.includes('Execution context was destroyed')) return null;
  throw error;
}
