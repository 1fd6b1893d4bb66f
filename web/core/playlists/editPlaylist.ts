import { followEdits } from '../requests/followEdits';
import { inOrder, isBusy } from '../requests/inOrder';

const { edit, afterEdits } = followEdits();

/** Of a playlist. An import keeps its songs busy for minutes: the rest waits for nothing but its own kind. */
type Part = 'songs' | 'details' | 'cover' | 'sharing';

const turnOf = (id: string, part: Part) => `${part} of playlist ${id}`;

/**
 * Whatever changes a playlist takes its turn here. The service takes an order only as a whole list: what comes
 * between its reading and its writing would be lost.
 */
export const editPlaylist = <T>(id: string, task: () => Promise<T>, part: Part = 'songs'): Promise<T> =>
  inOrder(turnOf(id, part), () => edit(task()));

/** Ends with the changes that are under way. Gives whether there were any. */
export async function endOfChanges(id: string, part: Part = 'songs'): Promise<boolean> {
  if (!isBusy(turnOf(id, part))) return false;
  await inOrder(turnOf(id, part), async () => {});
  return true;
}

/**
 * Loads something of a playlist. A change that has ended meanwhile may be missing in the answer: then it is asked for
 * again, as long as somebody waits for it.
 */
export const readPlaylist = <T>(ask: () => Promise<T>, isAwaited: () => boolean): Promise<T> =>
  afterEdits(ask, { isAwaited });
