/** Anything else is a failure: an empty list would say that there was nothing. */
export async function asList<T>(answer: Promise<T[]>): Promise<T[]> {
  const list = await answer;
  if (!Array.isArray(list)) throw new Error('The service gave no list');
  return list;
}
