import { readStored, writeStored } from '../store/stored';

// Content on its way to all zones. Whoever leaves the page in the middle, or was refused by some of them,
// finds the rest done after the next sign-in.

const keyOf = (userId: string | null) => `unfinished-offers-${userId}`;

export const readUnfinishedOffers = (userId: string | null): string[] =>
  readStored(keyOf(userId), value =>
    Array.isArray(value) ? value.filter(id => typeof id === 'string') : [],
  );

function change(userId: string | null, build: (ids: string[]) => string[]) {
  const ids = build(readUnfinishedOffers(userId));
  writeStored(keyOf(userId), ids.length > 0 ? ids : undefined);
}

export const noteOffers = (userId: string | null, contentIds: readonly string[]) =>
  change(userId, ids => [...new Set([...ids, ...contentIds])]);

export const endOffers = (userId: string | null, contentIds: readonly string[]) =>
  change(userId, ids => ids.filter(id => !contentIds.includes(id)));
