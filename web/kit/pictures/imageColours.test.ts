// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { TinyColor } from '@ctrl/tinycolor';
import {
  addCacheBusterParam,
  getImageDominantColor,
  getImagePalette,
  getPaletteFromImage,
  makeShades,
} from './imageColours';

const color = (hex: string) => ({ hex: () => hex });
// Vitest moves this call above the imports, so the factory uses `color` only inside functions,
// which run after the constant is set.
vi.mock('colorthief', () => ({
  getColorSync: () => color('#336699'),
  getPaletteSync: () => [color('#ffffff'), color('#102030')],
}));

let asked: string[];
/** Whether the picture at this URL fails to load. */
let refused: (url: string) => boolean;

beforeEach(() => {
  asked = [];
  refused = () => false;
  vi.stubGlobal(
    'Image',
    class {
      onload = () => {};
      onerror = () => {};
      set src(url: string) {
        asked.push(url);
        queueMicrotask(() => (refused(url) ? this.onerror() : this.onload()));
      }
    },
  );
});

it('loads a picture once for several callers', async () => {
  // The results stay in module-level maps that `beforeEach` doesn't empty, so a test that counts
  // requests needs a URL of its own.
  const url = 'https://covers.example/once';
  const colors = await Promise.all([getImageDominantColor(url), getImageDominantColor(url)]);
  expect(colors).toEqual(['#336699', '#336699']);
  expect(asked).toEqual([url]);
});

it('retries with another URL parameter, and again on the next call if that failed too', async () => {
  const url = 'https://covers.example/a?_fs=old';
  refused = () => true;
  await expect(getImageDominantColor(url)).rejects.toBeDefined();
  refused = address => !address.includes('_fs=cors');
  await expect(getImageDominantColor(url)).resolves.toBe('#336699');
  const marked = 'https://covers.example/a?_fs=cors';
  // Both calls ask for the plain URL and then the marked one: the rejected promise left the map,
  // so the second call starts over. `_fs=old` is replaced, not joined by a second `_fs`.
  expect(asked).toEqual([url, marked, url, marked]);
});

it('sends no request without a URL', async () => {
  await expect(getImageDominantColor('')).rejects.toThrow('No picture');
  expect(asked).toEqual([]);
});

it('returns shades of the dominant colour when the palette cannot be read', async () => {
  // The palette is loaded without a retry, so this refusal makes it fail, while the dominant
  // colour still arrives through the marked URL.
  refused = address => !address.includes('_fs=cors');
  const palette = await getImagePalette('https://covers.example/b', 4);
  expect(palette).toEqual(makeShades('#336699', 4));
  expect(palette).toHaveLength(4);
});

it('darkens a palette until white text can be read on it', async () => {
  const [white, dark] = await getPaletteFromImage(new Image());
  expect(new TinyColor(white).isDark()).toBe(true);
  expect(dark).toBe('#102030');
});

it.each([
  { url: 'covers/a.png', marked: 'http://localhost:3000/covers/a.png?_fs=cors' },
  { url: 'http://[bad', marked: 'http://[bad?_fs=cors' },
  { url: 'http://[bad?x=1', marked: 'http://[bad?x=1&_fs=cors' },
])('adds a parameter to $url', ({ url, marked }) => {
  // A fixed base makes the relative case predictable: `covers/a.png` replaces `playlist`. The two
  // addresses with `[bad` can't be parsed and get the parameter as plain text, after `?` or `&`.
  vi.spyOn(document, 'baseURI', 'get').mockReturnValue('http://localhost:3000/playlist');
  expect(addCacheBusterParam(url, 'cors')).toBe(marked);
});
