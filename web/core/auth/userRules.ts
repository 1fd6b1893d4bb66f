import type { User } from './authTypes';

type Identified = { id?: string | null; _id?: string | null };

/** Some records of the service have only `id`, others only `_id`. */
export const getRecordId = (record: Identified | null | undefined) => record?.id || record?._id || undefined;

/** Throws if the response has no id: it would look like another user, and reset the page's state. */
export function readUser(served: User | undefined): User {
  if (!served || !getRecordId(served)) throw new Error('The service did not say whose record this is');
  return served;
}

export function formatFullName(first?: string | null, last?: string | null) {
  // The service may send a number as a name, which must not break the sign-in.
  const [firstName = '', lastName = ''] = [first, last].map(name => String(name ?? '').trim());
  if (firstName.toLowerCase() === lastName.toLowerCase()) return firstName;
  return [firstName, lastName].filter(Boolean).join(' ');
}

type Account = {
  company_name?: string | null;
  first_name?: string | null;
  last_name?: string | null;
  email: string;
};

export const nameAccount = ({ company_name, first_name, last_name, email }: Account) =>
  company_name || formatFullName(first_name, last_name) || email;
