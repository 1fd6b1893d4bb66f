/** Throws if the response is no array: an empty list would mean that there are no items. */
export async function asList<T>(answer: Promise<T[]>): Promise<T[]> {
  const list = await answer;
  if (!Array.isArray(list)) throw new Error('The service gave no list');
  return list;
}
