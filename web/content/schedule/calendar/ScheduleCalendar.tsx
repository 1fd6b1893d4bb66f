/*
 * Connects the week calendar to the store. The slots of the open schedule and the media in the
 * user's library become events, which the view draws, and moves, selections and clicks in the view
 * come back as dispatched actions. Inside the calendar, times are positions in a fixed reference
 * week; a dropped item is converted to real times here before the parent hears of it. The
 * component also keeps the day shown on a narrow window, a clock that ticks each minute, and
 * whether the weekdays stick to the header bar.
 */
import { useEffect, useMemo, useRef, useState, type RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { selectAllMyPlaylists, selectMySharedPlaylists } from '../../../core/library/librarySelectors';
import { dateLib } from '../../../core/schedules/dateLib';
import { resolveZoneTimezone } from '../../../core/schedules/scheduleSelectors';
import { WEEKDAYS } from '../../../core/schedules/slotClock';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { selectCurrentZone } from '../../../core/zones/zonesSelectors';
import { VISUALLY_HIDDEN_STYLE } from '../../../kit/screen/visuallyHidden';
import { useIsWindowUpTo } from '../../../kit/screen/windowWidth';
import { buildCalendarEvents, type CalendarEvent, type SlotMedia } from './calendarEvents';
import { useCoverColors } from './coverColors';
import { atReference, referenceNow, weekdayIndex, type TimeRange } from './referenceWeek';
import { ScheduleCalendarView, type ScheduleCalendarViewProps } from './ScheduleCalendarView';
import { moveEvent, openSlot, planRange, toRealRange } from './slotChanges';
import './ScheduleCalendar.css';

type ScheduleCalendarProps = {
  /** Undefined: the calendar shows the whole day, and the page scrolls. */
  height?: string;
  /** Returns a preview of the item that is dragged in from outside. */
  dragFromOutsideItem?: ScheduleCalendarViewProps['dragFromOutsideItem'];
  /** Called when the user drops an item, with the time at which it will play. */
  onDropFromOutside?: (range: TimeRange & { allDay: boolean }) => void;
};

/** The week of the open schedule. */
export function ScheduleCalendar({ height, dragFromOutsideItem, onDropFromOutside }: ScheduleCalendarProps) {
  const dispatch = useAppDispatch();
  // This value is also the key of the view, so switching the layout mounts a new view and drops a
  // drag or menu that refers to positions of the old layout.
  const isShifted = useAppSelector(({ schedule }) => schedule.isShiftedLayout);
  const events = useCalendarEvents(isShifted);
  const colors = useCoverColors(events);
  const isOneDay = useIsWindowUpTo('phone');
  const now = useNow();
  // Starts at today and then changes only through the day buttons, so the chosen day stays on
  // screen when the clock passes midnight.
  const [day, setDay] = useState(() => weekdayIndex(now));
  const calendar = useRef<HTMLDivElement>(null);
  const isPage = height === undefined;
  const isStuck = useIsStuck(calendar, isPage);

  // Stable handlers let the memoized view skip a render when only `isStuck` has changed.
  // `onDropFromOutside` stays undefined if the parent passes none.
  const handlers = useMemo(
    () => ({
      onMove: (event: CalendarEvent, positions: TimeRange) => void dispatch(moveEvent(event, positions)),
      onSelect: (positions: TimeRange) => dispatch(planRange(positions)),
      onOpen: (event: CalendarEvent) => dispatch(openSlot(event)),
      dragFromOutsideItem,
      onDropFromOutside:
        onDropFromOutside &&
        (({ allDay, ...positions }: TimeRange & { allDay: boolean }) =>
          onDropFromOutside({ ...toRealRange(positions, isShifted), allDay })),
    }),
    [dispatch, dragFromOutsideItem, onDropFromOutside, isShifted],
  );

  return (
    <div
      ref={calendar}
      className={`schedule-calendar ${isPage ? 'is-page' : ''} ${isStuck ? 'is-stuck' : ''}`}
    >
      {isOneDay && <DayButtons day={day} onChange={setDay} />}
      <ScheduleCalendarView
        key={String(isShifted)}
        events={events}
        colors={colors}
        isShifted={isShifted}
        now={now}
        day={isOneDay ? day : undefined}
        height={height}
        {...handlers}
      />
    </div>
  );
}

const MINUTE_MS = 60_000;

/**
 * Returns the current time at the location of the current zone, because schedules play in the location's time zone.
 * Updates every minute.
 */
function useNow() {
  const timezone = useAppSelector(state => resolveZoneTimezone(state, selectCurrentZone(state)));
  const [now, setNow] = useState(() => referenceNow(timezone));
  useEffect(() => {
    const update = () => setNow(referenceNow(timezone));
    // The state was initialised with the first time zone. After a change of zone, the old time
    // would otherwise stay on screen for up to a minute.
    update();
    const timer = setInterval(update, MINUTE_MS);
    return () => clearInterval(timer);
  }, [timezone]);
  return now;
}

/**
 * Joins each slot with the playlist or station that it plays. The result is memoized, so that the
 * minute clock doesn't build all events again.
 */
function useCalendarEvents(isShifted: boolean) {
  const slots = useAppSelector(({ schedule }) => schedule.timeslots);
  const stations = useAppSelector(({ yourLibrary }) => yourLibrary.myStations);
  const playlists = useAppSelector(selectAllMyPlaylists);
  const shared = useAppSelector(selectMySharedPlaylists);
  return useMemo(() => {
    // For a duplicate id the later entry wins: a station over the user's own playlist, and that
    // over a shared one.
    const media = new Map<string | null, SlotMedia>(
      [...shared, ...playlists, ...stations].map(item => [item.id, item]),
    );
    // The lookup gives undefined for an id that is in none of the lists, such as media that hasn't
    // loaded.
    return buildCalendarEvents(slots, id => media.get(id), isShifted);
  }, [slots, stations, playlists, shared, isShifted]);
}

type DayButtonsProps = { day: number; onChange: (day: number) => void };

/**
 * Chooses the single day on a narrow window, with 0 for Monday. The short name comes from
 * formatting a date in the reference week and is hidden from screen readers, which get the full
 * translated name instead.
 */
function DayButtons({ day, onChange }: DayButtonsProps) {
  const { t } = useTranslation('days');
  return (
    <div className="schedule-days">
      {WEEKDAYS.map((name, at) => (
        <button key={name} type="button" aria-pressed={at === day} onClick={() => onChange(at)}>
          <span aria-hidden>{dateLib(atReference(at, [0])).format('dd')}</span>
          <span style={VISUALLY_HIDDEN_STYLE}>{t(name)}</span>
        </button>
      ))}
    </div>
  );
}

/** Distance in px from the top of the window to the lower edge of the page's sticky header bar. */
const BAR_END = 114;

/** Returns whether the page has scrolled so far that the weekdays stick to the header bar. */
function useIsStuck(calendar: RefObject<HTMLElement | null>, isActive: boolean) {
  const [isStuck, setIsStuck] = useState(false);
  useEffect(() => {
    // A calendar with its own height needs no listener, since the page's header bar doesn't matter
    // to it.
    if (!isActive) return undefined;
    // A missing element counts as not stuck, because 114 < 114 is false. With its top edge at 113
    // the calendar is stuck.
    const update = () => setIsStuck((calendar.current?.getBoundingClientRect().top ?? BAR_END) < BAR_END);
    // The page may already be scrolled when the calendar appears.
    update();
    // Scroll events of elements don't bubble, so only a capturing listener on the window hears
    // them whichever element scrolls.
    addEventListener('scroll', update, { capture: true, passive: true });
    // A listener is matched by its `capture` flag, so this has to be the same as above; `passive`
    // plays no part in it.
    return () => removeEventListener('scroll', update, { capture: true });
  }, [calendar, isActive]);
  return isStuck;
}
