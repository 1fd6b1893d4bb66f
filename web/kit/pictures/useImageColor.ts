import { useEffect, useState } from 'react';
import { darkenForText, DEFAULT_BACKGROUND_COLOR, getImageDominantColor } from './imageColours';

/** A colour of the picture that white text can be read on; the usual one where the picture can't be read. */
export const readBackground = (image: string) =>
  getImageDominantColor(image).then(darkenForText, () => DEFAULT_BACKGROUND_COLOR);

/**
 * The colour that `readColor` found last, and in which picture. A new picture, or one that can't be read, leaves
 * it as it was; callers compare the picture where that won't do.
 */
export function useImageColor(image: string | undefined, readColor: (image: string) => Promise<string>) {
  const [found, setFound] = useState<{ image: string; color: string }>();
  useEffect(() => {
    if (image === undefined) return undefined;
    let isWanted = true;
    readColor(image).then(
      color => isWanted && setFound({ image, color }),
      () => {},
    );
    return () => {
      isWanted = false;
    };
  }, [image, readColor]);
  return found;
}
