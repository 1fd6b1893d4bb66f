/*
 * Creates playlists and changes their tracks in place; the functions that change one take the
 * stored record itself, so nothing has to be saved afterwards. Licensed tracks are ids in
 * `tracks`, requested ones wait in `waitingTracks`. `__v` grows when `tracks` changes, but not for
 * waiting tracks or calls without effect.
 */
import type { RunningWorld } from './runningWorld';
import { fullName } from './people';
import type { Id, Playlist, User, WaitingTrack } from './records';
import { FILES_ORIGIN, type StoredPlaylist } from './world';

export function addPlaylist(
  { world, newId }: RunningWorld,
  owner: User,
  fields: Partial<StoredPlaylist> & { name: string },
): StoredPlaylist {
  const id = newId();
  // `fields` may replace the defaults above it, but not the id, creator, owner and version below.
  const playlist: StoredPlaylist = {
    description: '',
    coverImage: `${FILES_ORIGIN}/default.jpg`,
    hasCustomCover: false,
    tracks: [],
    index: 0,
    shuffle: false,
    skipExplicit: false,
    visibility: 'private',
    sharedWith: [],
    metrics: { duration: 0, genres: [], moods: [], minBPM: 0, maxBPM: 0 }, // calculated for each response
    waitingTracks: [],
    ...fields,
    _id: id,
    id,
    createdBy: fullName(owner),
    ownerId: owner.id,
    __v: 0,
  };
  world.playlists.set(id, playlist);
  return playlist;
}

/** A playlist contains each track only once. */
export function addTrack(playlist: StoredPlaylist, id: Id) {
  if (playlist.tracks.includes(id)) return;
  playlist.tracks.push(id);
  playlist.__v++;
}

export function addWaitingTrack(playlist: StoredPlaylist, track: WaitingTrack) {
  if (!playlist.waitingTracks.some(({ sourceId }) => sourceId === track.sourceId))
    playlist.waitingTracks.push(track);
}

/**
 * With tracks a, b, c and `index` 2, removing a leaves b, c and lowers `index` to 1, which is
 * still c. The id may also belong to a waiting track, so that list is filtered even if `tracks`
 * lacks it.
 */
export function removeTrack(playlist: StoredPlaylist, sourceId: Id) {
  const at = playlist.tracks.indexOf(sourceId);
  if (at >= 0) {
    playlist.tracks.splice(at, 1);
    // `index` must still point to the same next track.
    if (at < playlist.index) playlist.index--;
    playlist.__v++;
  }
  playlist.waitingTracks = playlist.waitingTracks.filter(track => track.sourceId !== sourceId);
}

/**
 * `newIndex` counts without the moved track: moving a to 2 in a, b, c gives b, c, a. A negative
 * index would count from the end in `splice`, so it becomes 0; one that is too large appends.
 * Returns false for an unknown track.
 */
export function moveTrack(playlist: StoredPlaylist, id: Id, newIndex: number) {
  const at = playlist.tracks.indexOf(id);
  if (at < 0) return false;
  playlist.tracks.splice(at, 1);
  playlist.tracks.splice(Math.max(0, newIndex), 0, id);
  playlist.__v++;
  return true;
}

/** The fields that are copied into a new playlist. */
export const copyOf = (playlist: StoredPlaylist | Playlist) => ({
  name: playlist.name,
  description: playlist.description,
  coverImage: playlist.coverImage,
  coverColor: playlist.coverColor,
  hasCustomCover: playlist.hasCustomCover,
  shuffle: playlist.shuffle,
  skipExplicit: playlist.skipExplicit,
  tracks: [...playlist.tracks],
});
