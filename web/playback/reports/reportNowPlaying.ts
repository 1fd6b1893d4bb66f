import { playerApi } from '../../core/playback/playerApi';
import { isDesktopOffline } from '../../core/service/network';
import type { AppThunk } from '../../core/store/storeTypes';
import { isServedTrack } from '../../core/tracks/trackRules';
import { trackToDeviceMetadata } from '../../core/zones/deviceTracks';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { isRemotePlaybackActive } from '../state/playerSelectors';
import type { QueuedTrack } from '../state/playerTypes';

/** `queueId` of the track that was reported last. */
let reportedId: number | undefined;

/**
 * Tells the service what the zone plays now, once for each track. Call it after the sound has started: otherwise the
 * request would delay the sound by some milliseconds.
 */
export const reportNowPlaying =
  (track: QueuedTrack): AppThunk =>
  (_, getState) => {
    const zone = selectCurrentZone(getState());
    const isNew = isServedTrack(track) && !track.isPreview && track.queueId !== reportedId;
    if (!zone || !isNew || isDesktopOffline() || isRemotePlaybackActive(getState())) return;
    reportedId = track.queueId;
    playerApi.updatePlayingTrack(zone.id, track.id, trackToDeviceMetadata(track)).catch(() => {});
  };
