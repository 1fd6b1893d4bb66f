import { expect, it } from 'vitest';
import { matches } from './comparable';

it.each([
  { search: 'peluqueria', texts: ['Belleza & Peluquería'], found: true },
  { search: 'PELUQUERÍA', texts: ['Belleza & Peluqueria'], found: true },
  { search: 'kavarna ', texts: ['Kavárna'], found: true },
  { search: 'strasse', texts: ['Hauptstraße'], found: true },
  { search: 'Łódź', texts: ['lodz'], found: true },
  { search: 'don’t', texts: ["Don't Stop"], found: true },
  { search: 'wohnimmobilien', texts: ['Wohn\u00adimmobilien'], found: true },
  { search: 'chillig/ent', texts: ['Chillig/\u200bEntspannt'], found: true },
  { search: ' Open Air ', texts: [null, 'Late at the open air'], found: true },
  { search: 'open  ', texts: [undefined, 'Closed'], found: false },
  { search: '  ', texts: [], found: true },
])('"$search" in $texts: $found', ({ search, texts, found }) => {
  expect(matches(search, ...texts)).toBe(found);
});
