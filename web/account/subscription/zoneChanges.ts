import type { SeatChange, SeatChangeAction } from '../../core/users/billingTypes';

/** The service returns at most this many. */
export const MAX_CHANGES = 50;

/** `changeAmount` is missing if the number of zones before the change is unknown. */
export type ZoneChangeEntry = SeatChange & { changeAmount?: number };

/** Newest first. `changeAmount` is the difference to the previous change, even if the filter hides that one. */
export function listZoneChanges(changes: readonly SeatChange[], type: SeatChangeAction | 'all') {
  const isWhole = changes.length < MAX_CHANGES;
  return changes
    .toSorted((a, b) => Date.parse(a.createdAt) - Date.parse(b.createdAt))
    .map((change, index, all): ZoneChangeEntry => {
      const before = all[index - 1]?.quantity ?? (isWhole ? 0 : undefined);
      return { ...change, changeAmount: before === undefined ? undefined : change.quantity - before };
    })
    .filter(({ action }) => type === 'all' || action === type)
    .reverse();
}
