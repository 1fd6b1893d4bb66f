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
  /** Events at the same time are side by side: `lanes` is their number, and `lane` the index of this one. */
  lane?: number;
  lanes?: number;
  /** Hides the tile while a copy of it follows the pointer. */
  isDragged?: boolean;
};

/** CSS classes by the maximum length of a slot in minutes. */
const LENGTHS = { 'is-very-short': 15, 'is-short': 35, 'is-tall is-low': 59, 'is-tall': Infinity };

const toShare = (part: number, whole: number) => `${(100 * part) / whole}%`;

/** A week can have a hundred tiles. For speed they use no hooks, and the calendar handles their events. */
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
        // A background, since a hundred `img` elements would delay the first render.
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
