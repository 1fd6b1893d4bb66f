/*
 * Checks how coordinates are read and how the map is fitted to them. Table rows run from no usable
 * place, over one place, to two places 180 degrees apart, so both limits of the scale are reached.
 */
import { expect, it } from 'vitest';
import { fitMapToLocations, readCoordinates } from './mapView';

const at = (lat: number | string | null, lng: number | string | null) => ({ company_address: { lat, lng } });

it.each([
  { places: 'no place', locations: [], scale: 120, center: [0, 20] },
  { places: 'none with coordinates', locations: [{}, at(null, 9), at('', '')], scale: 120, center: [0, 20] },
  { places: 'one', locations: [at(53.5, 10)], scale: 3000, center: [9.8, 53.5] },
  { places: 'one as texts', locations: [at('0', '0')], scale: 3000, center: [-0.2, 0] },
  { places: 'two', locations: [at(50, 0), at(54, 10)], scale: (800 / 12) * 20, center: [3.8, 52] },
  { places: 'two far apart', locations: [at(0, -90), at(0, 90)], scale: 100, center: [-18.2, 0] },
])('fits the view to $places', ({ locations, scale, center }) => {
  const view = fitMapToLocations(locations);
  expect(view.scale).toBeCloseTo(scale);
  // Rounds to a tenth, because `toEqual` would compare floating-point remainders exactly.
  expect(view.center.map(degrees => Math.round(degrees * 10) / 10)).toEqual(center);
});

it.each([
  [at('53.55', ' 9.9 '), [9.9, 53.55]],
  [at('north', 9), undefined],
])('reads the coordinates of %j', (place, expected) => expect(readCoordinates(place)).toEqual(expected));
