type Identified = { id?: string | null; _id?: string | null };

/** The service gives some records only one of the two ids. */
export const getRecordId = (record: Identified | null | undefined) => record?.id || record?._id || undefined;

export function formatFullName(first?: string | null, last?: string | null) {
  // A name that came as a number must not keep its user out.
  const [firstName = '', lastName = ''] = [first, last].map(name => String(name ?? '').trim());
  if (firstName.toLowerCase() === lastName.toLowerCase()) return firstName;
  return [firstName, lastName].filter(Boolean).join(' ');
}
