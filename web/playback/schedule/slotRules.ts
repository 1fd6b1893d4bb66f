import type { RootState } from '../../core/rootState';
import { findPlannedMedia } from '../../core/schedules/plannedMedia';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';

/** What the schedule that plays has planned now: null outside of its slots, undefined when nobody can say. */
export const findSlotMedia = (state: RootState, moment?: number) => {
  const { mediaToPlay } = state.player;
  return mediaToPlay?.type === 'schedule' ? findPlannedMedia(state, mediaToPlay.id, moment) : undefined;
};

/** Then a zone that plays a schedule is silent until the next slot begins. */
export const isOutsideOfSlots = (state: RootState) => findSlotMedia(state) === null;

/**
 * Whether Play means the music of the present slot, and not what is paused: that belongs to one that is over, or
 * there is nothing.
 */
export function isPausedMusicOver(state: RootState): boolean {
  const { currentTrack } = state.player;
  const planned = findSlotMedia(state);
  if (planned === undefined || currentTrack?.isPreview) return false;
  if (planned === null || !currentTrack) return true;
  if (currentTrack.isWish) return false;
  if (currentTrack.slotMediaId) return currentTrack.slotMediaId !== planned.id;
  // The page found it in the zone when it was opened.
  const begun = Date.parse(selectCurrentZone(state)?.playing?.started ?? '');
  return Number.isNaN(begun) || findSlotMedia(state, begun)?.id !== planned.id;
}
