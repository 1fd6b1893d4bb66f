import type { SeatChange, SeatChangeAction } from '../../core/users/billingTypes';

/** The service gives no more than these. */
export const MOST_CHANGES = 50;

/** `changeAmount` is missing where the number before the change isn't known. */
export type ZoneChangeEntry = SeatChange & { changeAmount?: number };

/** Newest first. What is left out by the filter still counts for the differences. */
export function listZoneChanges(changes: readonly SeatChange[], type: SeatChangeAction | 'all') {
  const isWhole = changes.length < MOST_CHANGES;
  return changes
    .toSorted((a, b) => Date.parse(a.createdAt) - Date.parse(b.createdAt))
    .map((change, index, all): ZoneChangeEntry => {
      const before = all[index - 1]?.quantity ?? (isWhole ? 0 : undefined);
      return { ...change, changeAmount: before === undefined ? undefined : change.quantity - before };
    })
    .filter(({ action }) => type === 'all' || action === type)
    .reverse();
}
