import { expect, it } from 'vitest';
import { buildFullScreenPalette } from './fullScreenPalette';

it.each([
  { name: 'the most saturated colour', colors: ['#808080', '#ff8080', '#99aaaa'], accent: '#ff8080' },
  { name: 'a lighter one if that is dark', colors: ['#330000'], accent: '#700000' },
  { name: 'our own if there is only grey', colors: ['#000000'], accent: '#ff6259' },
  { name: 'our own if there is no valid colour', colors: ['', 'cover.png'], accent: '#ff6259' },
])('the accent is $name', ({ colors, accent }) => {
  expect(buildFullScreenPalette(colors).accent).toBe(accent);
});

it('the background goes from light to dark through the colours of the cover', () => {
  const { stops } = buildFullScreenPalette(['#336699', 'no colour', '#993333']);
  expect(stops).toHaveLength(8);
  // Both colours have lightness 40 and saturation 50. The first stop of the gradient is lighter (58), the last one is
  // darker (26) and less saturated (42).
  expect([stops[0], stops[7]]).toEqual(['#5e94c9', '#5e2626']);
});
