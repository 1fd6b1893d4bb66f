/*
 * Turns the number of available tracks into a coloured label, with the hours of music in its
 * tooltip.
 */
import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../../core/store/hooks';
import { Tooltip } from '../../../kit/hints/Tooltip';
import { darkenForWhiteText } from '../../../kit/pictures/colour';

/** Labels by the minimum number of tracks. */
const LEVELS = [
  { minimum: 300, label: 'Excellent', color: '#10B981' },
  { minimum: 225, label: 'Very Good', color: '#22C55E' },
  { minimum: 150, label: 'Good', color: '#84CC16' },
  { minimum: 50, label: 'Acceptable', color: '#F59E0B' },
  { minimum: 0, label: 'Low', color: '#EF4444' },
];

/**
 * Takes the first match, so `LEVELS` must stay sorted from the highest minimum down. A count of
 * 230 misses 300 but reaches 225, which gives "Very Good".
 */
export const findTrackCountLevel = (count: number) => LEVELS.find(({ minimum }) => count >= minimum);

/**
 * Hours are rounded down: 230 tracks make 15.33, shown as 15.
 */
const TRACKS_PER_HOUR = 15;

/** Shows how much variety the open station has, such as "Very Good". */
export function TrackCountIndicator() {
  // Null means an unknown count and gives a dash, whereas 0 is a real count and gives "Low".
  const { t } = useTranslation('station');
  const count = useAppSelector(({ station }) => station.availableTrackCount);
  const level = count === null ? undefined : findTrackCountLevel(count);
  if (count === null || !level) return '-';
  const hours = Math.floor(count / TRACKS_PER_HOUR);
  return (
    <Tooltip title={t('{{hours}} hours of music streaming without repetition', { hours })}>
      <span className="track-count-level" style={{ background: darkenForWhiteText(level.color) }}>
        {t(level.label)}
      </span>
    </Tooltip>
  );
}
