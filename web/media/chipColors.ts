/** Background of genres and other chips in rows. */
export const GENRE_CHIP_COLOR = 'rgb(60 60 60 / 40%)';

/** Background of the "+3" chip, which counts the chips that don't fit. */
export const REST_CHIP_COLOR = 'rgb(31 31 31 / 55%)';

/** Backgrounds of the chip for the visibility of a playlist. */
export const VISIBILITY_CHIP_COLORS = {
  private: 'rgba(0, 0, 0, 0.55)',
  shared: 'rgba(255, 255, 255, 0.22)',
};
