import i18next from 'i18next';
import type { RootState } from '../../core/rootState';
import { resolveZoneTimezone } from '../../core/schedules/scheduleSelectors';
import { findNextStart } from '../../core/schedules/slotClock';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { formatDate } from '../../texts/formats';

/** "Next music: 08:00", or "Next music: Monday 08:00"; nothing when no slot is known. */
export function describeNextStart(state: RootState, scheduleId: string): string | undefined {
  const slots = state.schedule.slotsById[scheduleId] ?? [];
  const next = findNextStart(slots, new Date(), resolveZoneTimezone(state, selectCurrentZone(state)));
  if (!next) return undefined;
  const [hour = 0, minute = 0] = next.hour.split(':').map(Number);
  // Any Monday, counted in a time zone without changes.
  const time = formatDate(Date.UTC(2025, 3, 14 + next.weekday, hour, minute), {
    weekday: next.isToday ? undefined : 'long',
    hour: '2-digit',
    minute: '2-digit',
    hourCycle: 'h23',
    timeZone: 'UTC',
  });
  return i18next.t('Next music', { ns: 'playingBar', time });
}
