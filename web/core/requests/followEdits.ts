type Options<T, Change> = {
  /** Puts an edit that says what it has changed into an answer which may lack it. */
  layOver?: (answer: T, change: Change) => T;
  /** Whether somebody still waits for the answer. */
  isAwaited?: () => boolean;
};

/**
 * To be made once for each kind of record, beside its endpoints. An edit that ended while records were under
 * way may be missing in them: then it is laid over them, or they are asked for again.
 */
export function followEdits<Change = never>() {
  /** For each answer under way, the edits that have ended meanwhile. */
  const underWay = new Set<(Change | undefined)[]>();

  async function edit<T>(request: Promise<T>, change?: Change): Promise<T> {
    let saved: Change | undefined;
    try {
      const answer = await request;
      saved = change;
      return answer;
    } finally {
      for (const missed of underWay) missed.push(saved);
    }
  }

  async function afterEdits<T>(ask: () => Promise<T>, options: Options<T, Change> = {}): Promise<T> {
    const { layOver, isAwaited = () => true } = options;
    const missed: (Change | undefined)[] = [];
    underWay.add(missed);
    let answer: T = await ask().finally(() => underWay.delete(missed));
    for (const change of missed) {
      if (change !== undefined && layOver) answer = layOver(answer, change);
      else if (isAwaited()) return afterEdits(ask, options);
    }
    return answer;
  }

  return { edit, afterEdits };
}
