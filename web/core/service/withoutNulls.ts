/** Some endpoints send null for fields that others leave out. */
export const withoutNulls = <T>(answer: T): T =>
  JSON.parse(JSON.stringify(answer ?? null), (_, value: unknown) => value ?? undefined);
