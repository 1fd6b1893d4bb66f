// Both functions are also injected into pages as source text, so they can't use anything that is defined outside of
// them.

/** Like `JSON.stringify`, but keeps undefined, NaN and infinite numbers, as structured cloning does. */
export function toText(value: unknown): string {
  return JSON.stringify(value, (_, part: unknown) => {
    if (typeof part === 'string') return part.startsWith('\0') ? `\0${part}` : part;
    if (typeof part === 'function' || typeof part === 'symbol')
      throw new Error('An object could not be cloned.');
    return part === undefined || (typeof part === 'number' && !Number.isFinite(part)) ? `\0${part}` : part;
  });
}

export function fromText(text: string): unknown {
  const revive = (part: unknown): unknown => {
    if (typeof part === 'string') {
      if (!part.startsWith('\0')) return part;
      if (part.startsWith('\0\0')) return part.slice(1);
      return part === '\0undefined' ? undefined : Number(part.slice(1));
    }
    if (Array.isArray(part)) return part.map(revive);
    if (typeof part !== 'object' || part === null) return part;
    return Object.fromEntries(Object.entries(part).map(([name, value]) => [name, revive(value)]));
  };
  return revive(JSON.parse(text));
}
