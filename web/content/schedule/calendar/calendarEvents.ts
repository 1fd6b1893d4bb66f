import type { Playlist } from '../../../core/playlists/playlistTypes';
import type { TimeSlot } from '../../../core/schedules/scheduleTypes';
import { WEEKDAYS } from '../../../core/schedules/slotClock';
import type { Station } from '../../../core/stations/stationTypes';
import { readHour } from '../slotRules';
import { toTileColor } from './coverColors';
import { atReference, endOfDay, formatTime, weekdayIndex, type TimeRange } from './referenceWeek';
import { findMorning } from './nights';
import { FIRST_HOUR, shiftedTimeLabel, splitForShiftedLayout } from './shiftedLayout';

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
  /** In place of those on screen, where one column can't show them. */
  hours?: string;
  /** It runs past midnight, into the day after its column's. */
  isNight?: boolean;
  /** The rest of a night: shown only, since its hours are free to be planned. */
  isRest?: boolean;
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

const formatHours = ({ start, end }: TimeRange) => `${formatTime(start)} - ${formatTime(end)}`;

export const eventHours = ({ hours, ...range }: CalendarEvent, isShifted: boolean) =>
  isShifted
    ? `${shiftedTimeLabel(range.start)} - ${shiftedTimeLabel(range.end)}`
    : (hours ?? formatHours(range));

type FindMedia = (id: string | null) => SlotMedia | undefined;

/** A night ends before it begins here: its parts are found below. */
function toEvents(slot: TimeSlot, findMedia: FindMedia): CalendarEvent[] {
  const days = slot.days.map(day => WEEKDAYS.indexOf(day));
  const media = findMedia(slot.station) ?? findMedia(slot.playlist);
  return days.map(day => {
    const start = atReference(day, readHour(slot.timeSlot.start.hour));
    const end = atReference(day, readHour(slot.timeSlot.end.hour));
    const isNight = end <= start;
    // What stands in several places, or not as it is, can't be moved by one of them.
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
    return toPieces({ ...event, isNight: false, isRest: true, hours: formatHours(event) }, ranges, 'rest');
  });
  if (isShifted) return [...planned, ...rests].flatMap(shiftEvent);
  const evenings = planned.map(event =>
    event.isNight ? { ...event, end: endOfDay(event.start), hours: formatHours(event) } : event,
  );
  return [...evenings, ...rests];
}

/** Pieces have ids of their own, and can't be moved. */
const toPieces = (event: CalendarEvent, ranges: TimeRange[], name: string): CalendarEvent[] =>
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
  return ranges.length === 1 ? ranges.map(range => ({ ...event, ...range })) : toPieces(event, ranges, 'bh');
}
