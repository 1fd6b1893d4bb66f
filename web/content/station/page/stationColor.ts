import { TinyColor } from '@ctrl/tinycolor';
import { useEffect, useState } from 'react';
import { isLight, lighten } from '../../../kit/base/pictures/colour';
import { getImageAverageColor } from '../../../kit/base/pictures/imageColours';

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

/** The page's colour. A cover that cannot be read leaves the one before. */
export function useStationColor(cover: string): string {
  const [color, setColor] = useState(NO_STATION_COLOR);
  useEffect(() => {
    let isWanted = true;
    getImageAverageColor(cover).then(
      average => isWanted && setColor(adjustPageColor(average)),
      () => {},
    );
    return () => {
      isWanted = false;
    };
  }, [cover]);
  return color;
}
