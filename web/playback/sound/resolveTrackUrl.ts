import { selectUserId } from '../../core/auth/authSelectors';
import { getOfflineManifestsSnapshot, isTrackDownloadedForUser } from '../../core/offline';
import { isDesktopOffline } from '../../core/service/network';
import { withTimeout } from '../../core/service/outages';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import { mainStore } from '../../core/store/mainStore';
import { isServedTrack } from '../../core/tracks/trackRules';
import { tracksApi } from '../../core/tracks/tracksApi';
import type { Track } from '../../core/tracks/trackTypes';

/** The host serves downloaded tracks under this URL. */
export const OFFLINE_TRACKS = 'orvalia-offline://tracks/';

/** Requests a new URL, because URLs expire. Resolves to an empty string if the track can't be played. */
export async function findFreshUrl(track: Track): Promise<string> {
  if (isDesktopOffline()) return OFFLINE_TRACKS + track.id;
  return isServedTrack(track) ? withTimeout(tracksApi.getTrackUrl(track.id), TIMEOUT_MS.urgent) : '';
}

/** Also false until the page has read the list of downloads. */
function isNotOnDisk({ id }: Track) {
  const userId = selectUserId(mainStore().getState()) ?? '';
  return getOfflineManifestsSnapshot() !== null && !isTrackDownloadedForUser(userId, id);
}

/** The URL of a track, if the page has one that works. Otherwise it must be requested. */
export function knownTrackUrl(track: Track): string | undefined {
  // Offline, a downloaded track plays from disk.
  const isUsable = track.isPreview || !isDesktopOffline() || isNotOnDisk(track);
  return (isUsable && track.file) || undefined;
}

/** Resolves to an empty string if the track can't be played. */
export const resolveTrackUrl = async (track: Track) => knownTrackUrl(track) ?? findFreshUrl(track);
