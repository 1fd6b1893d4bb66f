import { playerApi } from '../../core/playback/playerApi';
import { isCutOff } from '../../core/service/network';
import type { AppThunk } from '../../core/store/storeTypes';
import type { Track } from '../../core/tracks/trackTypes';
import { trackToDeviceMetadata } from '../../core/zones/deviceTracks';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { isRemotePlaybackActive } from '../state/playerSelectors';

/**
 * Tells the service what the zone hears now. Nothing waits for it: the music goes on either way. It comes after
 * the sound, since a browser takes milliseconds to send anything.
 */
export const reportNowPlaying =
  (track: Track): AppThunk =>
  (_, getState) => {
    const zone = selectCurrentZone(getState());
    if (!zone || isCutOff() || isRemotePlaybackActive(getState())) return;
    playerApi.updatePlayingTrack(zone.id, track.id, trackToDeviceMetadata(track)).catch(() => {});
  };
