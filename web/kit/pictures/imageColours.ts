import { TinyColor } from '@ctrl/tinycolor';
import { getColorSync, getPaletteSync } from 'colorthief';
import { PRIMARY_COLOR } from '../../core/config';
import { isLight, lighten } from './colour';

/** The background until the colour of a cover is known, or if the cover can't be read. */
export const DEFAULT_BACKGROUND_COLOR = '#303030';

/** For players whose background has several colours. */
export const FALLBACK_PALETTE = [
  '#b86a62',
  '#9e4f4a',
  PRIMARY_COLOR,
  '#e8786e',
  '#6b3530',
  '#3d2424',
  '#252525',
  '#181818',
];

// Results by URL. A failed promise is removed, so that the next call tries again.
const averages = new Map<string, Promise<string>>();
const dominants = new Map<string, Promise<string>>();
const palettes = new Map<string, Promise<string[]>>();

export const getImageAverageColor = (url: string) =>
  remember(averages, url, async () => averageOf(await loadImageElementWithRetry(url)));

export const getImageDominantColor = (url: string) =>
  remember(dominants, url, async () => {
    const color = getColorSync(await loadImageElementWithRetry(url));
    if (!color) throw new Error('No dominant color');
    return color.hex();
  });

/** Returns the picture's main colours, darkened for white text; if that fails, shades of its dominant colour. */
export async function getImagePalette(url: string, count = 8) {
  try {
    return await remember(palettes, `${url}::${count}`, async () =>
      getPaletteFromImage(await loadImageElement(url), count),
    );
  } catch {
    return makeShades(await getImageDominantColor(url), count);
  }
}

/** For a picture that has already loaded. */
export async function getPaletteFromImage(image: HTMLImageElement, count = 4) {
  const colors = getPaletteSync(image, { colorCount: count }) ?? [];
  if (colors.length === 0) throw new Error('Empty palette');
  return colors.map(color => darkenForText(color.hex()));
}

/** Adds a parameter to the URL, so that the browser doesn't reuse a cached response without CORS headers. */
export function addCacheBusterParam(url: string, value: string) {
  try {
    const address = new URL(url, document.baseURI);
    address.searchParams.set('_fs', value);
    return address.href;
  } catch {
    return `${url}${url.includes('?') ? '&' : '?'}_fs=${encodeURIComponent(value)}`;
  }
}

function remember<T>(known: Map<string, Promise<T>>, key: string, work: () => Promise<T>) {
  const before = known.get(key);
  if (before) return before;
  const result = work();
  known.set(key, result);
  result.catch(() => known.delete(key));
  return result;
}

const loadImageElementWithRetry = (url: string) =>
  loadImageElement(url).catch((error: unknown) => {
    if (!url) throw error;
    return loadImageElement(addCacheBusterParam(url, 'cors'));
  });

async function loadImageElement(url: string) {
  if (!url) throw new Error('No picture');
  const image = new Image();
  image.crossOrigin = 'anonymous';
  await new Promise((resolve, reject) => {
    image.onload = resolve;
    image.onerror = () => reject(new Error('The picture did not load'));
    image.src = url;
  });
  return image;
}

/** Uses every fifth pixel. Returns black if the canvas can't be read. */
function averageOf(image: HTMLImageElement) {
  let [r, g, b, count] = [0, 0, 0, 0];
  const pixels = readPixels(image);
  for (let at = 16; at + 3 < pixels.length; at += 20) {
    r += pixels[at] ?? 0;
    g += pixels[at + 1] ?? 0;
    b += pixels[at + 2] ?? 0;
    count++;
  }
  const average = (sum: number) => Math.floor(sum / Math.max(count, 1));
  return new TinyColor({ r: average(r), g: average(g), b: average(b) }).toHexString();
}

function readPixels(image: HTMLImageElement): Uint8ClampedArray | number[] {
  const canvas = document.createElement('canvas');
  canvas.width = image.naturalWidth;
  canvas.height = image.naturalHeight;
  const context = canvas.getContext('2d', { willReadFrequently: true });
  try {
    context?.drawImage(image, 0, 0);
    return context?.getImageData(0, 0, canvas.width, canvas.height).data ?? [];
  } catch {
    return [];
  }
}

/** Darkens the colour until white text on it is readable. */
export function darkenForText(color: string): string {
  return isLight(color) ? darkenForText(lighten(color, -10)) : color;
}

export const makeShades = (color: string, count = 4) =>
  Array.from({ length: count }, (_, index) => {
    const t = count === 1 ? 0 : index / (count - 1);
    return new TinyColor(color)
      .lighten(22 - 30 * t)
      .darken(8 * t)
      .desaturate(10 * t)
      .toHexString();
  });
