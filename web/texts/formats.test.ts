import { afterEach, expect, it, vi } from 'vitest';
import { formatDate, formatDay, formatNumber, formatSongs, getDayPattern, quote } from './formats';
import { changeInterfaceLanguage, startTexts } from './language';

afterEach(() => vi.unstubAllEnvs());

it('numbers and dates follow the language', async () => {
  startTexts();
  const shown = () => [
    formatNumber(1234.5, { style: 'currency', currency: 'EUR' }),
    formatDate('2026-12-19T12:00:00Z', { dateStyle: 'long', timeZone: 'UTC' }),
  ];
  expect(shown()).toEqual(['€1,234.50', 'December 19, 2026']);
  await changeInterfaceLanguage('de');
  expect(shown()).toEqual(['1.234,50\u00a0€', '19. Dezember 2026']);
});

it.each([
  { language: 'en', songs: '0 songs, 1 song, 2 songs, 5 songs', rest: '“jazz” MM/DD' },
  { language: 'fr', songs: '0 titre, 1 titre, 2 titres, 5 titres', rest: '«\u00a0jazz\u00a0» DD/MM/YYYY' },
  { language: 'cs', songs: '0 skladeb, 1 skladba, 2 skladby, 5 skladeb', rest: '„jazz“ DD.MM.YYYY' },
])('plurals, quotation marks and dates are right in "$language"', async ({ language, songs, rest }) => {
  startTexts();
  await changeInterfaceLanguage(language);
  expect([0, 1, 2, 5].map(formatSongs).join(', ')).toBe(songs);
  expect(`${quote('jazz')} ${getDayPattern('MM/DD')}`).toBe(rest);
});

it.each([
  { languages: ['en-US'], shown: '12/5/2026' },
  { languages: ['de-AT', 'en-GB'], shown: '05/12/2026' },
  { languages: [], shown: '12/5/2026' },
])('formats dates for readers of $languages, without a shift by the time zone', ({ languages, shown }) => {
  startTexts();
  vi.stubGlobal('navigator', { languages });
  vi.stubEnv('TZ', 'America/New_York');
  expect([formatDay('2026-12-05'), formatDay('2026-12-06T02:00:00Z')]).toEqual([shown, shown]);
});
