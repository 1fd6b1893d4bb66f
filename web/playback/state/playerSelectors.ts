import type { RootState } from '../../core/store/rootState';
import { deviceCapabilities, getZoneDeviceCapabilities } from '../../core/zones/deviceCapabilities';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { Zone, ZoneCommandType } from '../../core/zones/zoneTypes';
import type { QueuedTrack } from './playerTypes';
import { isOutsideOfSlots } from '../schedule/slotRules';

const NO_TRACKS: QueuedTrack[] = [];

type SoundSource = 'page' | 'cast' | 'device';

/** Who makes the sound now. Every playback action asks this first. */
export function selectSoundSource(state: RootState): SoundSource {
  const zone = selectCurrentZone(state);
  // A zone that got or lost its device just now is taken over anew: until then it is still the device's.
  if (zone && (isStreamingDeviceZone(zone) || state.player.remoteDeviceMode)) return 'device';
  return state.player.casting ? 'cast' : 'page';
}

/** The sound is that of an outside device, which the page only steers. */
export const isRemotePlaybackActive = (state: RootState) => selectSoundSource(state) === 'device';

/** It plays, or will do so as soon as it can: Pause ends both. */
export const selectIsPlayingOrLoading = ({ player }: RootState) =>
  player.playing || (player.loading && player.playWhenReady);

/** Something is under way that the user hears nothing of yet. The next slot of a schedule may be a night away. */
export const selectIsWaiting = ({ player }: RootState) =>
  player.loading ||
  player.remoteDeviceTransitioning ||
  (player.playing && player.isStalled && player.currentTrack !== null);

export const playerCrossfadeOptions = ({ player }: RootState) => ({
  crossfadeEnabled: player.crossfadeEnabled && !player.currentTrack?.isPreview,
  crossfadeDuration: player.crossfadeDuration,
});

/** What the current zone's device can do; null when the page or a cast session plays. */
export function selectRemoteCapabilities(state: RootState) {
  if (!isRemotePlaybackActive(state)) return null;
  const { remoteLiveProgress } = state.player;
  return (
    getZoneDeviceCapabilities(selectCurrentZone(state), remoteLiveProgress) ?? deviceCapabilities.default
  );
}

export const remoteSupportsCommand = (state: RootState, command: ZoneCommandType) =>
  Boolean(selectRemoteCapabilities(state)?.commands.includes(command));

/** Whether the zone's device can be reached, as it was found last; undefined while nobody knows. */
export const selectIsDeviceOnline = ({ player }: RootState, zone: Zone | null) =>
  zone ? (player.remoteDeviceOnlineByZoneId[zone.id] ?? zone.online) : undefined;

export const isRemoteOnline = (state: RootState) =>
  selectIsDeviceOnline(state, selectCurrentZone(state)) === true;

/** Previews would sound beside what the zone plays. */
export const isPreviewBlocked = (state: RootState) => selectSoundSource(state) !== 'page';

/** Outside of the slots of a schedule songs that were added by hand wait, too. */
export const selectPlayableQueue = (state: RootState): QueuedTrack[] =>
  isOutsideOfSlots(state) ? NO_TRACKS : state.player.queue;
