import { darkenForWhiteText } from '../kit/pictures/colour';
import { DEFAULT_BACKGROUND_COLOR, getImageAverageColor } from '../kit/pictures/imageColours';
import { useImageColor } from '../kit/pictures/useImageColor';

/** The average colour of the image. Grey until the image has loaded. */
export function usePictureColor(image: string | undefined): string {
  const found = useImageColor(image, getImageAverageColor);
  return found && found.image === image ? found.color : DEFAULT_BACKGROUND_COLOR;
}

const SMALL_TEXT_CONTRAST = 6;

export const darkenForSmallText = (color: string) => darkenForWhiteText(color, SMALL_TEXT_CONTRAST);
