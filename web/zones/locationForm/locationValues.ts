import type { LocationChanges, LocationRecord, NewLocation } from '../../core/locations/locationTypes';

/** What the form holds. */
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
  location_lat?: number | string | null;
  location_lng?: number | string | null;
};

export function toLocationValues({
  location_name,
  description = '',
  company_address = {},
}: LocationRecord): LocationValues {
  return {
    location_name,
    location_description: description,
    location_address: company_address.street_house,
    location_city: company_address.city,
    location_code: company_address.zip_city,
    location_country: company_address.country,
    location_lat: company_address.lat,
    location_lng: company_address.lng,
  };
}

/** A text that was emptied is sent, or the old one would stay. */
export const toLocationChanges = (values: LocationValues): LocationChanges => ({
  location_name: values.location_name,
  description: values.location_description,
  company_address: {
    street_house: values.location_address,
    city: values.location_city,
    zip_city: values.location_code,
    country: values.location_country,
    lat: values.location_lat ?? undefined,
    lng: values.location_lng ?? undefined,
  },
});

const withoutEmpty = <T extends object>(record: T): T => {
  const filled = Object.entries(record).filter(([, value]) => value !== undefined && value !== '');
  return Object.fromEntries(filled) as T;
};

/** Its account needs a person's name, and gets the location's. */
export function toNewLocation(values: LocationValues): NewLocation {
  const { company_address, ...changes } = toLocationChanges(values);
  return {
    ...withoutEmpty(changes),
    company_address: withoutEmpty(company_address),
    email: values.location_email ?? '',
    password: values.location_password ?? '',
    accept_receive_info: true,
    accept_tos: true,
    first_name: values.location_name,
    last_name: values.location_name,
  };
}
