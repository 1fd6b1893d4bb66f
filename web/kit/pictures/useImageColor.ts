import { useEffect, useState } from 'react';
import { darkenForText, DEFAULT_BACKGROUND_COLOR, getImageDominantColor } from './imageColours';

/** Returns the dominant colour, dark enough for white text, or the default colour if the picture can't be read. */
export const readBackground = (image: string) =>
  getImageDominantColor(image).then(darkenForText, () => DEFAULT_BACKGROUND_COLOR);

/**
 * Returns the last colour that `readColor` has found, and the picture that it belongs to. The previous colour stays
 * while the next picture is pending, or if it can't be read: callers can compare the returned `image` with theirs.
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
