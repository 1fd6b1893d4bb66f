import type { OfflineDownloadOptions, OfflineType } from '../bridgeTypes';
import { isSafeId } from './ids';
import { debugLog, isPermanentError, parseJson, request, resolveApiBase } from './serviceRequest';

// What the service keeps about this device: which tracks of which item lie on it.

type Report = {
  deviceId: string | null;
  type: OfflineType;
  itemId: string;
  trackIds: readonly string[];
  options: OfflineDownloadOptions;
};

/** A lost report does no harm: the page's next re-sync makes up for it. */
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

/** Tells the re-sync later whether the item has changed. */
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

/** An outside catalogue's track: the service knows no sound for it. */
const OUTSIDE_TRACK_ID = /^[A-Za-z0-9]{22}$/;

/** Null when the service has no sound for the track; fails when it didn't say. */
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
