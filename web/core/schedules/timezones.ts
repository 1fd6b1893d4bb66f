import type { CompanyAddress } from '../locations/locationTypes';

/** Gives the IANA name of the time zone at a point; may throw. */
export type PointLookup = (lat: number, lng: number) => string | null | undefined;

/** Names that people write, in their own language or for parts of a country with a clock of their own. */
const COUNTRY_ALIASES: Record<string, string> = {
  deutschland: 'DE',
  germany: 'DE',
  reunion: 'RE',
  réunion: 'RE',
  mayotte: 'YT',
  guadeloupe: 'GP',
  martinique: 'MQ',
  'french guiana': 'GF',
  'guyane française': 'GF',
  'new caledonia': 'NC',
  'nouvelle-calédonie': 'NC',
  'french polynesia': 'PF',
  'polynésie française': 'PF',
  mauritius: 'MU',
  seychelles: 'SC',
  france: 'FR',
  españa: 'ES',
  spain: 'ES',
  italia: 'IT',
  italy: 'IT',
  belgie: 'BE',
  belgique: 'BE',
  belgium: 'BE',
  schweiz: 'CH',
  suisse: 'CH',
  switzerland: 'CH',
  osterreich: 'AT',
  österreich: 'AT',
  austria: 'AT',
  nederland: 'NL',
  netherlands: 'NL',
  'united kingdom': 'GB',
  'great britain': 'GB',
  england: 'GB',
};

/** Fixed, whatever the country table says: Germany's has an enclave with a zone of its own. */
const COUNTRY_TIMEZONE_OVERRIDES: Record<string, string> = {
  re: 'Indian/Reunion',
  yt: 'Indian/Mayotte',
  gp: 'America/Guadeloupe',
  de: 'Europe/Berlin',
};

const normalise = (name: string) => name.trim().toLowerCase().normalize('NFC');

export function getBrowserTimezone(): string {
  try {
    return Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC';
  } catch {
    return 'UTC';
  }
}

let lookUpPoint: PointLookup | undefined;

/** The map of the world's time zones is large, so it is loaded after the start, or not at all. */
export function registerPointLookup(lookup: PointLookup): void {
  lookUpPoint = lookup;
}

export function lookupTimezoneFromAddress(address: CompanyAddress | null | undefined): string | null {
  if (!address) return null;
  return lookUpCoordinates(address) ?? lookUpCountry(address.country ?? '');
}

function lookUpCoordinates({ lat, lng }: CompanyAddress): string | null {
  const [latitude, longitude] = [lat, lng].map(value =>
    value == null || value === '' ? NaN : Number(value),
  );
  if (!lookUpPoint || !Number.isFinite(latitude) || !Number.isFinite(longitude)) return null;
  try {
    return lookUpPoint(Number(latitude), Number(longitude)) || null;
  } catch {
    return null;
  }
}

const foundByCountry = new Map<string, string | null>();

/** Selectors ask on every change of the state, so answers are kept. */
function lookUpCountry(country: string): string | null {
  const name = normalise(country);
  let found = foundByCountry.get(name);
  if (found === undefined) {
    const code = COUNTRY_ALIASES[name] ?? (/^[a-z]{2}$/.test(name) ? name : listCountries().get(name));
    found = code ? findOnlyTimezone(code) : null;
    foundByCountry.set(name, found);
  }
  return found;
}

function findOnlyTimezone(code: string): string | null {
  const override = COUNTRY_TIMEZONE_OVERRIDES[code.toLowerCase()];
  if (override) return override;
  const [only, ...others] = listCountryTimezones(code);
  return only && others.length === 0 ? only : null;
}

// Browsers know the countries and their time zones: no table has to be shipped.

/** Older browsers offer the list as a property. */
type LocaleZones = { getTimeZones?: () => string[] | undefined; timeZones?: string[] };

function listCountryTimezones(code: string): string[] {
  const locale: Intl.Locale & LocaleZones = new Intl.Locale(`und-${code}`);
  return locale.getTimeZones?.() ?? locale.timeZones ?? [];
}

let countries: Map<string, string> | undefined;

/** English names to codes. */
function listCountries(): Map<string, string> {
  if (countries) return countries;
  countries = new Map();
  const names = new Intl.DisplayNames(['en'], { type: 'region', fallback: 'none' });
  const letters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
  for (const code of letters.flatMap(first => letters.map(second => first + second))) {
    const name = names.of(code);
    if (name) countries.set(normalise(name), code);
  }
  return countries;
}

export function listTimezones(): string[] {
  const supported = Intl.supportedValuesOf?.('timeZone') ?? [];
  if (supported.length > 0) return supported;
  return [...new Set([...listCountries().values()].flatMap(listCountryTimezones))].sort();
}
