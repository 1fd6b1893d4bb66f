import { logError } from '../../../core/log';
import type { Playlist } from '../../../core/playlists/playlistTypes';
import type { TimeSlot } from '../../../core/schedules/scheduleTypes';
import { WEEKDAYS } from '../../../core/schedules/slotClock';
import type { Station } from '../../../core/stations/stationTypes';
import { readHour } from '../slotRules';
import { toTileColor } from './coverColors';
import { atReference, endOfDay, formatTime, weekdayIndex, type TimeRange } from './referenceWeek';
import { shiftedTimeLabel, splitForShiftedLayout } from './shiftedLayout';

/** A slot on one of its days, or a piece of that. */
export type CalendarEvent = TimeRange & {
  id: string;
  /** Only of pieces, which have ids of their own. */
  slotId?: string;
  title: string;
  type: 'station' | 'playlist';
  /** Empty when there is none. */
  image: string;
  /** Of the tile, where it is known without a look at the picture. */
  color?: string;
  /** In place of the end, where the calendar can't show the real one. */
  endLabel?: string;
  draggable: boolean;
  resizable: boolean;
};

export type SlotMedia = Pick<
  Station | Playlist,
  'id' | 'name' | 'coverImage' | 'coverColor' | 'hasCustomCover'
>;

export const eventSlotId = ({ id, slotId }: Pick<CalendarEvent, 'id' | 'slotId'>) => slotId ?? id;

/** Tells the days of a slot apart, and its pieces. */
export const eventKey = ({ id, start }: CalendarEvent) => `${weekdayIndex(start)} ${id}`;

export const eventHours = ({ start, end, endLabel }: CalendarEvent, isShifted: boolean) =>
  isShifted
    ? `${shiftedTimeLabel(start)} - ${shiftedTimeLabel(end)}`
    : `${formatTime(start)} - ${endLabel ?? formatTime(end)}`;

export function buildCalendarEvents(
  slots: readonly TimeSlot[],
  findMedia: (id: string | null) => SlotMedia | undefined,
  isShifted: boolean,
): CalendarEvent[] {
  return slots.flatMap(slot => {
    const days = readDays(slot);
    if (!days) return [];
    const media = findMedia(slot.station) ?? findMedia(slot.playlist);
    return days.flatMap(day => {
      const start = atReference(day, readHour(slot.timeSlot.start.hour));
      const end = atReference(day, readHour(slot.timeSlot.end.hour));
      const isOvernight = end <= start;
      // What stands in several places, or not as it is, can't be moved by one of them.
      const canMove = days.length === 1 && !isOvernight;
      const event: CalendarEvent = {
        id: slot.id,
        start,
        end,
        title: media?.name ?? '',
        type: slot.station ? 'station' : 'playlist',
        image: media?.coverImage ?? '',
        color: media?.coverColor && !media.hasCustomCover ? toTileColor(media.coverColor) : undefined,
        draggable: canMove,
        resizable: canMove,
      };
      if (isShifted) return shiftEvent(event);
      return isOvernight ? { ...event, end: endOfDay(start), endLabel: formatTime(end) } : event;
    });
  });
}

function shiftEvent(event: CalendarEvent): CalendarEvent[] {
  const pieces = splitForShiftedLayout(event);
  if (pieces.length === 1) return pieces.map(piece => ({ ...event, ...piece }));
  return pieces.map((piece, at) => ({
    ...event,
    ...piece,
    id: `${event.id}__bh${at}`,
    slotId: event.id,
    draggable: false,
    resizable: false,
  }));
}

/** Counted from Monday. One record that can't be read must not hide the others. */
function readDays({ id, days, timeSlot }: TimeSlot): number[] | null {
  const indexes = days?.map(day => WEEKDAYS.findIndex(name => name === day.toLowerCase()));
  if (timeSlot && indexes && !indexes.includes(-1)) return indexes;
  logError('Left a time slot out of the calendar:', new Error(`Invalid day: ${days?.join()} (${id})`));
  return null;
}
