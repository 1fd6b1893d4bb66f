import { TinyColor } from '@ctrl/tinycolor';
import { startTransition, useEffect, useState } from 'react';
import { logError } from '../../../core/log';
import { scheduleWhenIdle } from '../../../core/scheduleWhenIdle';
import { darkenForWhiteText } from '../../../kit/pictures/colour';
import { getImageAverageColor } from '../../../kit/pictures/imageColours';

const LATEST_MS = 500;

type Tile = { image: string; color?: string };

/** Of the tiles whose colour only their picture tells, by its address. */
export function useCoverColors(tiles: readonly Tile[]) {
  const [colors, setColors] = useState<ReadonlyMap<string, string>>(new Map());
  const unknown = new Set(tiles.flatMap(({ image, color }) => (image && !color ? image : [])));
  const key = [...unknown].sort().join('\n');
  useEffect(() => {
    let isWanted = true;
    const read = (image: string) =>
      getImageAverageColor(image).then(
        // Several that come together are drawn together, and a drag goes before them.
        color =>
          startTransition(() => {
            if (isWanted) setColors(before => new Map(before).set(image, toTileColor(color)));
          }),
        (error: unknown) => logError('Failed to read the colour of a cover:', error),
      );
    // It takes a while, which belongs to the first picture of the week.
    scheduleWhenIdle(() => isWanted && key.split('\n').filter(Boolean).forEach(read), LATEST_MS);
    return () => {
      isWanted = false;
    };
  }, [key]);
  return colors;
}

const VEIL = 36;
const LIFE = 1.6;

/** Dark enough for white text, and with some of the life that an average loses. */
export function toTileColor(color: string): string {
  const { h, s, l } = new TinyColor(color).mix('#000', VEIL).toHsl();
  return darkenForWhiteText(new TinyColor({ h, s: Math.min(1, s * LIFE), l }).toHexString());
}
