import type { QueuedTrack } from '../state/playerTypes';

/** A longer queue is drawn in part, and can't be sorted. */
export const QUEUE_DRAG_LIMIT = 80;
/** Pixels. */
export const QUEUE_ROW_HEIGHT = 64;

/** The same track may stand in a list twice. */
export const getQueueRowKey = ({ queueId }: QueuedTrack) => String(queueId);
