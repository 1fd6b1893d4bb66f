import i18next from 'i18next';
import { findNextMusic, findPlannedMedia } from '../../core/schedules/plannedMedia';
import type { RootState } from '../../core/store/rootState';
import { formatDate } from '../../texts/formats';

/** Between two slots: "Next music: 08:00", or "Next music: Monday 08:00". */
export function describeNextStart(state: RootState, scheduleId: string): string | undefined {
  const next = findNextMusic(state, scheduleId);
  if (!next || findPlannedMedia(state, scheduleId)) return undefined;
  const [hour = 0, minute = 0] = next.hour.split(':').map(Number);
  // 14 April 2025 was a Monday. In UTC no change to summer time can shift the hour.
  const time = formatDate(Date.UTC(2025, 3, 14 + next.weekday, hour, minute), {
    weekday: next.isToday ? undefined : 'long',
    hour: '2-digit',
    minute: '2-digit',
    hourCycle: 'h23',
    timeZone: 'UTC',
  });
  return i18next.t('Next music', { ns: 'playingBar', time });
}
