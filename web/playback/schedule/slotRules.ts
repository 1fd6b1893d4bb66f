import { findPlannedMedia } from '../../core/schedules/plannedMedia';
import type { RootState } from '../../core/store/rootState';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';

/** What the schedule that plays has planned now: null outside of its slots, undefined when nobody can say. */
export const findSlotMedia = (state: RootState, moment?: number) => {
  const { mediaToPlay } = state.player;
  return mediaToPlay?.type === 'schedule' ? findPlannedMedia(state, mediaToPlay.id, moment) : undefined;
};

/** Then a zone that plays a schedule is silent until the next slot begins. */
export const isOutsideOfSlots = (state: RootState) => findSlotMedia(state) === null;

/** Whether the paused track belongs to a slot that is over: whoever presses Play means the present one. */
export function isPausedMusicOver(state: RootState): boolean {
  const { currentTrack } = state.player;
  const planned = findSlotMedia(state);
  if (planned === undefined || !currentTrack || currentTrack.isPreview) return false;
  if (planned === null) return true;
  if (currentTrack.isAddedByHand) return false;
  if (currentTrack.slotMediaId) return currentTrack.slotMediaId !== planned.id;
  // The page found it in the zone when it was opened.
  const begun = Date.parse(selectCurrentZone(state)?.playing?.started ?? '');
  return Number.isNaN(begun) || findSlotMedia(state, begun)?.id !== planned.id;
}
