// @vitest-environment happy-dom
import i18next from 'i18next';
import { expect, it, vi } from 'vitest';
import { createTestStore } from '../../core/store/testStore';
import { startTexts } from '../../texts/language';
import { followLanguage } from './pageLanguage';

const swedish = vi.hoisted(() => ({ load: vi.fn<() => Promise<object>>() }));
vi.mock('../../texts/sv/swedishTexts', () => swedish.load());

it('retries missing translations, and marks the page as English until then', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  startTexts();
  swedish.load.mockRejectedValue(new Error('blocked'));
  followLanguage(createTestStore({ state: { language: { language: 'sv' } } }).store);
  await vi.waitFor(() => expect(warn).toHaveBeenCalledOnce());
  expect(document.documentElement.lang).not.toBe('sv');

  vi.resetModules();
  swedish.load.mockReset().mockResolvedValue({ default: { navbar: { Home: 'Hem' } } });
  vi.advanceTimersByTime(60_000);
  await vi.waitFor(() => expect(i18next.t('Home', { ns: 'navbar' })).toBe('Hem'));
  expect(document.documentElement.lang).toBe('sv');
});
