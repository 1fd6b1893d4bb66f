import { readability, TinyColor } from '@ctrl/tinycolor';

export const isLight = (color: string) => new TinyColor(color).isLight();

/** In points of HSL lightness; negative ones darken. Gives hex. */
export const lighten = (color: string, points: number) => new TinyColor(color).lighten(points).toHexString();

/** Until white text on it has the contrast; small text wants more. */
export function darkenForWhiteText(color: string, contrast = 4.5): string {
  let darker = new TinyColor(color);
  while (readability('#fff', darker) < contrast) darker = darker.darken(3);
  return darker.toHexString();
}
