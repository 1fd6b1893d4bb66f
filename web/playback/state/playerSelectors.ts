import type { RootState } from '../../core/store/rootState';
import { deviceCapabilities, getZoneDeviceCapabilities } from '../../core/zones/deviceCapabilities';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { Zone, ZoneCommandType } from '../../core/zones/zoneTypes';
import type { QueuedTrack } from './playerTypes';
import { isOutsideOfSlots } from '../schedule/slotRules';

const NO_TRACKS: QueuedTrack[] = [];

type SoundSource = 'page' | 'cast' | 'device';

/** What plays the sound: this page, a cast speaker, or the device of the current zone. */
export function selectSoundSource(state: RootState): SoundSource {
  const zone = selectCurrentZone(state);
  // After a zone has lost its device, `remoteDeviceMode` stays set until the page has taken over.
  if (zone && (isStreamingDeviceZone(zone) || state.player.remoteDeviceMode)) return 'device';
  return state.player.casting ? 'cast' : 'page';
}

/** A device plays the current zone; the page only controls it. */
export const isRemotePlaybackActive = (state: RootState) => selectSoundSource(state) === 'device';

/** Music plays, or will play as soon as it has loaded. In both cases the buttons show Pause. */
export const selectIsPlayingOrLoading = ({ player }: RootState) =>
  player.playing || (player.loading && player.playWhenReady);

/** The user waits for sound. Waiting for the next slot of a schedule doesn't count: that may take all night. */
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

/** Whether the zone's device was reachable when it was last asked; undefined if that is unknown. */
export const selectIsDeviceOnline = ({ player }: RootState, zone: Zone | null) =>
  zone ? (player.remoteDeviceOnlineByZoneId[zone.id] ?? zone.online) : undefined;

export const isRemoteOnline = (state: RootState) =>
  selectIsDeviceOnline(state, selectCurrentZone(state)) === true;

/** Previews play in the page: while a device or a cast speaker plays, the user would hear both. */
export const isPreviewBlocked = (state: RootState) => selectSoundSource(state) !== 'page';

/** Between the slots of a schedule nothing plays, not even tracks that the user has added to the queue. */
export const selectPlayableQueue = (state: RootState): QueuedTrack[] =>
  isOutsideOfSlots(state) ? NO_TRACKS : state.player.queue;
