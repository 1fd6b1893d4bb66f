import { TinyColor } from '@ctrl/tinycolor';
import { isLight, lighten } from '../../../kit/pictures/colour';
import { getImageAverageColor } from '../../../kit/pictures/imageColours';
import { useImageColor } from '../../../kit/pictures/useImageColor';

/** Until a cover gives one. */
export const NO_STATION_COLOR = '#7f7676';

const LEAST_LIGHTNESS = 0.35;
const MOST_SATURATION = 0.45;

/** Dark enough for white text, bright enough to stand out from the page, and never shrill. */
export function adjustPageColor(color: string): string {
  let adjusted = new TinyColor(color).toHexString();
  while (isLight(adjusted)) adjusted = lighten(adjusted, -20);
  while (new TinyColor(adjusted).toHsl().l < LEAST_LIGHTNESS) adjusted = lighten(adjusted, 3);
  const { h, s, l } = new TinyColor(adjusted).toHsl();
  return s > MOST_SATURATION ? new TinyColor({ h, s: 0.5, l }).toHexString() : adjusted;
}

const readPageColor = async (cover: string) => adjustPageColor(await getImageAverageColor(cover));

/** The page's colour. A cover that cannot be read leaves the one before. */
export function useStationColor(cover: string): string {
  return useImageColor(cover, readPageColor)?.color ?? NO_STATION_COLOR;
}
