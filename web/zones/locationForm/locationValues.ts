/*
 * Translates between the flat fields of the location form and the records of the service, which
 * keep the address in an object of its own. A loaded location and a chosen suggestion are
 * flattened by the same function. For a save the fields are read back, either as a complete
 * account or as the changes to an existing location.
 */
import type { CompanyAddress } from '../../core/locations/addressTypes';
import type { LocationChanges, LocationRecord, NewLocation } from '../../core/locations/locationTypes';
import { pickEdits } from '../../core/requests/edits';

/** The fields of the form. */
export type LocationValues = {
  location_name: string;
  location_description?: string;
  location_email?: string;
  location_password?: string;
  location_password_confirm?: string;
  location_address?: string;
  location_city?: string;
  location_code?: string;
  location_country?: string;
  /**
   * Coordinates stay as they were served, so '9.9' is sent back as text.
   */
  location_lat?: number | string | null;
  location_lng?: number | string | null;
};

/**
 * A suggestion without a postcode carries '', which replaces the code of the previous address.
 */
export const toAddressValues = (address: CompanyAddress = {}) => ({
  location_address: address.street_house,
  location_city: address.city,
  location_code: address.zip_city,
  location_country: address.country,
  location_lat: address.lat,
  location_lng: address.lng,
});

export const toLocationValues = (location: LocationRecord): LocationValues => ({
  location_name: location.location_name,
  location_description: location.description,
  ...toAddressValues(location.company_address),
});

const readDetails = (values: LocationValues) => ({
  location_name: values.location_name,
  description: values.location_description,
});

const readAddress = (values: LocationValues): CompanyAddress => ({
  street_house: values.location_address,
  city: values.location_city,
  zip_city: values.location_code,
  country: values.location_country,
  lat: values.location_lat,
  lng: values.location_lng,
});

/**
 * Drops undefined, null and '', but keeps 0, which is a valid coordinate.
 */
const withoutEmpty = <T extends object>(record: T): T =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => (value ?? '') !== '')) as T;

/** Returns the fields that were changed. An address is sent as a whole, and an emptied field as '', which clears it. */
export function toLocationChanges(opened: LocationValues, edited: LocationValues): Partial<LocationChanges> {
  const address = readAddress(edited);
  // `moved` is spread last below, because `withoutEmpty` drops emptied fields: if the city
  // 'Hamburg' was deleted, `moved` brings it back as ''.
  const moved = pickEdits(readAddress(opened), address);
  return {
    ...pickEdits(readDetails(opened), readDetails(edited)),
    ...(Object.keys(moved).length > 0 && { company_address: { ...withoutEmpty(address), ...moved } }),
  };
}

/** The account of a location needs the name of a person: it gets the location's name. */
export const toNewLocation = (values: LocationValues): NewLocation => ({
  ...withoutEmpty(readDetails(values)),
  company_address: withoutEmpty(readAddress(values)),
  email: values.location_email ?? '',
  password: values.location_password ?? '',
  accept_receive_info: true,
  accept_tos: true,
  first_name: values.location_name,
  last_name: values.location_name,
});
