/** Backgrounds of genre chips in rows. */
export const GENRE_CHIP_COLOR = 'rgb(60 60 60 / 40%)';

/** Backgrounds of the chip that says who may play a playlist. */
export const VISIBILITY_CHIP_COLORS = {
  private: 'rgba(0, 0, 0, 0.55)',
  shared: 'rgba(255, 255, 255, 0.22)',
};
