type Options<T, Edit> = {
  /** Puts an edit that says what it has changed into an answer which may lack it. */
  mergeEdit?: (response: T, edit: Edit) => T;
  /** Whether somebody still waits for the answer. */
  isAwaited?: () => boolean;
};

/**
 * To be made once for each kind of record, beside its endpoints. An edit that ended while records were under
 * way may be missing in them: then it is merged into them, or they are asked for again.
 */
export function createEditTracker<Edit = never>() {
  /** For each request under way, the edits that have ended meanwhile. */
  const pendingFetches = new Set<(Edit | undefined)[]>();

  async function trackEdit<T>(request: Promise<T>, edit?: Edit): Promise<T> {
    let saved: Edit | undefined;
    try {
      const response = await request;
      saved = edit;
      return response;
    } finally {
      for (const missedEdits of pendingFetches) missedEdits.push(saved);
    }
  }

  async function fetchFresh<T>(send: () => Promise<T>, options: Options<T, Edit> = {}): Promise<T> {
    const { mergeEdit, isAwaited = () => true } = options;
    const missedEdits: (Edit | undefined)[] = [];
    pendingFetches.add(missedEdits);
    let response: T = await send().finally(() => pendingFetches.delete(missedEdits));
    for (const edit of missedEdits) {
      if (edit !== undefined && mergeEdit) response = mergeEdit(response, edit);
      else if (isAwaited()) return fetchFresh(send, options);
    }
    return response;
  }

  return { trackEdit, fetchFresh };
}
