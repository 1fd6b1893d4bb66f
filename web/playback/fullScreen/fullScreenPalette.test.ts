import { expect, it } from 'vitest';
import { buildFullScreenPalette } from './fullScreenPalette';

it.each([
  { name: 'the strongest colour', colors: ['#808080', '#ff8080', '#99aaaa'], accent: '#ff8080' },
  { name: 'a lighter one when it is dark', colors: ['#330000'], accent: '#700000' },
  { name: 'our own when there is only grey', colors: ['#000000'], accent: '#ff6259' },
  { name: 'our own when nothing is a colour', colors: ['', 'cover.png'], accent: '#ff6259' },
])('marks what is touched with $name', ({ colors, accent }) => {
  expect(buildFullScreenPalette(colors).accent).toBe(accent);
});

it('goes through the cover colours from light to dark', () => {
  const { stops } = buildFullScreenPalette(['#336699', 'no colour', '#993333']);
  expect(stops).toHaveLength(8);
  // In the first stop lightness 40 becomes 58. In the last one it becomes 26, and saturation 50 becomes 42.
  expect([stops[0], stops[7]]).toEqual(['#5e94c9', '#5e2626']);
});
