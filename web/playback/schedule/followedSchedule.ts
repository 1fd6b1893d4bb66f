import type { RootState } from '../../core/store/rootState';
import { selectSoundSource } from '../state/playerSelectors';
import { isWaitingForSlot } from '../state/playerStateRules';

/** The schedule that plays in this page. Devices follow their schedule without the page. */
export function selectFollowedSchedule(state: RootState) {
  const { mediaToPlay } = state.player;
  const isHere = mediaToPlay?.type === 'schedule' && selectSoundSource(state) !== 'device';
  return isHere ? mediaToPlay.id : undefined;
}

/** The schedule that waits in this page for its next slot. */
export const selectWaitingSchedule = (state: RootState) =>
  isWaitingForSlot(state.player) ? selectFollowedSchedule(state) : undefined;
