import { TinyColor } from '@ctrl/tinycolor';
import { isLight, lighten } from '../../../kit/pictures/colour';
import { getImageAverageColor } from '../../../kit/pictures/imageColours';
import { useImageColor } from '../../../kit/pictures/useImageColor';

/** Used until the colour of the cover is known. */
export const NO_STATION_COLOR = '#7f7676';

const MIN_LIGHTNESS = 0.35;
const MAX_SATURATION = 0.45;

/** Makes a colour dark enough for white text, bright enough to stand out from the page, and not too saturated. */
export function adjustPageColor(color: string): string {
  let adjusted = new TinyColor(color).toHexString();
  while (isLight(adjusted)) adjusted = lighten(adjusted, -20);
  while (new TinyColor(adjusted).toHsl().l < MIN_LIGHTNESS) adjusted = lighten(adjusted, 3);
  const { h, s, l } = new TinyColor(adjusted).toHsl();
  return s > MAX_SATURATION ? new TinyColor({ h, s: 0.5, l }).toHexString() : adjusted;
}

const readPageColor = async (cover: string) => adjustPageColor(await getImageAverageColor(cover));

/** Returns the page's colour. If a new cover can't be read, the previous colour stays. */
export function useStationColor(cover: string): string {
  return useImageColor(cover, readPageColor)?.color ?? NO_STATION_COLOR;
}
