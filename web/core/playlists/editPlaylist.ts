import { createEditTracker } from '../requests/editTracker';
import { inOrder, isBusy } from '../requests/inOrder';

const { trackEdit, fetchFresh } = createEditTracker();

const queueKey = (playlistId: string) => `songs of playlist ${playlistId}`;

/**
 * Whatever changes the songs of a playlist takes its turn here. The service takes an order only as a whole list: what
 * comes between its reading and its writing would be lost. An import may take minutes, so nothing else waits here.
 */
export const editPlaylist = <T>(id: string, task: () => Promise<T>): Promise<T> =>
  inOrder(queueKey(id), () => trackEdit(task()));

/** Ends with the changes that are under way. Gives whether there were any. */
export async function waitForPlaylistChanges(id: string): Promise<boolean> {
  if (!isBusy(queueKey(id))) return false;
  await inOrder(queueKey(id), async () => {});
  return true;
}

/**
 * Loads something of a playlist. A change that has ended meanwhile may be missing in the answer: then it is asked for
 * again, as long as somebody waits for it.
 */
export const fetchFreshPlaylist = <T>(send: () => Promise<T>, isAwaited: () => boolean): Promise<T> =>
  fetchFresh(send, { isAwaited });
