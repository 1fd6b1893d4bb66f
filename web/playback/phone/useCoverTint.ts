import { useEffect, useState } from 'react';
import {
  darkenForText,
  DEFAULT_BACKGROUND_COLOR,
  getImageDominantColor,
} from '../../kit/base/pictures/imageColours';

/** A colour of the cover that white text can be read on. */
export function useCoverTint(cover: string | undefined): string {
  const [tint, setTint] = useState(DEFAULT_BACKGROUND_COLOR);
  useEffect(() => {
    let isWanted = true;
    getImageDominantColor(cover ?? '').then(
      color => isWanted && setTint(darkenForText(color)),
      () => isWanted && setTint(DEFAULT_BACKGROUND_COLOR),
    );
    return () => {
      isWanted = false;
    };
  }, [cover]);
  return tint;
}
