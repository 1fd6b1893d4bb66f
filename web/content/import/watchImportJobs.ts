import { getRecordId } from '../../core/auth/userRules';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import type { PlaylistImportJob } from '../../core/playlists/playlistTypes';
import { retryOnce } from '../../core/requests/retryOnce';
import { findActiveImportJob, PLAYLIST_IMPORT_JOBS_CHANGED } from './importJobs';

const POLL_MS = 3000;
/** New tracks are loaded with the first poll, and then with every third one, because these responses are large. */
const POLLS_PER_RELOAD = 3;

type ImportWatcher = {
  onJobs: (jobs: PlaylistImportJob[]) => void;
  /** Called during an import: there may be new tracks. */
  onProgress: () => void;
  /** Called when the running job has succeeded, but not if it failed. */
  onDone: (job: PlaylistImportJob) => void;
};

/** Watches the imports into a playlist, and polls while one is running. Returns a function that stops it. */
export function watchImportJobs(playlistId: string, { onJobs, onProgress, onDone }: ImportWatcher) {
  const stop = new AbortController();
  const { signal } = stop;
  let findRunning: ((jobs: PlaylistImportJob[]) => PlaylistImportJob | undefined) | null = null;
  let timer: ReturnType<typeof setInterval> | undefined;
  let polls = 0;
  let sent = 0;
  let shown = 0;

  const load = async () => {
    const number = ++sent;
    // If the retry fails, too, the next poll or event loads the jobs again.
    const jobs = await retryOnce(() => playlistsApi.getPlaylistImports(playlistId)).catch(() => null);
    // A slow service responds after the next poll was sent. So a response is only ignored if a newer one was shown.
    if (!jobs || signal.aborted || number < shown) return;
    shown = number;
    const running = findActiveImportJob(jobs);
    const ended = running ? undefined : findRunning?.(jobs);
    findRunning = running && followJob(running, jobs);
    if (running) timer ??= setInterval(poll, POLL_MS);
    else stopPolling();
    if (ended?.status === 'done') onDone(ended);
    onJobs(jobs);
  };
  const poll = () => {
    if (polls++ % POLLS_PER_RELOAD === 0) onProgress();
    void load();
  };
  const stopPolling = () => {
    clearInterval(timer);
    timer = undefined;
    polls = 0;
  };
  const onJobsChanged = (event: Event) => {
    const changedId = event instanceof CustomEvent ? event.detail?.playlistId : undefined;
    if (!changedId || changedId === playlistId) void load();
  };

  addEventListener(PLAYLIST_IMPORT_JOBS_CHANGED, onJobsChanged, { signal });
  signal.addEventListener('abort', stopPolling);
  void load();
  return () => stop.abort();
}

/** Returns a function that finds a job in a later list: by id, or else by its position, counted from the oldest. */
function followJob(job: PlaylistImportJob, jobs: PlaylistImportJob[]) {
  const id = getRecordId(job);
  const place = jobs.indexOf(job) - jobs.length;
  return (later: PlaylistImportJob[]) =>
    id ? later.find(each => getRecordId(each) === id) : later.at(place);
}
