import type { RootState } from '../store/rootState';
import { selectCurrentZone } from '../zones/zonesSelectors';
import type { MediaContext } from '../zones/zoneTypes';
import { resolveZoneTimezone } from './scheduleSelectors';
import { findNextStart, findSlotAt } from './slotClock';
import { isZoneClockKnown } from './zoneClock';

const readPlan = (state: RootState, scheduleId: string, moment: number) => {
  const slots = state.schedule.slotsById[scheduleId];
  const zone = selectCurrentZone(state);
  if (!slots || !zone || !isZoneClockKnown(state, zone)) return undefined;
  return [slots, new Date(moment), resolveZoneTimezone(state, zone)] as const;
};

/** When the next slot starts, in the current zone's time zone. Undefined if the slots or the time zone are unknown. */
export function findNextMusic(state: RootState, scheduleId: string) {
  const plan = readPlan(state, scheduleId, Date.now());
  return plan && findNextStart(...plan);
}

/**
 * What the current zone plays at a moment of the schedule: null between two slots, undefined if the slots or the time
 * zone are unknown.
 */
export function findPlannedMedia(
  state: RootState,
  scheduleId: string,
  moment = Date.now(),
): MediaContext | null | undefined {
  const plan = readPlan(state, scheduleId, moment);
  if (!plan) return undefined;
  const slot = findSlotAt(...plan);
  if (slot?.station) return { type: 'station', id: slot.station };
  return slot?.playlist ? { type: 'playlist', id: slot.playlist } : null;
}
