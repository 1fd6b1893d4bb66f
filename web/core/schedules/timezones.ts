import type { CompanyAddress } from '../locations/addressTypes';
import { LANGUAGE_OPTIONS } from '../../texts/languages';
import { loadModule } from '../../texts/loadModule';
import { searchable } from '../comparable';

/** Common country names that `Intl.DisplayNames` doesn't know, without accents. */
const COUNTRY_ALIASES: Record<string, string> = {
  'czech republic': 'CZ',
  'ceska republika': 'CZ',
  'tschechische republik': 'CZ',
  'republique tcheque': 'CZ',
  'republica checa': 'CZ',
  'repubblica ceca': 'CZ',
  'tsjechische republiek': 'CZ',
  'tjeckiska republiken': 'CZ',
  'great britain': 'GB',
  england: 'GB',
  holland: 'NL',
};

/** Used instead of the browser's list of time zones, which for Germany also contains that of an enclave. */
const COUNTRY_TIMEZONE_OVERRIDES: Record<string, string> = {
  re: 'Indian/Reunion',
  yt: 'Indian/Mayotte',
  gp: 'America/Guadeloupe',
  de: 'Europe/Berlin',
};

export function getBrowserTimezone(): string {
  try {
    return Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC';
  } catch {
    return 'UTC';
  }
}

/** Returns the IANA name of the time zone at a point; may throw. */
let lookUpPoint: ((lat: number, lng: number) => string) | undefined;
let map: Promise<void> | undefined;

/** Loads the data that `lookUpPoint` needs. Without it, only the country of an address decides about its time zone. */
export const loadTimezoneMap = () =>
  (map ??= loadModule(() => import('@photostructure/tz-lookup')).then(
    ({ default: lookUp }) => {
      lookUpPoint = lookUp;
    },
    () => {
      map = undefined;
    },
  ));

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

/** Cached, because selectors call this after every change of the state. */
function lookUpCountry(country: string): string | null {
  const name = searchable(country);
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

/** Older browsers have `timeZones` instead of `getTimeZones()`. */
type LocaleZones = { getTimeZones?: () => string[] | undefined; timeZones?: string[] };

function listCountryTimezones(code: string): string[] {
  const locale: Intl.Locale & LocaleZones = new Intl.Locale(`und-${code}`);
  return locale.getTimeZones?.() ?? locale.timeZones ?? [];
}

let countries: Map<string, string> | undefined;

/** Country codes by name, in all languages of the page. */
function listCountries(): Map<string, string> {
  if (countries) return countries;
  countries = new Map();
  const letters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
  const codes = letters
    .flatMap(first => letters.map(second => first + second))
    // Leaves out former countries, which often have the name of a current one.
    .filter(code => new Intl.Locale(`und-${code}`).region === code);
  for (const { value: language } of LANGUAGE_OPTIONS) {
    const names = new Intl.DisplayNames([language], { type: 'region', fallback: 'none' });
    for (const code of codes) {
      const name = names.of(code);
      if (name) countries.set(searchable(name), code);
    }
  }
  return countries;
}

export function listTimezones(): string[] {
  const supported = Intl.supportedValuesOf?.('timeZone') ?? [];
  if (supported.length > 0) return supported;
  return [...new Set([...listCountries().values()].flatMap(listCountryTimezones))].sort();
}
