import type { Track } from '../../core/tracks/trackTypes';
import type { QueuedTrack } from '../state/playerTypes';

/** Turns a track into an entry of the queue, with a new `queueId`. */
export const toQueued = (track: Track): QueuedTrack => ({
  ...track,
  queueId: Math.random() * 100_000,
  media: undefined,
  isAddedByHand: undefined,
});

type Entry = Pick<QueuedTrack, 'id' | 'queueId'> | null | undefined;

export const isSameEntry = (one: Entry, other: Entry) =>
  one?.queueId === other?.queueId && one?.id === other?.id;

/** Removes repeated tracks. */
export function distinctTracks<T extends { id: string }>(tracks: readonly T[]): T[] {
  const ids = new Set<string>();
  return tracks.filter(({ id }) => !ids.has(id) && ids.add(id));
}

export const toIds = (tracks: readonly { id: string }[]) => tracks.map(({ id }) => id);
