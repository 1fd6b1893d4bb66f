// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import i18next from 'i18next';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { beforeAll, expect, it } from 'vitest';
import { changeInterfaceLanguage, startTexts } from '../texts/language';
import { patchUser } from './auth/authActions';
import type { LabelPreferences } from './auth/authTypes';
import { useLabelPreferences } from './labels';
import { createTestStore } from './store/testStore';

beforeAll(() => {
  startTexts();
  i18next.addResourceBundle('en', 'locations', {
    'Add {{zone}}': 'Add {{zone}}',
    Members: 'All {{locations}}',
    Members_team: 'Everybody in your {{locations}}',
  });
});

function useWords(labelPreferences: LabelPreferences | undefined) {
  const user = { id: 'u1', email: '', role: 'location' as const, labelPreferences };
  const { store } = createTestStore({ state: { auth: { user } } });
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  return { store, hook: renderHook(useLabelPreferences, { wrapper }) };
}

it("inserts the account's words into texts, unless the caller passes others", () => {
  const { result } = useWords({ zone: 'Device', location: 'team' } as unknown as LabelPreferences).hook;
  const { tLabel, tLocationLabel, zoneLabelCapitalized, locationPhraseOptions } = result.current;
  expect(zoneLabelCapitalized).toBe('Device');
  expect(tLabel('Add {{zone}}')).toBe('Add device');
  expect(tLabel('Add {{zone}}', { zone: 'Lobby' })).toBe('Add Lobby');
  expect(tLabel('Current zone')).toBe('Device in use');
  expect([tLabel('Members'), tLocationLabel('Members')]).toEqual(['All teams', 'Everybody in your teams']);
  expect(locationPhraseOptions).toEqual({ location: 'Team', locations: 'teams', context: 'team' });
});

it.each(['constructor', '__proto__', 'shop'])('uses the default word for the unknown word "%s"', word => {
  const { result } = useWords({ zone: word, location: word } as unknown as LabelPreferences).hook;
  expect([result.current.zoneLabelPlural, result.current.locationLabelPlural]).toEqual([
    'zones',
    'locations',
  ]);
});

it.each([
  { language: 'de', device: 'Gerät', plural: 'Geräte' },
  { language: 'fr', device: 'appareil', plural: 'appareils' },
])('capitalizes nouns within a sentence as usual in "$language"', async ({ language, device, plural }) => {
  await changeInterfaceLanguage(language);
  const { zoneLabelPlural, zonePhraseOptions } = useWords({ zone: 'device' }).hook.result.current;
  expect([zonePhraseOptions.zone, zoneLabelPlural]).toEqual([device, plural]);
  await changeInterfaceLanguage('en');
});

it("returns the same object until the account's words change", () => {
  const { store, hook } = useWords(undefined);
  const before = hook.result.current;
  expect([before.zoneLabelPlural, before.locationLabelPlural]).toEqual(['zones', 'locations']);
  act(() => void store.dispatch(patchUser({ email: 'new@example.com' })));
  hook.rerender();
  expect(hook.result.current).toBe(before);
  act(() => void store.dispatch(patchUser({ labelPreferences: { zone: 'user' } })));
  expect(hook.result.current.zoneLabelPlural).toBe('users');
});
