import type { AppStore } from './storeTypes';

let held: AppStore | undefined;

/** Endpoint objects and rules reach the store here, since the store itself imports them. */
export function mainStore(): AppStore {
  if (!held) throw new Error('The store was asked for before it was made');
  return held;
}

export function setMainStore(store: AppStore): void {
  held = store;
}
