import { followEdits } from '../requests/followEdits';
import { inOrder, isBusy } from '../requests/inOrder';
import { isExternalTrack } from '../tracks/trackRules';
import type { Track } from '../tracks/trackTypes';
import { playlistsApi } from './playlistsApi';

const { edit, afterEdits } = followEdits();
const turnOf = (playlistId: string) => `playlist ${playlistId}`;

/**
 * Whatever changes a playlist takes its turn here. The service takes an order only as a whole list: what comes
 * between its reading and its writing would be lost.
 */
export const editPlaylist = <T>(id: string, task: () => Promise<T>): Promise<T> =>
  inOrder(turnOf(id), () => edit(task()));

/**
 * The same for tracks that `send` adds. Another computer may write an order over them at that very moment: a look in
 * the same turn finds out, and they are added again.
 */
export function sendAddition<T>(id: string, added: readonly Track[], send: () => Promise<T>): Promise<T> {
  const addition = editPlaylist(id, send);
  // Those of outside catalogues wait for their licence, beside the list.
  const listed = added.filter(track => !isExternalTrack(track));
  const look = async () => {
    await addition;
    const { tracks } = await playlistsApi.getPlaylist(id);
    if (listed.some(track => !tracks.includes(track.id))) await edit(send());
  };
  // A refusal has been told, and a look that fails leaves the list as it is.
  if (listed.length > 0) inOrder(turnOf(id), look).catch(() => {});
  return addition;
}

/** Ends with the changes that are under way. Gives whether there were any. */
export async function endOfChanges(id: string): Promise<boolean> {
  if (!isBusy(turnOf(id))) return false;
  await inOrder(turnOf(id), async () => {});
  return true;
}

/**
 * Loads something of a playlist. A change that has ended meanwhile may be missing in the answer: then it is asked for
 * again, as long as somebody waits for it.
 */
export const readPlaylist = <T>(ask: () => Promise<T>, isAwaited: () => boolean): Promise<T> =>
  afterEdits(ask, { isAwaited });
