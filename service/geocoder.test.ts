import { expect, it } from 'vitest';
import { geocode } from './geocoder';
import type { OpenRequest } from './http/request';
import { makeWorld } from './worlds';

const world = makeWorld({ world: 'demo', seed: 1, now: 0 });
const look = (query: string) => geocode({ world, query: new URLSearchParams(query) } as OpenRequest).features;

it.each([
  { typed: 'krämergasse 8', type: 'house', street: 'Krämergasse', postcode: '20457', city: 'Hamburg' },
  { typed: 'Rue des Ceris 12 lyon', type: 'house', street: 'Rue des Cerisiers', housenumber: '12' },
  {
    typed: 'lindengasse graz',
    type: 'street',
    name: 'Lindengasse',
    countrycode: 'AT',
    country: 'Österreich',
  },
  { typed: 'Hambu', type: 'city', name: 'Hamburg' },
])('finds "$typed"', ({ typed, ...properties }) => {
  const [first] = look(`q=${typed}&limit=5&lang=de`);
  expect(first).toMatchObject({
    properties,
    geometry: { coordinates: [expect.any(Number), expect.any(Number)] },
  });
});

it('returns at most "limit" addresses, and refuses unknown parameters', () => {
  expect(look('q=linden&limit=5')).toHaveLength(5);
  expect(look('q=nowhere at all')).toEqual([]);
  for (const query of ['limit=5', 'q=linden&lang=cs', 'q=linden&country=DE'])
    expect(() => look(query)).toThrow('400');
});
