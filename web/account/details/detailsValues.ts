import type { User } from '../../core/auth/authTypes';
import type { UserSettings } from '../../core/auth/userApi';
import { pickEdits } from '../../core/requests/edits';

export type DetailsValues = Pick<User, 'first_name' | 'last_name' | 'email' | 'company_name'> & {
  brandName: string;
  company_address: { street_house: string; zip_city: string; country: string };
};

export type BusinessChoice = { type: string; specialty: string | null };

export const mayNameBrand = ({ isBrandAdmin, role }: Pick<User, 'isBrandAdmin' | 'role'>) =>
  Boolean(isBrandAdmin) || role === 'brand-admin';

export const toDetailsValues = (user: User): DetailsValues => ({
  first_name: user.first_name,
  last_name: user.last_name,
  email: user.email,
  company_name: user.company_name,
  brandName: user.brandName?.trim() ?? '',
  company_address: {
    street_house: user.company_address?.street_house ?? '',
    zip_city: user.company_address?.zip_city ?? '',
    country: user.company_address?.country ?? '',
  },
});

export const toChoice = ({ business_type, sub_business_type }: User): BusinessChoice => ({
  type: business_type ?? '',
  specialty: sub_business_type ?? null,
});

/**
 * Returns the fields that the user has changed. Fields that are empty both in the form and in the user's record don't
 * count: the service may have a value, but have omitted it from the record.
 */
export function toSettings(user: User, values: DetailsValues, { type, specialty }: BusinessChoice) {
  const { first_name, last_name, company_name, brandName, company_address } = values;
  const settings: UserSettings = {
    first_name,
    last_name,
    company_name,
    // The service replaces the whole address, so parts without a field in the form are sent, too.
    company_address: { ...user.company_address, ...dropUnknown(company_address, user.company_address) },
    business_type: type,
    sub_business_type: specialty,
    ...(mayNameBrand(user) && { brandName: brandName.trim() || null }),
  };
  return pickEdits(user, dropUnknown(settings, user));
}

/** A string or object that isn't empty. */
const isFilled = (value: unknown) => Object.keys(value ?? '').length > 0;

const dropUnknown = <Fields extends object>(fields: Fields, record: object = {}) =>
  Object.fromEntries(
    Object.entries(fields).filter(([name, value]) => isFilled(value) || isFilled(Reflect.get(record, name))),
  ) as Partial<Fields>;
