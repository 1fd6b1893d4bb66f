/** Some parts of the service say with null what others leave out. */
export const withoutNulls = <T>(answer: T): T =>
  JSON.parse(JSON.stringify(answer ?? null), (_, value: unknown) => value ?? undefined);
