type Named = { name?: unknown; description?: unknown };

/** Reads a list of the service. A record whose name is no text is left out: it would take all others away. */
export const readRecords = <Served extends Named, Item>(
  served: readonly Served[],
  read: (record: Served) => Item,
): Item[] =>
  served
    .filter(({ name, description }) =>
      [name, description].every(text => text == null || typeof text === 'string'),
    )
    .map(record => read(record));
