import i18next from 'i18next';
import { expect, it } from 'vitest';
import nouns from './cs/nouns.json';
import { changeInterfaceLanguage, startTexts } from './language';

startTexts();
await changeInterfaceLanguage('cs');

it.each([
  [{ zone: 'zóna' }, 'Smazat {{zone, acc}}', 'Smazat zónu'],
  [{ zones: 'zóny' }, 'Ve všech {{zones, loc}}', 'Ve všech zónách'],
  [{ zone: 'zařízení' }, 'Za {{zone, ins}}', 'Za zařízením'],
  [{ zones: 'zařízení' }, 'Za {{zones, ins}}', 'Za zařízeními'],
  [{ zones: 'zařízení', count: 1 }, 'Za {{count}} {{zones, ins}}', 'Za 1 zařízením'],
  [{ zone: 'Bar 2.OG' }, 'Přepnuto na {{zone, acc}}', 'Přepnuto na Bar 2.OG'],
  [{ zone: 'constructor' }, 'Přepnuto na {{zone, acc}}', 'Přepnuto na constructor'],
])('with %j "%s" becomes "%s"', (words, text, read) => {
  expect(i18next.t('', { defaultValue: text, ...words })).toBe(read);
});

it("has all forms of the account's words", () => {
  const shown = (keys: string[]) =>
    keys.map(key => i18next.t(key, { ns: 'locations' }).toLocaleLowerCase('cs')).sort();
  expect(Object.keys(nouns.one).sort()).toEqual(shown(['Zone', 'Device', 'User', 'Location', 'Team']));
  expect(Object.keys(nouns.many).sort()).toEqual(shown(['Zones', 'Devices', 'Users', 'Locations', 'Teams']));
});

it('capitalizes the first word of a sentence', () => {
  const words = { zone: 'zóna', location: 'lokalita' };
  expect(i18next.t('zoneDescription', { ns: 'locations', ...words })).toMatch(/^Zóna je .* v rámci lokality/);
});
