import i18next from 'i18next';
import { formatUnit } from '../../../texts/formats';

/** How many tracks of a station can be kept; a station itself never ends. */
const DOWNLOAD_LIMIT_OPTIONS = [50, 100, 150, 200];

const MINUTES_PER_TRACK = 3;
const MEGABYTES_PER_TRACK = 3;

/** Never more than there are; a small station is kept whole. */
export function offerDownloadLimits(totalTracks: number) {
  const limits = DOWNLOAD_LIMIT_OPTIONS.filter(limit => limit <= totalTracks);
  return (limits.length > 0 ? limits : [totalTracks]).map(count => ({
    count,
    title: i18next.t('TRACKS', { ns: 'order', count }),
    estimate: i18next.t('Est. {{duration}} | {{size}}', {
      ns: 'controls',
      duration: formatDownloadDuration(count * MINUTES_PER_TRACK),
      size: formatDownloadSize(count * MEGABYTES_PER_TRACK),
    }),
  }));
}

function formatDownloadDuration(minutes: number): string {
  // "2h 30m"; other languages' shortest forms don't go together.
  const unitDisplay = i18next.language === 'en' ? 'narrow' : 'short';
  const hours = formatUnit(Math.floor(minutes / 60), 'hour', { unitDisplay });
  const rest = minutes % 60;
  return rest === 0 ? hours : `${hours} ${formatUnit(rest, 'minute', { unitDisplay })}`;
}

export const formatDownloadSize = (megabytes: number) =>
  megabytes < 1024
    ? formatUnit(megabytes, 'megabyte')
    : formatUnit(megabytes / 1024, 'gigabyte', { minimumFractionDigits: 1, maximumFractionDigits: 1 });
