import { TinyColor } from '@ctrl/tinycolor';
import { createContext, useEffect, useState } from 'react';
import { logError } from '../../../core/log';
import { getImageAverageColor } from '../../../kit/base/pictures/imageColours';
import type { CalendarEvent } from './calendarEvents';

/** By the address of the picture. They reach the tiles by themselves, so that the calendar isn't drawn anew. */
export const CoverColors = createContext<ReadonlyMap<string, string>>(new Map());

export function useCoverColors(events: readonly CalendarEvent[]) {
  const [colors, setColors] = useState<ReadonlyMap<string, string>>(new Map());
  const unknown = new Set(events.flatMap(({ image, color }) => (image && !color ? image : [])));
  const key = [...unknown].sort().join('\n');
  useEffect(() => {
    let isWanted = true;
    for (const image of key.split('\n').filter(Boolean)) {
      getImageAverageColor(image).then(
        color => isWanted && setColors(before => new Map(before).set(image, color)),
        (error: unknown) => logError('Failed to read the colour of a cover:', error),
      );
    }
    return () => {
      isWanted = false;
    };
  }, [key]);
  return colors;
}

const NO_COLOR = '#454545';
const LEAST_CONTRAST = 4.5;
const VEIL = 36;

/** Dark enough for white text. */
export function toTileColor(color?: string): string {
  if (!color) return NO_COLOR;
  let tile = new TinyColor(color).mix('#000', VEIL);
  while (contrastWithWhite(tile) < LEAST_CONTRAST) tile = tile.darken(3);
  return tile.toHexString();
}

const contrastWithWhite = (color: TinyColor) => 1.05 / (color.getLuminance() + 0.05);
