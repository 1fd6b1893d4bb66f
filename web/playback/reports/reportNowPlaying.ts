import { playerApi } from '../../core/playback/playerApi';
import { isDesktopOffline } from '../../core/service/network';
import type { AppThunk } from '../../core/store/storeTypes';
import { isServedTrack } from '../../core/tracks/trackRules';
import { trackToDeviceMetadata } from '../../core/zones/deviceTracks';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { isRemotePlaybackActive } from '../state/playerSelectors';
import type { QueuedTrack } from '../state/playerTypes';

/** The entry of the queue that the service was told of last. */
let toldId: number | undefined;

/**
 * Tells the service what the zone hears now, once. Nothing waits for it: the music goes on either way. It comes after
 * the sound, since a browser takes milliseconds to send anything.
 */
export const reportNowPlaying =
  (track: QueuedTrack): AppThunk =>
  (_, getState) => {
    const zone = selectCurrentZone(getState());
    const isNews = isServedTrack(track) && !track.isPreview && track.queueId !== toldId;
    if (!zone || !isNews || isDesktopOffline() || isRemotePlaybackActive(getState())) return;
    toldId = track.queueId;
    playerApi.updatePlayingTrack(zone.id, track.id, trackToDeviceMetadata(track)).catch(() => {});
  };
