/*
 * Creates the sign-in users with their first zones, and provides the helper that adds a location
 * to a brand. addPeople returns the users for the other seeds to build on, so it has to run before
 * them. Within it, the brand precedes Old Town, whose email domain, brand name and business type
 * come from it. The locations get a reduced set of permissions, worked out once when the module
 * loads.
 */
import { ALL_PERMISSIONS } from '../permissions';
import type { CompanyAddress, Permission, User } from '../records';
import { addBilling, addLocation, addUser, addZone } from './add';
import type { Seeds } from './start';

/** The users that tests can sign in as, each with a first zone. */
export interface People {
  cafe: User;
  brand: User;
  oldTown: User; // a location of the brand
  reseller: User;
  support: User;
  newcomer: User;
}

/**
 * City and country are fixed, so this works for Hamburg addresses only; callers pass just the
 * postcode as `zip_city`.
 */
export const address = (
  street_house: string,
  zip_city: string,
  lat: number,
  lng: number,
): CompanyAddress => ({
  street_house,
  zip_city,
  city: 'Hamburg',
  country: 'DE',
  lat,
  lng,
});

/** Permissions that the brand's locations don't have. */
const KEPT: Permission[] = [
  'station:delete',
  'playlist:delete',
  'zone:create',
  'zone:delete',
  'playlist:explicit:override',
  'track:explicit:play',
  'track:explicit:override',
];
/**
 * Works by exclusion: a permission newly added to ALL_PERMISSIONS goes to the brand's locations
 * unless it is listed in KEPT as well. Users get copies of this array, so changing one user's
 * permissions leaves the others alone.
 */
const LOCATION_PERMISSIONS = ALL_PERMISSIONS.filter(permission => !KEPT.includes(permission));

export function addPeople(seeds: Seeds): People {
  const cafe = addUser(
    seeds,
    {
      email: 'clara@cafe-velmira.example',
      first_name: 'Clara',
      last_name: 'Moreau',
      company_name: 'Café Velmira',
      company_address: address('Lindenhof 12', '20459', 53.548, 9.979),
      business_type: 'cafe',
      sub_business_type: 'bakery',
      role: 'location',
    },
    { seed: 'location' },
  );
  // addCafeLife later picks the café's first zone and gives it music, so this one has to stay the
  // first.
  addZone(seeds, cafe, cafe, { name: 'Shop floor', description: 'Counter and window tables' });

  const brand = addUser(
    seeds,
    {
      email: 'anna@velmira.example',
      first_name: 'Anna',
      last_name: 'Holmgren',
      company_name: 'Velmira Group',
      company_address: address('Speicherkai 3', '20457', 53.544, 9.997),
      brandName: 'Velmira',
      business_type: 'cafe',
      role: 'brand-admin',
    },
    { seed: 'brand-admin', locationPermissions: [...LOCATION_PERMISSIONS] },
  );
  addLocation(seeds, brand, brand, 'Head office');
  addZone(seeds, brand, brand, { name: 'Tasting room' });

  // The only location here that gets a `seed`; those added by the other seeds leave it out.
  const oldTown = addBrandLocation(seeds, brand, 'Velmira Old Town', 'oldtown', ['Marek', 'Dvorsky'], {
    seed: 'location-admin',
    description: 'The first one, since 2009',
    company_address: address('Krämergasse 8', '20457', 53.5476, 9.9905),
  });
  addZone(seeds, brand, oldTown, { name: 'Shop floor' });

  // The empty `clients` list matters: addCustomers pushes into it and would silently add nothing
  // if it were missing. The same goes for support.
  const reseller = addUser(
    seeds,
    {
      email: 'ines@castellan.example',
      first_name: 'Ines',
      last_name: 'Castellan',
      company_name: 'Castellan Sound',
      business_type: 'retail',
      role: 'brand-admin',
    },
    { seed: 'reseller', clients: [] },
  );
  addLocation(seeds, reseller, reseller);
  addZone(seeds, reseller, reseller, { name: 'Showroom' });

  const support = addUser(
    seeds,
    {
      email: 'support@orvalia.example',
      first_name: 'Jonas',
      last_name: 'Reuter',
      company_name: 'Orvalia Support',
      business_type: 'office',
      role: 'brand-admin',
    },
    { seed: 'super-admin', isSuperAdmin: true, clients: [] },
  );
  addLocation(seeds, support, support);
  addZone(seeds, support, support, { name: 'Listening room' });

  // A new user without any details, for whom the tours open by themselves.
  const newcomer = addUser(
    seeds,
    {
      email: 'hello@new.example',
      subscriptionState: 'TRIAL',
      first_name: 'Robin',
      last_name: 'Ferrand',
      role: 'location',
      productTours: {},
    },
    { seed: 'new' },
  );
  addZone(seeds, newcomer, newcomer, { name: 'Main room' });

  // Old Town is not among the payers, as it belongs to the brand.
  for (const payer of [cafe, brand, reseller, support, newcomer]) addBilling(seeds, payer, {});
  return { cafe, brand, oldTown, reseller, support, newcomer };
}

/**
 * Creates the user first and then its location entry under the brand. `description` is split off
 * for that entry, and `seed` goes to the account data, so neither ends up among the user's fields.
 */
export function addBrandLocation(
  seeds: Seeds,
  brand: User,
  company_name: string,
  mailbox: string,
  [first_name, last_name]: [string, string],
  { seed, description, ...more }: Partial<User> & { seed?: 'location-admin'; description?: string } = {},
): User {
  // The email joins `mailbox` to whatever follows the last @ in the brand's address. `more` is
  // spread last, so a caller can override any default above it, even role and permissions. Without
  // a `seed`, the spread adds no key at all, rather than one that is undefined.
  const account = addUser(
    seeds,
    {
      email: `${mailbox}@${brand.email.replace(/.*@/, '')}`,
      first_name,
      last_name,
      company_name,
      brandName: brand.brandName,
      business_type: brand.business_type,
      role: 'location-admin',
      permissions: [...LOCATION_PERMISSIONS],
      ...more,
    },
    { brandId: brand.id, ...(seed && { seed }) },
  );
  addLocation(seeds, brand, account, description);
  return account;
}
