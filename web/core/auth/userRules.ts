type Identified = { id?: string | null; _id?: string | null };

/** The service gives some records only one of the two ids. */
export const getRecordId = (record: Identified | null | undefined) => record?.id || record?._id || undefined;

export function formatFullName(first?: string | null, last?: string | null) {
  const firstName = first?.trim() ?? '';
  const lastName = last?.trim() ?? '';
  if (firstName.toLowerCase() === lastName.toLowerCase()) return firstName;
  return [firstName, lastName].filter(Boolean).join(' ');
}
