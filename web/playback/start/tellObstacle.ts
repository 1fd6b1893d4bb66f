/*
 * Turns the reason that keeps a track from playing into a warning toast; the English sentence
 * doubles as the translation key in the `playlist` namespace.
 */
import i18next from 'i18next';
import { showWarningToast } from '../../core/toasts';
import type { Obstacle } from '../../core/tracks/trackRules';

const REASONS: Record<Obstacle, string> = {
  right: "Your account doesn't play explicit tracks.",
  playlist: 'This playlist skips explicit tracks.',
  ban: 'This track is banned. Lift the ban to play it.',
};

/** Why nothing follows a press on a track. */
export const tellObstacle = (obstacle: Obstacle) =>
  showWarningToast(i18next.t(REASONS[obstacle], { ns: 'playlist' }));
