import { selectUserId } from '../../core/auth/authSelectors';
import { getOfflineManifestsSnapshot, isTrackDownloadedForUser } from '../../core/offline';
import { isDesktopOffline } from '../../core/service/network';
import { withTimeout } from '../../core/service/outages';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import { mainStore } from '../../core/store/mainStore';
import { isServedTrack } from '../../core/tracks/trackRules';
import { tracksApi } from '../../core/tracks/tracksApi';
import type { Track } from '../../core/tracks/trackTypes';

/** The host's own scheme for tracks on disk. */
export const OFFLINE_TRACKS = 'orvalia-offline://tracks/';

/** Addresses expire: this asks for a new one. Empty when there is nothing to play. */
export async function findFreshUrl(track: Track): Promise<string> {
  if (isDesktopOffline()) return OFFLINE_TRACKS + track.id;
  return isServedTrack(track) ? withTimeout(tracksApi.getTrackUrl(track.id), TIMEOUT_MS.urgent) : '';
}

/** As far as the page has looked. */
function isNotOnDisk({ id }: Track) {
  const userId = selectUserId(mainStore().getState()) ?? '';
  return getOfflineManifestsSnapshot() !== null && !isTrackDownloadedForUser(userId, id);
}

/** The playable address of a track as far as the page knows it; else the service is to be asked. */
export function knownTrackUrl(track: Track): string | undefined {
  // Without the service a track is played from disk if it lies there.
  const isUsable = track.isPreview || !isDesktopOffline() || isNotOnDisk(track);
  return (isUsable && track.file) || undefined;
}

/** The playable address of a track; empty when there is none. */
export const resolveTrackUrl = async (track: Track) => knownTrackUrl(track) ?? findFreshUrl(track);
