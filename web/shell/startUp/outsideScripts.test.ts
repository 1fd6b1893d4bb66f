// @vitest-environment happy-dom
import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import { startOutsideScripts } from './outsideScripts';

vi.mock('../../core/config', async original => {
  const config = await original<typeof import('../../core/config')>();
  return { ...config, AppConfig: { ...config.AppConfig, RECORDING_ID: 'site' } };
});

beforeAll(startOutsideScripts);
afterEach(() => void vi.useRealTimers());

it.each([
  { host: 'localhost', scripts: [] },
  { host: 'play.example', scripts: ['https://www.clarity.ms/tag/site'] },
])('loads $scripts at $host', ({ host, scripts }) => {
  vi.useFakeTimers();
  vi.stubGlobal('location', new URL(`https://${host}/`));
  const added = vi.spyOn(document.head, 'append').mockImplementation(() => {});
  dispatchEvent(new Event('load'));
  vi.runAllTimers();
  const elements = added.mock.calls.flat();
  expect(elements.flatMap(each => (each instanceof HTMLScriptElement ? each.src : []))).toEqual(scripts);
  // The script calls this function when it has loaded.
  expect('clarity' in window).toBe(scripts.length > 0);
});
