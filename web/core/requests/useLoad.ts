import { useEffect, useState } from 'react';
import { logError } from '../log';
import { isGone } from '../pages/leaveIfGone';

type Outcome<Answer> =
  | { status: 'waiting' }
  /** What is gone does not come with another try. */
  | { status: 'failed'; isGone: boolean }
  | { status: 'answered'; answer: Answer };

/**
 * Loads what one component alone shows. Another question, compared by its content, asks anew; `null`
 * asks for nothing. `retry` asks the same once more.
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
      // The same question may be asked again, and have another answer by then.
      setEnded(undefined);
    };
    // oxlint-disable-next-line react/exhaustive-deps -- the key stands for the question
  }, [key]);

  const outcome: Outcome<Answer> = ended?.key === key ? ended.outcome : { status: 'waiting' };
  return { ...outcome, retry: () => setAttempt(count => count + 1) };
}
