import { REGIONS } from './data/towns';
import type { OpenRequest } from './http/request';
import { refuse } from './http/refusal';
import { hashText } from './random';
import type { World } from './world';

/** An address in Photon's format: the name of a street or town is in `name`, not in `street` or `city`. */
interface Properties {
  type: 'house' | 'street' | 'city';
  name?: string;
  housenumber?: string;
  street?: string;
  postcode: string;
  city?: string;
  countrycode: string;
}

interface Place {
  words: string[]; // the search terms that find it
  properties: Properties;
  lat: number;
  lng: number;
}

const LANGUAGES = ['default', 'en', 'de', 'fr', 'it'];

const wordsOf = (text: string) =>
  text
    .toLowerCase()
    .replaceAll('ß', 'ss')
    .normalize('NFD')
    .replaceAll(/\p{M}/gu, '')
    .split(/[^\p{L}\d]+/u)
    .filter(Boolean);

function makePlace(properties: Properties, lat: number, lng: number): Place {
  const { type: _, ...texts } = properties;
  return { words: wordsOf(Object.values(texts).join(' ')), properties, lat, lng };
}

/** An offset of up to 2 km from the centre of the town, always the same for the same name. */
const shift = (name: string) => ((hashText(name) % 1000) - 500) / 25_000;

let known: Place[] | undefined;

const makePlaces = () =>
  REGIONS.flatMap(({ towns, forms, names }) => {
    const streets = names.split(' ').flatMap(name => forms.split(', ').map(form => form.replace('*', name)));
    return towns.split('; ').flatMap(town => {
      const [city = '', countrycode = '', postcode = '', lat, lng] = town.split(' ');
      const [middle, across] = [Number(lat), Number(lng)];
      return [
        makePlace({ type: 'city', name: city, postcode, countrycode }, middle, across),
        ...streets.map(name =>
          makePlace(
            { type: 'street', name, postcode, city, countrycode },
            middle + shift(name + city),
            across + shift(city + name),
          ),
        ),
      ];
    });
  });

/** The addresses of users and locations. */
const ownPlaces = ({ users }: World) =>
  [...users.values()].flatMap(({ company_address: address }) => {
    const [, street, housenumber] = /^(.+) (\d+\w?)$/.exec(address?.street_house ?? '') ?? [];
    const { zip_city: postcode = '', city, country: countrycode = '', lat, lng } = address ?? {};
    // Users can type anything into these fields.
    if (!street || !lat || !/^[A-Z]{2}$/.test(countrycode)) return [];
    const properties: Properties = { type: 'house', street, housenumber, postcode, city, countrycode };
    return makePlace(properties, Number(lat), Number(lng));
  });

const isNumber = (word: string) => /^\d{1,4}[a-z]?$/.test(word);

/**
 * Each search term has to be the beginning of one of the place's words. For a street, one term may also be a house
 * number.
 */
function find({ words, properties, lat, lng }: Place, wanted: string[]) {
  const left = wanted.filter(word => !words.some(known => known.startsWith(word)));
  if (left.length === 0) return { properties, lat, lng };
  const [housenumber = ''] = left;
  if (left.length > 1 || properties.type !== 'street' || !isNumber(housenumber)) return [];
  const { name: street, ...rest } = properties;
  const house: Properties = { ...rest, type: 'house', street, housenumber };
  return { properties: house, lat: lat + parseInt(housenumber) / 100_000, lng };
}

/** Finds addresses like the Photon geocoder, with the same parameters and response. */
export function geocode({ query, world }: OpenRequest) {
  for (const name of query.keys())
    if (!['q', 'limit', 'lang'].includes(name)) refuse(400, `The look-up knows no "${name}".`);
  const wanted = wordsOf(query.get('q') ?? '');
  if (wanted.length === 0) refuse(400, '"q" is missing.');
  const language = query.get('lang') ?? 'default';
  if (!LANGUAGES.includes(language)) refuse(400, `"lang" must be one of ${LANGUAGES.join(', ')}.`);
  known ??= makePlaces();
  // Towns first, then houses and streets: "Ham" probably means the town.
  const found = [...ownPlaces(world), ...known]
    .flatMap(place => find(place, wanted))
    .toSorted((a, b) => a.properties.type.localeCompare(b.properties.type));
  const countries = new Intl.DisplayNames([language === 'default' ? 'en' : language], { type: 'region' });
  return {
    type: 'FeatureCollection',
    features: found.slice(0, Number(query.get('limit') ?? 15)).map(({ properties, lat, lng }) => ({
      type: 'Feature',
      geometry: { type: 'Point', coordinates: [lng, lat] },
      properties: { ...properties, country: countries.of(properties.countrycode) },
    })),
  };
}
