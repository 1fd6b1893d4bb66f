import { readability, TinyColor } from '@ctrl/tinycolor';
import { DEFAULT_BACKGROUND_COLOR, getImageAverageColor } from '../kit/pictures/imageColours';
import { useImageColor } from '../kit/pictures/useImageColor';

/** The picture's own colour; grey until that is known, and when it can't be read. */
export function usePictureColor(image: string | undefined): string {
  const found = useImageColor(image, getImageAverageColor);
  return found && found.image === image ? found.color : DEFAULT_BACKGROUND_COLOR;
}

const SMALL_TEXT_CONTRAST = 6;

/** Until small white text is easy to read on it. */
export function darkenForSmallText(color: string): string {
  const darker = new TinyColor(color);
  return readability('#fff', darker) >= SMALL_TEXT_CONTRAST
    ? color
    : darkenForSmallText(darker.darken(3).toHexString());
}
