/** Background of the chips in rows: genres, and what else stands there as a chip. */
export const GENRE_CHIP_COLOR = 'rgb(60 60 60 / 40%)';

/** Background of the chip that counts those without room. */
export const REST_CHIP_COLOR = 'rgb(31 31 31 / 55%)';

/** Backgrounds of the chip that says who may play a playlist. */
export const VISIBILITY_CHIP_COLORS = {
  private: 'rgba(0, 0, 0, 0.55)',
  shared: 'rgba(255, 255, 255, 0.22)',
};
