import { useEffect, useState } from 'react';
import { logError } from '../log';
import { isGone } from '../pages/leaveIfGone';

type Outcome<Answer> =
  | { status: 'waiting' }
  /** `isGone`: the item was deleted, or the user may no longer see it. A retry would fail again. */
  | { status: 'failed'; isGone: boolean }
  | { status: 'answered'; answer: Answer };

/**
 * Loads data for a single component. Loads again if the content of `args` changes; null loads nothing. `retry` sends
 * the same request again.
 */
export function useLoad<Args, Answer>(
  args: Args | null,
  load: (args: Args) => Promise<Answer>,
): Outcome<Answer> & { retry: () => void } {
  const [attempt, setAttempt] = useState(0);
  const [ended, setEnded] = useState<{ key: string; outcome: Outcome<Answer> }>();
  const key = JSON.stringify([attempt, args]);

  useEffect(() => {
    if (args === null) return undefined;
    let isCurrent = true;
    const end = (outcome: Outcome<Answer>) => isCurrent && setEnded({ key, outcome });
    load(args).then(
      answer => end({ status: 'answered', answer }),
      (error: unknown) => {
        logError('Failed to load:', error);
        end({ status: 'failed', isGone: isGone(error) });
      },
    );
    return () => {
      isCurrent = false;
      // If the same `args` come back later, they need a new response.
      setEnded(undefined);
    };
    // oxlint-disable-next-line react/exhaustive-deps -- `key` contains `args`, and `load` is often a new function
  }, [key]);

  const outcome: Outcome<Answer> = ended?.key === key ? ended.outcome : { status: 'waiting' };
  return { ...outcome, retry: () => setAttempt(count => count + 1) };
}
