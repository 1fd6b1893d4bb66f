/** How many tracks of a station can be kept; a station itself never ends. */
const DOWNLOAD_LIMIT_OPTIONS = [50, 100, 150, 200];

const MINUTES_PER_TRACK = 3;
const MEGABYTES_PER_TRACK = 3;

/** Never more than there are; a small station is kept whole. */
export function offerDownloadLimits(totalTracks: number) {
  const limits = DOWNLOAD_LIMIT_OPTIONS.filter(limit => limit <= totalTracks);
  return (limits.length > 0 ? limits : [totalTracks]).map(count => ({
    count,
    title: `${count} tracks`,
    estimate: `Est. ${formatDownloadDuration(count * MINUTES_PER_TRACK)} | ${formatDownloadSize(count * MEGABYTES_PER_TRACK)}`,
  }));
}

export function formatDownloadDuration(minutes: number): string {
  const hours = Math.floor(minutes / 60);
  const rest = minutes % 60;
  return rest === 0 ? `${hours}h` : `${hours}h ${rest}m`;
}

export const formatDownloadSize = (megabytes: number) =>
  megabytes < 1024 ? `${megabytes} MB` : `${(megabytes / 1024).toFixed(1)} GB`;
