import { TinyColor } from '@ctrl/tinycolor';
import { PRIMARY_COLOR } from '../../core/config';
import { FALLBACK_PALETTE } from '../../kit/pictures/imageColours';

/** `stops` are the colours of the moving background, `accent` is that of hovered sliders. */
export type FullScreenPalette = { stops: string[]; accent: string };

const STOPS = 8;
/** Colours with less saturation count as grey. */
const MIN_SATURATION = 0.2;

const saturation = (color: TinyColor) => color.toHsl().s;

/** Builds the palette from the colours of a cover: lighter at the beginning of the gradient, darker at its end. */
export function buildFullScreenPalette(colors: readonly string[]): FullScreenPalette {
  const valid = colors.map(color => new TinyColor(color)).filter(({ isValid }) => isValid);
  const own = new TinyColor(PRIMARY_COLOR);
  const base = valid[0] ?? own;

  const strongest = valid.reduce(
    (best, color) => (saturation(color) > saturation(best) ? color : best),
    base,
  );
  const readable = strongest.isDark() ? strongest.clone().lighten(12) : strongest;
  const accent = saturation(readable) < MIN_SATURATION ? own : readable;

  const stops = Array.from({ length: STOPS }, (_, at) => {
    const way = at / (STOPS - 1);
    return (valid[at % valid.length] ?? base)
      .clone()
      .lighten(18 - 26 * way)
      .darken(6 * way)
      .desaturate(8 * way)
      .toHexString();
  });
  return { stops, accent: accent.toHexString() };
}

export const DEFAULT_FULLSCREEN_PALETTE = buildFullScreenPalette(FALLBACK_PALETTE);
