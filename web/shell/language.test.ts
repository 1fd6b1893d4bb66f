// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { AppConfig } from '../core/config';
import { createTestStore } from '../core/store/testStore';
import { proposeLanguage, rememberLanguageChoice } from './language';

beforeEach(() => {
  localStorage.clear();
  Object.assign(AppConfig, { GEO_URL_1: 'http://geo.example/api/1', GEO_URL_2: 'http://geo.example/api/2' });
});

const speak = (...languages: string[]) => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue(languages[0] ?? '');
  vi.spyOn(navigator, 'languages', 'get').mockReturnValue(languages);
};

it.each([
  { browser: ['fr-CA', 'en-US'], asked: 0, language: 'fr' },
  { browser: ['en-US', 'de'], asked: 0, language: 'en' },
  { browser: ['pt-BR'], first: { country_code: 'CH' }, asked: 1, language: 'de' },
  { browser: ['pt-BR'], first: { country_code: 'BR' }, asked: 1, language: 'en' },
  { browser: ['pt-BR'], second: { countryCode: 'mx' }, asked: 2, language: 'es' },
  { browser: ['pt-BR'], asked: 2, language: 'en' },
])(
  'selects "$language" for the languages $browser and the country $first$second',
  async ({ browser, first, second, asked, language }) => {
    speak(...browser);
    const answers = { ...(first && { 'GET /1': first }), ...(second && { 'GET /2': second }) };
    const { store, requests } = createTestStore({ answers });
    store.dispatch(proposeLanguage(new AbortController().signal));
    await vi.waitFor(() => {
      expect(requests).toHaveLength(asked);
      expect(store.getState().language.language).toBe(language);
    });
  },
);

it('keeps a language that the user has selected', () => {
  speak('de');
  rememberLanguageChoice();
  const { store } = createTestStore();
  store.dispatch(proposeLanguage(new AbortController().signal));
  expect(store.getState().language.language).toBe('en');
});
