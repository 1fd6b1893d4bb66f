const NUMBERED = /^(.*\S)\s*\((\d+)\)$/s;

/** Names the copy of "Morning" or "Morning (1)": "Morning (3)" if 2 is the highest number among `items`. */
export function numberedCopyName(name: string, items: readonly { name: string }[]): string {
  const base = (NUMBERED.exec(name)?.[1] ?? name).trim();
  const numbers = items.map(item => {
    const [, itemBase, number] = NUMBERED.exec(item.name) ?? [];
    return itemBase === base ? Number(number) : 0;
  });
  return `${base} (${Math.max(0, ...numbers) + 1})`;
}
