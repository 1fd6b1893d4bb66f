/*
 * Checks `findAddresses` against a fake address service: which places become addresses, how these
 * are put together, and which query goes out.
 */
import { expect, it } from 'vitest';
import { AppConfig } from '../../core/config';
import { fakeService } from '../../core/store/testStore';
import { findAddresses } from './addressLookup';

const place = (properties: object, coordinates?: number[]) => ({ geometry: { coordinates }, properties });

// Three of five places remain. 'Hamburg' has a name but no street or city, and 'Nowhere' has no
// coordinates. The second 'Kai' has no street either, but its city lets the name stand in, and its
// longitude 0 counts as a coordinate.
it('returns addresses, and leaves out places without street or coordinates', async () => {
  Object.assign(AppConfig, { ADDRESS_LOOKUP_URL: 'http://geo.test/addresses', ADDRESS_LOOKUP_KEY: 'k' });
  const { requests } = fakeService({
    'GET /addresses': {
      features: [
        place({ street: 'Kai', housenumber: '8', postcode: '20457', city: 'Hamburg' }, [9.99, 53.54]),
        place({ street: 'Rue Haute', housenumber: '2', city: 'Lyon', countrycode: 'FR' }, [4.8, 45.7]),
        place({ name: 'Kai', city: 'Hamburg', country: 'Deutschland' }, [0, 53.55]),
        place({ name: 'Hamburg', country: 'Deutschland' }, [10, 53.55]),
        place({ street: 'Nowhere' }),
      ],
    },
  });
  const find = (language: string) => findAddresses('kai & co', language, new AbortController().signal);
  expect(await find('de')).toEqual([
    { street_house: 'Kai 8', city: 'Hamburg', zip_city: '20457', country: '', lat: 53.54, lng: 9.99 },
    { street_house: '2 Rue Haute', city: 'Lyon', zip_city: '', country: '', lat: 45.7, lng: 4.8 },
    { street_house: 'Kai', city: 'Hamburg', zip_city: '', country: 'Deutschland', lat: 53.55, lng: 0 },
  ]);
  // Czech isn't among the accepted languages, so 'default' is sent.
  await find('cs');
  expect(requests.map(({ query }) => Object.fromEntries(query))).toEqual([
    { q: 'kai & co', limit: '5', lang: 'de', key: 'k' },
    { q: 'kai & co', limit: '5', lang: 'default', key: 'k' },
  ]);
});
