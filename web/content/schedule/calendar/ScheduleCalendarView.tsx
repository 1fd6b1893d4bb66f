/*
 * Draws the week, or one day of it, as columns of event tiles beside a scale of hours. Events, the
 * current time and drags are all dates in the same reference week: the weekday picks the column,
 * and the minutes give the distance from the top in percent. `useWeekDrag` turns input on the grid
 * into a dragged range, which is drawn in a layer over the columns. The memoized columns therefore
 * needn't render again for each movement of a drag. The hour scale and the selection use the same
 * labels, so they agree in both layouts.
 */
import { memo, useMemo, useState, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { WEEKDAYS } from '../../../core/schedules/slotClock';
import { ActionMenuDropdown } from '../../../kit/menus/ActionMenuDropdown';
import { eventKey, type CalendarEvent } from './calendarEvents';
import { placeNow } from './placeNow';
import { atReference, formatTime, weekdayIndex } from './referenceWeek';
import { ScheduleEventMenu } from './ScheduleEventMenu';
import { ScheduleEventTile } from './ScheduleEventTile';
import { shiftedTimeLabel } from './shiftedLayout';
import { useWeekDrag, type WeekDragProps } from './useWeekDrag';
import { arrangeInLanes, DAY_MINUTES, toMinutes } from './weekPlaces';
import './ScheduleCalendarView.css';

export type ScheduleCalendarViewProps = WeekDragProps & {
  /** Colours of covers by image URL. */
  colors: ReadonlyMap<string, string>;
  /**
   * Has to be the layout for which `events` were built, because it decides how positions are
   * turned into labels.
   */
  isShifted: boolean;
  /** The current time, as a date in the week that the calendar always shows (`referenceWeek.ts`). */
  now: Date;
  /** The only day on screen, where 0 is Monday. Undefined: the whole week. */
  day?: number;
  /** Undefined: the view shows all hours, and the page scrolls. */
  height?: string;
};

/**
 * Day numbers from 0 for Monday. They index `names` and `eventsByDay`, and a constant array stays
 * the same between renders.
 */
const WEEK = WEEKDAYS.map((_, day) => day);
/**
 * Only the hour of these dates matters; Monday is an arbitrary choice.
 */
const HOURS = Array.from({ length: 24 }, (_, hour) => atReference(0, [hour]));

/** The grid of days and hours. The dates of its events are positions on screen, which `shiftedLayout.ts` explains. */
export const ScheduleCalendarView = memo(function ScheduleCalendarView({
  colors,
  isShifted,
  now,
  day: onlyDay,
  height,
  ...dragProps
}: ScheduleCalendarViewProps) {
  // `events` stays in `dragProps`, because `useWeekDrag` needs it too.
  const { events } = dragProps;
  const { t } = useTranslation('days');
  const names = WEEKDAYS.map(name => t(name));
  // The columns and the layers both take their places from this list, so a single day fills the
  // whole width.
  const days = onlyDay === undefined ? WEEK : [onlyDay];
  const { drag, findEvent, columns, handlers } = useWeekDrag(days, isShifted, dragProps);
  // An event belongs to the column in which it starts. All days are grouped even if one is on
  // screen, so switching days needs no new grouping.
  const eventsByDay = useMemo(
    () => WEEK.map(day => events.filter(({ start }) => weekdayIndex(start) === day)),
    [events],
  );
  // The event that was last right-clicked. It is kept after the menu closes, until another one
  // replaces it.
  const [menuEvent, setMenuEvent] = useState<CalendarEvent>();
  const today = weekdayIndex(now);
  // The weekday of the line is later read from this position and not from `today`, as the line
  // needn't be in today's column.
  const line = placeNow(events, now, isShifted);
  const toLabel = isShifted ? shiftedTimeLabel : formatTime;
  // Undefined also while the user drags over free time; the layer then shows a selection with its
  // times instead of a tile.
  const dragged = drag?.event;

  return (
    <div className="schedule-grid" style={{ height }}>
      {onlyDay === undefined && (
        <div className="schedule-names">
          {names.map((name, day) => (
            <div key={name} className={day === today ? 'is-today' : undefined}>
              <span>{name}</span>
            </div>
          ))}
        </div>
      )}
      <div className="schedule-rows">
        <div className="schedule-hours">
          {HOURS.map(hour => (
            <span key={hour.getTime()}>{toLabel(hour)}</span>
          ))}
        </div>
        <ActionMenuDropdown
          items={show => menuEvent && <ScheduleEventMenu event={menuEvent}>{show}</ScheduleEventMenu>}
        >
          <div
            ref={columns}
            role="presentation"
            className={`schedule-week ${dragged ? 'has-dragged' : ''}`}
            {...handlers}
            onContextMenu={event => {
              // Away from an event, the click must not reach the surrounding menu component,
              // because `menuEvent` may still hold an event that was clicked earlier.
              const clicked = findEvent(event.target);
              if (clicked) setMenuEvent(clicked);
              else event.stopPropagation();
            }}
          >
            {days.map(day => (
              <Column
                key={day}
                name={names[day]}
                events={eventsByDay[day] ?? []}
                colors={colors}
                isShifted={isShifted}
                isToday={day === today}
                draggedKey={dragged && eventKey(dragged)}
              />
            ))}
            {days.includes(weekdayIndex(line)) && (
              <Layer days={days} day={weekdayIndex(line)}>
                <div className="schedule-now" style={{ top: toTop(line) }} />
              </Layer>
            )}
            {drag && (
              <Layer days={days} day={weekdayIndex(drag.range.start)}>
                {dragged ? (
                  <ScheduleEventTile
                    event={{ ...dragged, ...drag.range }}
                    isShifted={isShifted}
                    coverColor={colors.get(dragged.image)}
                  />
                ) : (
                  <div
                    className="schedule-selection"
                    style={{ top: toTop(drag.range.start), bottom: `calc(100% - ${toTop(drag.range.end)})` }}
                  >
                    {toLabel(drag.range.start)} - {toLabel(drag.range.end)}
                  </div>
                )}
              </Layer>
            )}
          </div>
        </ActionMenuDropdown>
      </div>
    </div>
  );
});

/**
 * Converts a position to its distance from the top of a column. `toMinutes` expects a range, so
 * the position serves as both ends. For example, 18:00 is minute 1080 of 1440, which gives 75%.
 */
const toTop = (position: Date) => {
  const { start } = toMinutes({ start: position, end: position });
  return `${(100 * start) / DAY_MINUTES}%`;
};

type ColumnProps = Pick<ScheduleCalendarViewProps, 'events' | 'colors' | 'isShifted'> & {
  name?: string;
  isToday: boolean;
  draggedKey?: string;
};

/**
 * One day with its tiles. The tile of a dragged event stays here, marked by `isDragged`, while a
 * second tile follows the drag in the layer above.
 */
const Column = memo(function Column({ name, events, colors, isShifted, isToday, draggedKey }: ColumnProps) {
  // Events that overlap share the width: `lane` is the place of an event, and the length of
  // `lanes` tells the tile how many places there are. The arrangement depends on the events alone,
  // so the start of a drag doesn't repeat it.
  const arranged = useMemo(() => arrangeInLanes(events), [events]);
  return (
    <div role="group" aria-label={name} className={`schedule-column ${isToday ? 'is-today' : ''}`}>
      <div className="schedule-tiles">
        {arranged.map(({ event, lane, lanes }) => (
          <ScheduleEventTile
            key={eventKey(event)}
            event={event}
            isShifted={isShifted}
            coverColor={colors.get(event.image)}
            lane={lane}
            lanes={lanes.length}
            isDragged={eventKey(event) === draggedKey}
          />
        ))}
      </div>
    </div>
  );
});

/**
 * `day` has to be one of `days`, or `indexOf` returns -1 and the layer lands to the left of the
 * grid. In a whole week, Thursday (3) starts at 300 / 7 = 42.9% and is 14.3% wide; a single day
 * starts at 0% and takes 100%. The layer is inert, so the pointer reaches the tiles beneath it.
 */
type LayerProps = { days: readonly number[]; day: number; children: ReactNode };

/** Places its children over one of the columns. */
const Layer = ({ days, day, children }: LayerProps) => (
  <div
    inert
    className="schedule-layer"
    style={{ left: `${(100 * days.indexOf(day)) / days.length}%`, width: `${100 / days.length}%` }}
  >
    <div className="schedule-tiles">{children}</div>
  </div>
);
