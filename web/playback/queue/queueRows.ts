import type { QueuedTrack } from '../state/playerTypes';

/** A longer queue is virtualized, and can't be sorted. */
export const QUEUE_DRAG_LIMIT = 80;
/** Pixels: the height of `.queue-song`. */
export const QUEUE_ROW_HEIGHT = 64;

/** Not the track's id: the same track may be in the list twice. */
export const getQueueRowKey = ({ queueId }: QueuedTrack) => String(queueId);
