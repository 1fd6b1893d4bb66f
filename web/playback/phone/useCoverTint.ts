import {
  darkenForText,
  DEFAULT_BACKGROUND_COLOR,
  getImageDominantColor,
} from '../../kit/pictures/imageColours';
import { useImageColor } from '../../kit/pictures/useImageColor';

const readTint = (cover: string) =>
  getImageDominantColor(cover).then(darkenForText, () => DEFAULT_BACKGROUND_COLOR);

/** A colour of the cover that white text can be read on. */
export function useCoverTint(cover: string | undefined): string {
  return useImageColor(cover ?? '', readTint)?.color ?? DEFAULT_BACKGROUND_COLOR;
}
