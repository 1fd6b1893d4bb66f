import { useContext, type CSSProperties } from 'react';
import { useTranslation } from 'react-i18next';
import { DEFAULT_COVER_IMAGE } from '../../../core/config';
import { useAppSelector } from '../../../core/hooks';
import { Tooltip } from '../../../kit/base/hints/Tooltip';
import { LazyImage } from '../../../kit/base/pictures/LazyImage';
import { capitalize } from '../../../kit/base/screen/text';
import { VISUALLY_HIDDEN_STYLE } from '../../../kit/base/screen/visuallyHidden';
import { eventHours, type CalendarEvent } from './calendarEvents';
import { CoverColors, toTileColor } from './coverColors';
import { weekdayOf } from './referenceWeek';
import './ScheduleEventTile.css';

/** The longest, in minutes, that each name covers. */
const LENGTHS = { 'is-very-short': 15, 'is-short': 35, 'is-tall': Infinity };

export function ScheduleEventTile({ event }: { event: CalendarEvent }) {
  const { t } = useTranslation(['titles', 'days']);
  const isShifted = useAppSelector(({ schedule }) => schedule.isShiftedLayout);
  const found = useContext(CoverColors).get(event.image);
  const { title, type, image, start, end, color = found } = event;
  const hours = eventHours(event, isShifted);
  const minutes = (end.getTime() - start.getTime()) / 60_000;
  const length = Object.entries(LENGTHS).find(([, longest]) => minutes <= longest)?.[0];
  return (
    <div
      className={`schedule-tile ${length}`}
      style={{ '--tile-color': toTileColor(color) } as CSSProperties}
    >
      <div className="schedule-tile-box">
        {image && (
          <LazyImage
            src={image}
            defaultSrc={DEFAULT_COVER_IMAGE}
            alt=""
            draggable={false}
            wrapperClassName="schedule-tile-cover"
          />
        )}
        <div className="schedule-tile-texts">
          <Tooltip
            placement="top"
            title={
              <>
                <strong>{title}</strong>
                <br />
                {capitalize(t(type))} • {hours}
              </>
            }
          >
            <strong>{title}</strong>
          </Tooltip>
          <span style={VISUALLY_HIDDEN_STYLE}>{t(weekdayOf(start), { ns: 'days' })}</span>
          <span className="schedule-tile-hours">{hours}</span>
        </div>
      </div>
    </div>
  );
}
