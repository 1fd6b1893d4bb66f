/** To be made once for each kind of record, beside its endpoints. */
export function followEdits() {
  let finishedEdits = 0;

  const edit = <T>(request: Promise<T>) =>
    request.finally(() => {
      finishedEdits += 1;
    });

  /**
   * An edit that ended while records were under way may be missing in them: then they are asked for again, as long
   * as somebody waits for them.
   */
  async function afterEdits<T>(ask: () => Promise<T>, isAwaited = () => true): Promise<T> {
    const editsBefore = finishedEdits;
    const answer = await ask();
    return editsBefore === finishedEdits || !isAwaited() ? answer : afterEdits(ask, isAwaited);
  }

  return { edit, afterEdits };
}
