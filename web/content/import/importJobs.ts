import type { ImportJobStatus, ImportSource, PlaylistImportJob } from '../../core/playlists/playlistTypes';

const ACTIVE_IMPORT_STATUSES: readonly ImportJobStatus[] = ['pending', 'processing', 'rate_limited'];

export const findActiveImportJob = (jobs: readonly PlaylistImportJob[]) =>
  jobs.find(({ status }) => ACTIVE_IMPORT_STATUSES.includes(status)) ?? null;

/** Records of older imports may lack the source: they count as Spotify. */
export const readImportSource = (source: string | null | undefined): ImportSource =>
  source === 'deezer' ? 'deezer' : 'spotify';

/** Whole percent, at most 100. */
export const toPercent = (part: number, total: number) => Math.min(100, Math.round((part / total) * 100));

type ImportJobProgress = { fetched: number; total: number; percent: number };

/** Null while the service doesn't know yet how many tracks there are. */
export function getImportJobProgress(job: PlaylistImportJob | null): ImportJobProgress | null {
  const { total = 0, internalTracks = 0, externalTracks = 0 } = job?.result ?? {};
  if (!job || !(total > 0)) return null;
  const counted = job.status === 'done' ? total : internalTracks + externalTracks;
  const fetched = Math.min(total, Math.max(0, counted));
  return { fetched, total, percent: toPercent(fetched, total) };
}

/** Dispatched on `window` when the service has started to import into a playlist. */
export const PLAYLIST_IMPORT_JOBS_CHANGED = 'playlist-import-jobs-changed';

export const announceImportJob = (playlistId: string) =>
  window.dispatchEvent(new CustomEvent(PLAYLIST_IMPORT_JOBS_CHANGED, { detail: { playlistId } }));
