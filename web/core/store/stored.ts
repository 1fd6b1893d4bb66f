/**
 * Reads JSON from local storage. `read` checks and converts the value, and may throw. It gets undefined if there is no
 * valid value.
 */
export function readStored<T>(key: string, read: (value: unknown) => T): T {
  try {
    const text = localStorage.getItem(key);
    if (text !== null) return read(JSON.parse(text));
  } catch {
    // Storage may be disabled, or contain data of another version.
  }
  return read(undefined);
}

/** Stores `value` as JSON; undefined removes it. Returns false if storage is full or disabled. */
export function writeStored(key: string, value: unknown): boolean {
  try {
    if (value === undefined) localStorage.removeItem(key);
    else localStorage.setItem(key, JSON.stringify(value));
    return true;
  } catch {
    return false;
  }
}

/**
 * Reads a choice that is stored as plain text; undefined if there is none, or it isn't one of `choices`. Earlier
 * versions have stored it in quotation marks.
 */
export function readStoredChoice<Choice extends string>(
  key: string,
  choices: readonly Choice[],
): Choice | undefined {
  try {
    const stored = localStorage.getItem(key)?.replace(/^"(.*)"$/, '$1');
    return choices.find(choice => choice === stored);
  } catch {
    return undefined;
  }
}

export function writeStoredChoice(key: string, choice: string): void {
  try {
    localStorage.setItem(key, choice);
  } catch {
    // If storage is full or disabled, the choice still applies until the next reload.
  }
}
