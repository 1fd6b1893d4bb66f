type Options<T, Edit> = {
  /** Applies an edit to a response that may lack it. Without this function the request is sent again. */
  mergeEdit?: (response: T, edit: Edit) => T;
  /** Returns false if nobody needs the response any more: then the request isn't sent again. */
  isAwaited?: () => boolean;
};

/**
 * Prevents stale data: if an edit ends while records are loading, the response may lack it. Then `fetchFresh` applies
 * the edit to the response, or sends the request again. Each kind of record needs a tracker of its own.
 */
export function createEditTracker<Edit = never>() {
  /** For each pending request, the edits that have ended since it was sent. */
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
