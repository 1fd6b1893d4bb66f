import { createContext, useContext, type CSSProperties } from 'react';
import { useTranslation } from 'react-i18next';
import { Tooltip } from '../../../kit/base/hints/Tooltip';
import { capitalize } from '../../../kit/base/screen/text';
import { VISUALLY_HIDDEN_STYLE } from '../../../kit/base/screen/visuallyHidden';
import { eventHours, type CalendarEvent } from './calendarEvents';
import { weekdayIndex } from './referenceWeek';
import './ScheduleEventTile.css';

type TileContext = {
  isShifted: boolean;
  colors: ReadonlyMap<string, string>;
  /** In the order of the week. */
  dayNames: readonly string[];
};

/** What all tiles ask for. There are a hundred of them, and a hook for each thing would delay the week. */
export const TileContext = createContext<TileContext | null>(null);

/** The longest, in minutes, that each name covers. */
const LENGTHS = { 'is-very-short': 15, 'is-short': 35, 'is-tall': Infinity };

export function ScheduleEventTile({ event }: { event: CalendarEvent }) {
  const { isShifted = false, colors, dayNames } = useContext(TileContext) ?? {};
  const { title, image, start, end, color = colors?.get(image) } = event;
  const hours = eventHours(event, isShifted);
  const minutes = (end.getTime() - start.getTime()) / 60_000;
  const length = Object.entries(LENGTHS).find(([, longest]) => minutes <= longest)?.[0];
  return (
    <div
      className={`schedule-tile ${length}`}
      style={color ? ({ '--tile-color': color } as CSSProperties) : undefined}
    >
      <div className="schedule-tile-box">
        {image && <img src={image} alt="" loading="lazy" decoding="async" draggable={false} />}
        <div className="schedule-tile-texts">
          <Tooltip placement="top" title={<Details event={event} hours={hours} />}>
            <strong>{title}</strong>
          </Tooltip>
          <span style={VISUALLY_HIDDEN_STYLE}>{dayNames?.[weekdayIndex(start)]}</span>
          <span className="schedule-tile-hours">{hours}</span>
        </div>
      </div>
    </div>
  );
}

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
