import { AppConfig } from '../../core/config';

/** The fields of the form that a suggestion fills in. */
export type FoundAddress = {
  street_house: string;
  city: string;
  zip_city: string;
  country: string;
  lat: number;
  lng: number;
};

/** A GeoJSON feature. Each property may be missing. */
type ServedPlace = {
  geometry?: { coordinates?: [lng: number, lat: number] };
  properties?: Partial<
    Record<'name' | 'street' | 'housenumber' | 'postcode' | 'city' | 'country' | 'countrycode', string>
  >;
};

/** The address service accepts only these languages, and "default" for local names. */
const LANGUAGES = ['en', 'de', 'fr'];

const NUMBER_COMES_FIRST = ['AU', 'CA', 'FR', 'GB', 'IE', 'IN', 'LU', 'NZ', 'US', 'ZA'];

/** Returns nothing for places without a street or coordinates, such as whole cities. */
function readPlace({ geometry, properties = {} }: ServedPlace): FoundAddress[] {
  const { name = '', housenumber, postcode = '', city = '', country = '', countrycode = '' } = properties;
  const street = properties.street || (city && name);
  const [lng, lat] = geometry?.coordinates ?? [];
  if (!street || lat === undefined || lng === undefined) return [];
  const parts = NUMBER_COMES_FIRST.includes(countrycode) ? [housenumber, street] : [street, housenumber];
  return [{ street_house: parts.filter(Boolean).join(' '), city, zip_city: postcode, country, lat, lng }];
}

/** Returns no addresses if the request fails, because the user can also type one. */
export async function findAddresses(
  text: string,
  language: string,
  signal: AbortSignal,
): Promise<FoundAddress[]> {
  const { ADDRESS_LOOKUP_URL, ADDRESS_LOOKUP_KEY } = AppConfig;
  const query = new URLSearchParams({
    q: text,
    limit: '5',
    lang: LANGUAGES.includes(language) ? language : 'default',
    ...(ADDRESS_LOOKUP_KEY && { key: ADDRESS_LOOKUP_KEY }),
  });
  try {
    const answer = await fetch(`${ADDRESS_LOOKUP_URL}?${query}`, { signal });
    const { features }: { features: ServedPlace[] } = await answer.json();
    return features.flatMap(readPlace);
  } catch {
    return [];
  }
}
