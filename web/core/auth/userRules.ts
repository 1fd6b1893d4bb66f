import type { User } from './authTypes';

type Identified = { id?: string | null; _id?: string | null };

/** The service gives some records only one of the two ids. */
export const getRecordId = (record: Identified | null | undefined) => record?.id || record?._id || undefined;

/** An answer that names nobody is none: all that the page holds of its user would else be somebody's before. */
export function readUser(served: User | undefined): User {
  if (!served || !getRecordId(served)) throw new Error('The service did not say whose record this is');
  return served;
}

export function formatFullName(first?: string | null, last?: string | null) {
  // A name that came as a number must not keep its user out.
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

/** By its company, else by its person. */
export const nameAccount = ({ company_name, first_name, last_name, email }: Account) =>
  company_name || formatFullName(first_name, last_name) || email;
