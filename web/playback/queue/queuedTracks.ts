import type { Track } from '../../core/tracks/trackTypes';
import type { QueuedTrack } from '../state/playerTypes';

/** Gives the track a place in the queue of its own. */
export const toQueued = (track: Track): QueuedTrack => ({
  ...track,
  queueId: Math.random() * 100_000,
  media: undefined,
  isAddedByHand: undefined,
});

type Entry = Pick<QueuedTrack, 'id' | 'queueId'> | null | undefined;

export const isSameEntry = (one: Entry, other: Entry) =>
  one?.queueId === other?.queueId && one?.id === other?.id;

/** The first of each track. */
export function distinctTracks<T extends { id: string }>(tracks: readonly T[]): T[] {
  const ids = new Set<string>();
  return tracks.filter(({ id }) => !ids.has(id) && ids.add(id));
}

export const toIds = (tracks: readonly { id: string }[]) => tracks.map(({ id }) => id);
