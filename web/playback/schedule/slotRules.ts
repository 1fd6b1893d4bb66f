import { findPlannedMedia } from '../../core/schedules/plannedMedia';
import type { RootState } from '../../core/store/rootState';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';

/** The media of the current slot: null between two slots, undefined if no schedule plays or its slots are unknown. */
export const findSlotMedia = (state: RootState, moment?: number) => {
  const { mediaToPlay } = state.player;
  return mediaToPlay?.type === 'schedule' ? findPlannedMedia(state, mediaToPlay.id, moment) : undefined;
};

/** Between two slots of its schedule a zone plays nothing. */
export const isOutsideOfSlots = (state: RootState) => findSlotMedia(state) === null;

/** Whether the slot of the paused track has ended: then Play starts the music of the current slot. */
export function isPausedMusicOver(state: RootState): boolean {
  const { currentTrack } = state.player;
  const planned = findSlotMedia(state);
  if (planned === undefined || !currentTrack || currentTrack.isPreview) return false;
  if (planned === null) return true;
  if (currentTrack.isAddedByHand) return false;
  if (currentTrack.slotMediaId) return currentTrack.slotMediaId !== planned.id;
  // A track without `slotMediaId` comes from the zone's record, which also tells when the track has started.
  const begun = Date.parse(selectCurrentZone(state)?.playing?.started ?? '');
  return Number.isNaN(begun) || findSlotMedia(state, begun)?.id !== planned.id;
}
