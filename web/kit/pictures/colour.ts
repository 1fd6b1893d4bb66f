import { TinyColor } from '@ctrl/tinycolor';

export const isLight = (color: string) => new TinyColor(color).isLight();

/** In points of HSL lightness; negative ones darken. Gives hex. */
export const lighten = (color: string, points: number) => new TinyColor(color).lighten(points).toHexString();
