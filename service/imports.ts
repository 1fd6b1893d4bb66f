/*
 * Simulates imports whose tracks arrive bit by bit. `startImport` draws all tracks up front and
 * stores the job in `world.imports`. `advanceImports` turns the elapsed time into progress, and
 * `advance` moves the tracks that are due into the playlist. No timer is set here: a job stands
 * still between calls and catches up at the next one.
 */
import { completeStep } from './guide';
import type { RunningWorld } from './runningWorld';
import { addTrack, addWaitingTrack } from './playlists';
import { hashText, makeDice } from './random';
import type { ImportJob } from './records';
import type { StoredImport, StoredPlaylist } from './world';

const WAIT_MS = 1500; // how long an import is "pending"
const WORK_MS = 6000; // how long it is "processing", while its tracks are added

export function startImport(
  live: RunningWorld,
  playlist: StoredPlaylist,
  source: ImportJob['source'],
  url: string,
) {
  const { world, newId, now } = live;
  const dice = makeDice(hashText(url)); // the same URL always brings the same tracks
  const id = newId();
  const job: StoredImport = {
    _id: id,
    id,
    source,
    status: 'pending',
    playlistId: playlist.id,
    startedAt: now(),
    tracks: dice.sample([...world.tracks.keys()], dice.between(12, 24)),
    waitingTracks: dice
      .sample([...world.outsideTitles.values()], dice.between(2, 5))
      .map(({ id, title, artistName, coverImage, releaseYear }) => ({
        sourceId: id,
        meta: { title, artist: artistName, coverImage, releaseYear: String(releaseYear) },
      })),
    arrived: 0,
  };
  world.imports.set(id, job);
  return job;
}

/** Updates the progress of all running imports. */
export function advanceImports(live: RunningWorld) {
  for (const job of live.world.imports.values()) {
    // Finished and failed jobs are skipped. Example: 4500 ms after the start, progress is (4500 -
    // 1500) / 6000 = 0.5.
    if (job.status === 'pending' || job.status === 'processing')
      advance(live, job, (live.now() - job.startedAt - WAIT_MS) / WORK_MS);
  }
}

/** `progress` is negative while the import is pending, and 1 at its end. */
export function advance({ world }: RunningWorld, job: StoredImport, progress: number) {
  const playlist = world.playlists.get(job.playlistId);
  if (progress < 0) return;
  if (!playlist) {
    job.status = 'failed';
    return;
  }
  const { tracks, waitingTracks } = job;
  const total = tracks.length + waitingTracks.length;
  // A late call can bring a progress above 1, so the count is capped at `total`.
  const due = Math.min(total, Math.floor(progress * total));
  for (const id of tracks.slice(job.arrived, due)) addTrack(playlist, id);
  // `due` counts through both lists, `tracks` first. With 15 tracks, `arrived` 14 and `due` 17,
  // the last track and the first two waiting ones are added. Without `Math.max`, a negative
  // position would count from the list's end.
  for (const track of waitingTracks.slice(
    Math.max(0, job.arrived - tracks.length),
    Math.max(0, due - tracks.length),
  ))
    addWaitingTrack(playlist, track);
  // Must follow both slices, which start at the old value.
  job.arrived = due;
  job.status = progress < 1 ? 'processing' : 'done';
  job.result = { total, internalTracks: tracks.length, externalTracks: waitingTracks.length };
  if (job.status === 'done') completeStep(world, playlist.ownerId, 'import_playlist');
}
