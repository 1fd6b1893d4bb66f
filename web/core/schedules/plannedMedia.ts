import type { RootState } from '../rootState';
import { selectCurrentZone } from '../zones/zonesSelectors';
import type { MediaContext } from '../zones/zoneTypes';
import { resolveZoneTimezone } from './scheduleSelectors';
import { findSlotAt } from './slotClock';
import { isZoneClockKnown } from './zoneClock';

/** The service's clock may be a little behind, and would still serve the music of the slot before. */
const LAG_MS = 3_000;

/**
 * What a schedule has the current zone play at a moment: null outside of its slots, undefined as long as nobody
 * knows them.
 */
export function findPlannedMedia(
  state: RootState,
  scheduleId: string,
  moment = Date.now(),
): MediaContext | null | undefined {
  const slots = state.schedule.slotsById[scheduleId];
  const zone = selectCurrentZone(state);
  if (!slots || !zone || !isZoneClockKnown(state, zone)) return undefined;
  const slot = findSlotAt(slots, new Date(moment - LAG_MS), resolveZoneTimezone(state, zone));
  if (slot?.station) return { type: 'station', id: slot.station };
  return slot?.playlist ? { type: 'playlist', id: slot.playlist } : null;
}
