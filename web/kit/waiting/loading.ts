/** How many components are loading. `SpinnerOverlay` is visible while there are any. */
let count = 0;
const listeners = new Set<() => void>();

export const isGlobalLoading = () => count > 0;

export function subscribeGlobalLoading(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Shows the overlay until the returned function is called. Call that only once. */
export function acquireGlobalLoading() {
  change(1);
  return () => change(-1);
}

function change(by: number) {
  count += by;
  for (const listener of listeners) listener();
}
