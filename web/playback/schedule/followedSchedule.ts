import type { RootState } from '../../core/store/rootState';
import { selectSoundSource } from '../state/playerSelectors';
import { isWaitingForSlot } from '../state/playerStateRules';

/** The schedule that plays in this page. A device follows the service itself. */
export function selectFollowedSchedule(state: RootState) {
  const { mediaToPlay } = state.player;
  const isHere = mediaToPlay?.type === 'schedule' && selectSoundSource(state) !== 'device';
  return isHere ? mediaToPlay.id : undefined;
}

/** The same while it is silent and will begin by itself. */
export const selectWaitingSchedule = (state: RootState) =>
  isWaitingForSlot(state.player) ? selectFollowedSchedule(state) : undefined;
