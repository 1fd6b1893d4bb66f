/**
 * What local storage holds under `key`, through `read`, which gets undefined when there is nothing,
 * nothing readable, or something that `read` itself refuses.
 */
export function readStored<T>(key: string, read: (value: unknown) => T): T {
  try {
    const text = localStorage.getItem(key);
    if (text !== null) return read(JSON.parse(text));
  } catch {
    // Storage may be switched off, and other releases may have written something else.
  }
  return read(undefined);
}

/**
 * Keeps `value` as JSON; undefined removes it. A full or refused storage costs only the copy: whoever
 * can't do without it asks whether there is one.
 */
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
 * A choice that is kept as plain text; undefined when there is none, or one that is not offered. An earlier
 * version put it in quotation marks.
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
    // Costs only the memory of the choice.
  }
}
