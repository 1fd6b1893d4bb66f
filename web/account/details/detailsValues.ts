import type { User } from '../../core/auth/authTypes';
import type { UserSettings } from '../../core/auth/userApi';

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
  brandName: user.brandName ?? '',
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

/** Fields that hold what was stored take over what another computer has stored since. */
export function followRecord(values: DetailsValues, before: User, now: User): DetailsValues {
  const [old, fresh] = [toDetailsValues(before), toDetailsValues(now)];
  return {
    ...follow(values, old, fresh),
    company_address: follow(values.company_address, old.company_address, fresh.company_address),
  };
}

const follow = <Fields extends object>(values: Fields, before: Fields, now: Fields): Fields => {
  // What the user may not change has no field, and no value.
  const isUntouched = ([key]: [string, unknown]) =>
    [undefined, Reflect.get(before, key)].includes(Reflect.get(values, key));
  return { ...values, ...Object.fromEntries(Object.entries(now).filter(isUntouched)) };
};

export const toSettings = (
  user: User,
  { first_name, last_name, company_name, brandName, company_address }: DetailsValues,
  { type, specialty }: BusinessChoice,
): UserSettings => ({
  first_name,
  last_name,
  company_name,
  // The service takes an address as a whole: what has no field here stays as it was.
  company_address: { ...user.company_address, ...company_address },
  business_type: type,
  sub_business_type: specialty,
  ...(mayNameBrand(user) && { brandName: brandName.trim() || null }),
});
