import { readability, TinyColor } from '@ctrl/tinycolor';

export const isLight = (color: string) => new TinyColor(color).isLight();

/** Adds `points` to the HSL lightness; negative ones darken. Returns a hex colour. */
export const lighten = (color: string, points: number) => new TinyColor(color).lighten(points).toHexString();

/** Darkens the colour until white text on it has this contrast. */
export function darkenForWhiteText(color: string, contrast = 4.5): string {
  let darker = new TinyColor(color);
  while (readability('#fff', darker) < contrast) darker = darker.darken(3);
  return darker.toHexString();
}
