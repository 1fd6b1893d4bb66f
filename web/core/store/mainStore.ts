import type { AppStore } from './storeTypes';

let held: AppStore | undefined;

/** For modules that the store itself imports, such as the `…Api` objects. */
export function mainStore(): AppStore {
  if (!held) throw new Error('The store was asked for before it was made');
  return held;
}

export function setMainStore(store: AppStore): void {
  held = store;
}
