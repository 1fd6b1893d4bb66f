/** Waits until `read` returns a truthy value, and returns it. `what` describes it in the error message. */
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

/** Ignores the error that `read` throws while the browser opens another page. The next attempt reads the new page. */
function waitForNextPage(error: unknown) {
  if (error instanceof Error && error.message.includes('Execution context was destroyed')) return null;
  throw error;
}
