import { createEditTracker } from '../requests/editTracker';
import { inOrder, isBusy } from '../requests/inOrder';

const { trackEdit, fetchFresh } = createEditTracker();

const queueKey = (playlistId: string) => `songs of playlist ${playlistId}`;

/**
 * Every change of a playlist's tracks runs here, one after another: some of them read the whole list and save it again,
 * which would undo changes made in between. Other requests don't wait for this, because an import may take minutes.
 */
export const editPlaylist = <T>(id: string, task: () => Promise<T>): Promise<T> =>
  inOrder(queueKey(id), () => trackEdit(task()));

/** Waits until all pending changes have ended. Resolves to whether there were any. */
export async function waitForPlaylistChanges(id: string): Promise<boolean> {
  if (!isBusy(queueKey(id))) return false;
  await inOrder(queueKey(id), async () => {});
  return true;
}

/**
 * Loads data of a playlist. If a change ends meanwhile, the response may be stale: then the request is sent again,
 * unless `isAwaited` returns false.
 */
export const fetchFreshPlaylist = <T>(send: () => Promise<T>, isAwaited: () => boolean): Promise<T> =>
  fetchFresh(send, { isAwaited });
