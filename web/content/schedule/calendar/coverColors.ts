import { TinyColor } from '@ctrl/tinycolor';
import { startTransition, useEffect, useState } from 'react';
import { logError } from '../../../core/log';
import { scheduleWhenIdle } from '../../../core/scheduleWhenIdle';
import { darkenForWhiteText } from '../../../kit/pictures/colour';
import { getImageAverageColor } from '../../../kit/pictures/imageColours';

const MAX_DELAY_MS = 500;

type Tile = { image: string; color?: string };

/** Computes the colours of tiles from their images, if they have no `color`. Returns them by image URL. */
export function useCoverColors(tiles: readonly Tile[]) {
  const [colors, setColors] = useState<ReadonlyMap<string, string>>(new Map());
  const unknown = new Set(tiles.flatMap(({ image, color }) => (image && !color ? image : [])));
  const key = [...unknown].sort().join('\n');
  useEffect(() => {
    let isWanted = true;
    const read = (image: string) =>
      getImageAverageColor(image).then(
        // In a transition, React renders several colours together, and doesn't interrupt a drag.
        color =>
          startTransition(() => {
            if (isWanted) setColors(before => new Map(before).set(image, toTileColor(color)));
          }),
        (error: unknown) => logError('Failed to read the colour of a cover:', error),
      );
    // Reading images is slow and must not delay the first render.
    scheduleWhenIdle(() => isWanted && key.split('\n').filter(Boolean).forEach(read), MAX_DELAY_MS);
    return () => {
      isWanted = false;
    };
  }, [key]);
  return colors;
}

const DARKENING_PERCENT = 36;
const SATURATION_FACTOR = 1.6;

/** Makes the average colour of a cover dark enough for white text, and more saturated: averages look dull. */
export function toTileColor(color: string): string {
  const { h, s, l } = new TinyColor(color).mix('#000', DARKENING_PERCENT).toHsl();
  return darkenForWhiteText(new TinyColor({ h, s: Math.min(1, s * SATURATION_FACTOR), l }).toHexString());
}
