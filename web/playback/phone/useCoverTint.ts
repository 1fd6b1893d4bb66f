import { DEFAULT_BACKGROUND_COLOR } from '../../kit/pictures/imageColours';
import { readBackground, useImageColor } from '../../kit/pictures/useImageColor';

/** A colour of the cover, dark enough for white text. */
export function useCoverTint(cover: string | undefined): string {
  return useImageColor(cover ?? '', readBackground)?.color ?? DEFAULT_BACKGROUND_COLOR;
}
