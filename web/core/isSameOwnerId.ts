/** Whether loaded data belongs to the signed-in user; unknown owners never match. */
export const isSameOwnerId = (a: string | null | undefined, b: string | null | undefined) =>
  Boolean(a) && a === b;
