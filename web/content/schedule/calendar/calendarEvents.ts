import type { Playlist } from '../../../core/playlists/playlistTypes';
import type { TimeSlot } from '../../../core/schedules/scheduleTypes';
import { WEEKDAYS } from '../../../core/schedules/slotClock';
import type { Station } from '../../../core/stations/stationTypes';
import { splitTime } from '../slotRules';
import { toTileColor } from './coverColors';
import { atReference, endOfDay, formatTime, weekdayIndex, type TimeRange } from './referenceWeek';
import { findMorning } from './nights';
import { FIRST_HOUR, shiftedTimeLabel, splitForShiftedLayout } from './shiftedLayout';

/** A slot on one of its days, or a part of it if the calendar has to split it. */
export type CalendarEvent = TimeRange & {
  id: string;
  /** Only for parts, whose own `id` differs from that of the slot. */
  slotId?: string;
  title: string;
  type: 'station' | 'playlist';
  /** URL of the cover, or empty. */
  image: string;
  /** Colour of the tile. Undefined: it is computed from the image. */
  color?: string;
  /** The slot's hours as text, if it continues in the next column. */
  hours?: string;
  /** The slot ends on the next day. */
  isNight?: boolean;
  /** The part after midnight. It can't be clicked, because other slots may be added at this time. */
  isRest?: boolean;
  draggable: boolean;
  resizable: boolean;
};

export type SlotMedia = Pick<
  Station | Playlist,
  'id' | 'name' | 'coverImage' | 'coverColor' | 'hasCustomCover'
>;

export const eventSlotId = ({ id, slotId }: Pick<CalendarEvent, 'id' | 'slotId'>) => slotId ?? id;

/** Different for each day and each part of a slot. */
export const eventKey = ({ id, start }: CalendarEvent) => `${weekdayIndex(start)} ${id}`;

const formatHours = ({ start, end }: TimeRange) => `${formatTime(start)} - ${formatTime(end)}`;

export const eventHours = ({ hours, ...range }: CalendarEvent, isShifted: boolean) =>
  isShifted
    ? `${shiftedTimeLabel(range.start)} - ${shiftedTimeLabel(range.end)}`
    : (hours ?? formatHours(range));

type FindMedia = (id: string | null) => SlotMedia | undefined;

/** Returns an event for each day of a slot. If the slot runs past midnight, `end` is before `start`. */
function toEvents(slot: TimeSlot, findMedia: FindMedia): CalendarEvent[] {
  const days = slot.days.map(day => WEEKDAYS.indexOf(day));
  const media = findMedia(slot.station) ?? findMedia(slot.playlist);
  return days.map(day => {
    const start = atReference(day, splitTime(slot.timeSlot.start.hour));
    const end = atReference(day, splitTime(slot.timeSlot.end.hour));
    const isNight = end <= start;
    // A slot with several events can't be moved by dragging one of them.
    const canMove = days.length === 1 && !isNight;
    return {
      id: slot.id,
      start,
      end,
      isNight,
      title: media?.name ?? '',
      type: slot.station ? 'station' : 'playlist',
      image: media?.coverImage ?? '',
      color: media?.coverColor && !media.hasCustomCover ? toTileColor(media.coverColor) : undefined,
      draggable: canMove,
      resizable: canMove,
    };
  });
}

export function buildCalendarEvents(
  slots: readonly TimeSlot[],
  findMedia: FindMedia,
  isShifted: boolean,
): CalendarEvent[] {
  const planned = slots.flatMap(slot => toEvents(slot, findMedia));
  const rests = planned.flatMap(event => {
    const ranges = findMorning(event, planned, isShifted ? FIRST_HOUR : 0);
    return toParts({ ...event, isNight: false, isRest: true, hours: formatHours(event) }, ranges, 'rest');
  });
  if (isShifted) return [...planned, ...rests].flatMap(shiftEvent);
  const evenings = planned.map(event =>
    event.isNight ? { ...event, end: endOfDay(event.start), hours: formatHours(event) } : event,
  );
  return [...evenings, ...rests];
}

/** Returns a part of the event for each range. Parts can't be moved. */
const toParts = (event: CalendarEvent, ranges: TimeRange[], name: string): CalendarEvent[] =>
  ranges.map((range, at) => ({
    ...event,
    ...range,
    id: `${event.id}__${name}${at}`,
    slotId: eventSlotId(event),
    draggable: false,
    resizable: false,
  }));

function shiftEvent(event: CalendarEvent): CalendarEvent[] {
  const ranges = splitForShiftedLayout(event);
  return ranges.length === 1 ? ranges.map(range => ({ ...event, ...range })) : toParts(event, ranges, 'bh');
}
