import { memo, useMemo, type KeyboardEvent } from 'react';
import { Calendar, DateLocalizer } from 'react-big-calendar';
import dragAndDrop from 'react-big-calendar/lib/addons/dragAndDrop';
import 'react-big-calendar/lib/addons/dragAndDrop/styles.css';
import 'react-big-calendar/lib/css/react-big-calendar.css';
import { useTranslation } from 'react-i18next';
import type { CalendarEvent } from './calendarEvents';
import { atReference, formatTime, referenceNow, weekdayOf, type TimeRange } from './referenceWeek';
import { ScheduleEventMenu } from './ScheduleEventMenu';
import { shiftedTimeLabel, toShiftedDisplay } from './shiftedLayout';
import './ScheduleCalendarView.css';

export type ScheduleCalendarViewProps = {
  events: readonly CalendarEvent[];
  isShifted: boolean;
  /** The only one on screen, counted from Monday; without it the whole week is shown. */
  day?: number;
  /** Without it all rows are shown, and whatever is around the view scrolls. */
  height?: string;
  onMove: (event: CalendarEvent, positions: TimeRange) => void;
  onSelect: (positions: TimeRange) => void;
  onOpen: (event: CalendarEvent) => void;
  dragFromOutsideItem?: () => CalendarEvent | null;
  onDropFromOutside?: (positions: TimeRange & { allDay: boolean }) => void;
};

const WeekCalendar = dragAndDrop.default<CalendarEvent>(Calendar);
const localizer = new DateLocalizer({
  firstOfWeek: () => 1,
  // All that is shown of a date is told by the formats below.
  format: () => '',
  // Asked for each event on each day. The week on screen lies within a month, so its dates tell the days apart.
  inRange: (date, from, to, unit = 'day') =>
    unit === 'day'
      ? from.getDate() <= date.getDate() && date.getDate() <= to.getDate()
      : from <= date && date <= to,
});
// The library's own header claims to head a table, which there is none.
const DayName = ({ label }: { label: string }) => label;
const components = { event: ScheduleEventMenu, header: DayName };

const HALF_HOUR_HEIGHT = 49;
const DAY_HEIGHT = 48 * HALF_HOUR_HEIGHT;
const HOURS_WIDTH = 56;
const TUESDAY = 1;
const MIDNIGHT = atReference(0, [0]);
const LAST_SECOND = atReference(0, [23, 59, 59]);
const VIEWS = ['week', 'day'] as const;

const nothing = () => {};
const shiftedNow = () => toShiftedDisplay(referenceNow());
const standardNow = () => referenceNow();

/** The grid itself; it knows positions on screen, not when they play. */
export const ScheduleCalendarView = memo(function ScheduleCalendarView({
  events,
  isShifted,
  day,
  height,
  onMove,
  onSelect,
  onOpen,
  ...outside
}: ScheduleCalendarViewProps) {
  const { t } = useTranslation('days');
  const formats = useMemo(() => {
    const toLabel = isShifted ? shiftedTimeLabel : formatTime;
    const toLabels = ({ start, end }: TimeRange) => `${toLabel(start)} - ${toLabel(end)}`;
    return {
      dayFormat: (date: Date) => t(weekdayOf(date)),
      timeGutterFormat: toLabel,
      selectRangeFormat: toLabels,
      eventTimeRangeFormat: toLabels,
    };
  }, [isShifted, t]);
  const date = useMemo(() => atReference(day ?? TUESDAY, [0]), [day]);
  const move = ({ event, start, end }: TimeRange & { event: CalendarEvent }) => onMove(event, { start, end });
  const press = (event: CalendarEvent, key: KeyboardEvent) => {
    if (key.key !== 'Enter' && key.key !== ' ') return;
    // Or the same press would go on to the button that has the focus in the dialog, and close it.
    key.preventDefault();
    onOpen(event);
  };
  return (
    <WeekCalendar
      localizer={localizer}
      events={events}
      view={day === undefined ? 'week' : 'day'}
      views={VIEWS}
      onView={nothing}
      date={date}
      onNavigate={nothing}
      getNow={isShifted ? shiftedNow : standardNow}
      min={MIDNIGHT}
      max={LAST_SECOND}
      step={30}
      timeslots={1}
      toolbar={false}
      drilldownView={null}
      tooltipAccessor={null}
      formats={formats}
      components={components}
      style={{ height: height ?? DAY_HEIGHT }}
      // Or the library would measure it, and draw the whole week once more.
      width={HOURS_WIDTH}
      scrollToTime={MIDNIGHT}
      enableAutoScroll={height !== undefined}
      selectable
      onSelectSlot={onSelect}
      onSelectEvent={onOpen}
      onKeyPressEvent={press}
      resizable
      draggableAccessor="draggable"
      resizableAccessor="resizable"
      onEventDrop={move}
      onEventResize={move}
      {...outside}
    />
  );
});
