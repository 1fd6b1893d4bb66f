import type { OfflineDownloadOptions, OfflineType } from '../bridgeTypes';
import { isSafeId } from './ids';
import { debugLog, isPermanentError, parseJson, request, resolveApiBase } from './serviceRequest';

// The service keeps a list of the tracks that each device has downloaded for each item.

type Report = {
  deviceId: string | null;
  type: OfflineType;
  itemId: string;
  trackIds: readonly string[];
  options: OfflineDownloadOptions;
};

/** Failed reports aren't retried here: the page's next sync makes up for them. */
export async function reportContent(
  action: 'downloaded' | 'delete',
  { deviceId, type, itemId, trackIds, options }: Report,
) {
  const base = resolveApiBase(options);
  const tracks = trackIds.filter(Boolean);
  if (!base || !deviceId || !tracks.length) return;
  const url = `${base}/offline-content/${action}`;
  const { authToken, mediaType = type, mediaId = itemId } = options;
  debugLog(url, mediaType, mediaId, `${deviceId.slice(0, 8)}...`, tracks.length);
  await request(url, { method: 'POST', authToken, json: { deviceId, mediaType, mediaId, tracks } });
}

type OfflineContentRecord = { mediaId?: { _id?: string }; mediaType?: string; mediaHash?: string };

/** The next sync compares this hash to find out whether the item has changed. */
export async function fetchOfflineContentHash(
  itemId: string,
  type: OfflineType,
  options: OfflineDownloadOptions,
): Promise<string | null> {
  const base = resolveApiBase(options);
  if (!base) return null;
  const answer = await request(`${base}/offline-content/`, { authToken: options.authToken });
  const records = answer?.statusCode === 200 ? parseJson(answer.body) : null;
  if (!Array.isArray(records)) return null;
  const record = records.find(
    (one: OfflineContentRecord | null) => one?.mediaId?._id === itemId && one.mediaType === type,
  );
  return record?.mediaHash || null;
}

/** Ids of tracks in other catalogues. The service has no files for them. */
const OUTSIDE_TRACK_ID = /^[A-Za-z0-9]{22}$/;

/** Returns null if the service has no file for the track, and throws if that is unknown because the request failed. */
export async function fetchTrackUrl(
  trackId: unknown,
  options: OfflineDownloadOptions,
  signal: AbortSignal,
): Promise<string | null> {
  if (typeof trackId !== 'string' || !isSafeId(trackId) || OUTSIDE_TRACK_ID.test(trackId)) return null;
  const base = resolveApiBase(options);
  if (!base) return null;
  const answer = await request(`${base}/track/${trackId}`, { authToken: options.authToken, signal });
  if (isPermanentError(answer?.statusCode)) return null;
  if (answer?.statusCode !== 200) throw new Error('missing-file-url');
  const track = parseJson(answer.body) as { url?: unknown; file?: unknown } | null;
  const url = track?.url || track?.file;
  return url ? String(url) : null;
}
