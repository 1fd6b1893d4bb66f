import { getRecordId } from '../../core/auth/userRules';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import type { PlaylistImportJob } from '../../core/playlists/playlistTypes';
import { startLatest } from '../../core/requests/latest';
import { findActiveImportJob, PLAYLIST_IMPORT_JOBS_CHANGED } from './importJobs';

const POLL_MS = 3000;
/** Tracks are a long answer: they are loaded with the first look at the jobs, and every third after it. */
const LOOKS_PER_RELOAD = 3;

type ImportWatcher = {
  onJobs: (jobs: PlaylistImportJob[]) => void;
  /** More tracks may be there by now. */
  onProgress: () => void;
  /** The job that was running has come to its end; one that failed is not reported. */
  onDone: (job: PlaylistImportJob) => void;
};

/** Follows what is imported into a playlist, closely only while something is. */
export function watchImportJobs(playlistId: string, { onJobs, onProgress, onDone }: ImportWatcher) {
  const stop = new AbortController();
  const { signal } = stop;
  let findRunning: ((jobs: PlaylistImportJob[]) => PlaylistImportJob | undefined) | null = null;
  let timer: ReturnType<typeof setInterval> | undefined;
  let looks = 0;

  const load = async () => {
    const isLatest = startLatest(`imports of ${playlistId}`);
    // What could not be asked this time is known the next time.
    const jobs = await playlistsApi.getPlaylistImports(playlistId).catch(() => null);
    if (!jobs || signal.aborted || !isLatest()) return;
    const running = findActiveImportJob(jobs);
    const ended = running ? undefined : findRunning?.(jobs);
    findRunning = running && followJob(running, jobs);
    if (running) timer ??= setInterval(look, POLL_MS);
    else rest();
    if (ended?.status === 'done') onDone(ended);
    onJobs(jobs);
  };
  const look = () => {
    if (looks++ % LOOKS_PER_RELOAD === 0) onProgress();
    void load();
  };
  const rest = () => {
    clearInterval(timer);
    timer = undefined;
    looks = 0;
  };
  const hear = (event: Event) => {
    const changedId = event instanceof CustomEvent ? event.detail?.playlistId : undefined;
    if (!changedId || changedId === playlistId) void load();
  };

  addEventListener(PLAYLIST_IMPORT_JOBS_CHANGED, hear, { signal });
  signal.addEventListener('abort', rest);
  void load();
  return () => stop.abort();
}

/** Finds a job in a later list: by its id, or else by its place, counted from the oldest one. */
function followJob(job: PlaylistImportJob, jobs: PlaylistImportJob[]) {
  const id = getRecordId(job);
  const place = jobs.indexOf(job) - jobs.length;
  return (later: PlaylistImportJob[]) =>
    id ? later.find(each => getRecordId(each) === id) : later.at(place);
}
