import { followEdits } from '../followEdits';
import { inOrder } from '../inOrder';
import { assertSession, currentSession } from '../session';

const { edit, afterEdits } = followEdits();
const turnOf = (playlistId: string) => `playlist ${playlistId}`;

/**
 * Whatever changes a playlist takes its turn here. The service takes an order only as a whole list: what comes
 * between its reading and its writing would be lost. The next user of this page sends none of the rest.
 */
export function editPlaylist<T>(id: string, task: () => Promise<T>): Promise<T> {
  const session = currentSession();
  return inOrder(turnOf(id), () => {
    assertSession(session);
    return edit(task());
  });
}

/**
 * Loads something of a playlist. A change that is made meanwhile may be missing in the answer: then it is asked for
 * again after the change, as long as somebody waits for it.
 */
export const readPlaylist = <T>(id: string, ask: () => Promise<T>, isAwaited: () => boolean): Promise<T> =>
  afterEdits(
    async () => {
      const answer = await ask();
      await inOrder(turnOf(id), async () => {});
      return answer;
    },
    { isAwaited },
  );
