import type { ImportCounts } from '../../core/playlists/playlistTypes';
import { toPercent } from './importJobs';

/** An import with at least this percentage of the tracks counts as a success. */
const GOOD_PERCENT = 70;

/** The service may leave out any of the counts. */
export function summarizeImport({
  internalTracks: ready = 0,
  externalTracks = 0,
  total: given = 0,
}: ImportCounts) {
  const total = given > 0 ? given : ready + externalTracks;
  const percent = total > 0 ? toPercent(ready, total) : 100;
  const queued = externalTracks > 0 ? externalTracks : Math.max(0, total - ready);
  return { ready, queued, total, percent, isSuccess: percent >= GOOD_PERCENT };
}
