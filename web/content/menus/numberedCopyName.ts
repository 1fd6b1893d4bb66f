const NUMBERED = /^(.*\S)\s*\((\d+)\)$/s;

/** "Morning" and "Morning (2)" give "Morning (3)" when that is the next free number among `items`. */
export function numberedCopyName(name: string, items: readonly { name: string }[]): string {
  const base = (NUMBERED.exec(name)?.[1] ?? name).trim();
  const numbers = items.map(item => {
    const [, itemBase, number] = NUMBERED.exec(item.name) ?? [];
    return itemBase === base ? Number(number) : 0;
  });
  return `${base} (${Math.max(0, ...numbers) + 1})`;
}
