import { expect, it } from 'vitest';
import { formatDate, formatNumber } from './formats';
import { changeInterfaceLanguage, startTexts } from './language';

it('numbers and dates follow the interface language', async () => {
  startTexts();
  const shown = () => [
    formatNumber(1234.5, { style: 'currency', currency: 'EUR' }),
    formatDate('2026-12-19T12:00:00Z', { dateStyle: 'long', timeZone: 'UTC' }),
  ];
  expect(shown()).toEqual(['€1,234.50', 'December 19, 2026']);
  await changeInterfaceLanguage('de');
  expect(shown()).toEqual(['1.234,50\u00a0€', '19. Dezember 2026']);
});
