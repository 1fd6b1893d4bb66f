import i18next from 'i18next';
import { formatUnit } from '../../../texts/formats';

/** Numbers of tracks to choose from. */
const DOWNLOAD_LIMIT_OPTIONS = [50, 100, 150, 200];

const MINUTES_PER_TRACK = 3;
const MEGABYTES_PER_TRACK = 3;

/** Offers no more tracks than the station has. A station with fewer than 50 is downloaded as a whole. */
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
  // Narrow units are short in English ("2h 30m"), but inconsistent in German ("2h 30 Min.").
  const unitDisplay = i18next.language === 'en' ? 'narrow' : 'short';
  const hours = formatUnit(Math.floor(minutes / 60), 'hour', { unitDisplay });
  const rest = minutes % 60;
  return rest === 0 ? hours : `${hours} ${formatUnit(rest, 'minute', { unitDisplay })}`;
}

export const formatDownloadSize = (megabytes: number) =>
  megabytes < 1024
    ? formatUnit(megabytes, 'megabyte')
    : formatUnit(megabytes / 1024, 'gigabyte', { minimumFractionDigits: 1, maximumFractionDigits: 1 });
