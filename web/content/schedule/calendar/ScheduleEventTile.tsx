import { memo, type CSSProperties } from 'react';
import { useTranslation } from 'react-i18next';
import { Tooltip } from '../../../kit/hints/Tooltip';
import { capitalize } from '../../../kit/screen/text';
import { eventHours, eventKey, type CalendarEvent } from './calendarEvents';
import { DAY_MINUTES, toMinutes } from './weekPlaces';
import './ScheduleEventTile.css';

type ScheduleEventTileProps = {
  event: CalendarEvent;
  isShifted: boolean;
  coverColor?: string;
  /** Of those that share the column's width. */
  lane?: number;
  lanes?: number;
  /** Its picture moves about in its place. */
  isDragged?: boolean;
};

/** The longest, in minutes, that each class covers. */
const LENGTHS = { 'is-very-short': 15, 'is-short': 35, 'is-tall is-low': 59, 'is-tall': Infinity };

const toShare = (part: number, whole: number) => `${(100 * part) / whole}%`;

/** There are a hundred of them: no hooks, and whatever is around them hears what is done to them. */
export const ScheduleEventTile = memo(function ScheduleEventTile({
  event,
  isShifted,
  coverColor,
  lane = 0,
  lanes = 1,
  isDragged = false,
}: ScheduleEventTileProps) {
  const { title, image, resizable, isRest = false } = event;
  const { start, end } = toMinutes(event);
  const hours = eventHours(event, isShifted);
  const length = Object.entries(LENGTHS).find(([, longest]) => end - start <= longest)?.[0];
  const states = [
    length,
    lanes > 1 && 'is-sharing',
    resizable && 'is-resizable',
    isDragged && 'is-dragged',
    isRest && 'is-rest',
  ].filter(Boolean);
  const style: CSSProperties & { '--tile-color'?: string } = {
    top: toShare(start, DAY_MINUTES),
    height: `calc(${toShare(end - start, DAY_MINUTES)} - 2px)`,
    left: toShare(lane, lanes),
    width: toShare(1, lanes),
    '--tile-color': event.color ?? coverColor,
  };
  return (
    <button
      type="button"
      data-event={eventKey(event)}
      inert={isRest}
      className={`schedule-tile ${states.join(' ')}`}
      style={style}
    >
      {image && (
        // A picture element for each would hold up the week.
        <span className="schedule-tile-cover" style={{ backgroundImage: `url(${JSON.stringify(image)})` }} />
      )}
      <span className="schedule-tile-texts">
        <Tooltip placement="top" title={<Details event={event} hours={hours} />}>
          <strong>{title}</strong>
        </Tooltip>
        <span className="schedule-tile-hours">{hours}</span>
      </span>
    </button>
  );
});

function Details({ event: { title, type }, hours }: { event: CalendarEvent; hours: string }) {
  const { t } = useTranslation('titles');
  return (
    <>
      <strong>{title}</strong>
      <br />
      {capitalize(t(type))} • {hours}
    </>
  );
}
