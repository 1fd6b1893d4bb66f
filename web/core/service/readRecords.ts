type Named = { name?: unknown; description?: unknown };

/**
 * Converts a list of the service. Leaves out records whose name or description has a wrong type, such as a number:
 * they would make the whole list fail.
 */
export const readRecords = <Served extends Named, Item>(
  served: readonly Served[],
  read: (record: Served) => Item,
): Item[] =>
  served
    .filter(({ name, description }) =>
      [name, description].every(text => text == null || typeof text === 'string'),
    )
    .map(record => read(record));
