/*
 * Sends the player's requests to the service: the next tracks for a zone, commands for a zone's
 * device, and reports of what was played. Tracks, plays and zone events are converted from the
 * served form before a caller gets them. A change of a zone's music is saved first and then
 * announced to the device through the same command function that callers can use directly. That
 * function invalidates the zone's device status before and after the request, and rejects for
 * refusals too.
 */
import type { QueuedTrack } from '../../playback/state/playerTypes';
import { getPlatformTag } from '../config';
import { readPlayedTrack, readZoneEvent, type ServedPlay } from '../history/historyRecords';
import type { ZoneEvent } from '../history/historyTypes';
import { logError } from '../log';
import { apiClient, LONG_WORK } from '../service/apiClient';
import { apiPath } from '../service/apiPath';
import { withoutNulls } from '../service/withoutNulls';
import { normalizeTrack } from '../tracks/trackRecords';
import type { ServedTrack } from '../tracks/trackTypes';
import { invalidateDeviceStatus } from '../zones/deviceStatus';
import { reloadZonesOn404, zonesApi } from '../zones/zonesApi';
import type { DeviceTrackMetadata, ZoneCommand, ZonePatch } from '../zones/zoneTypes';

type NextTracksQuery = {
  count: number;
  zone: string;
  playNormalized: boolean;
  playWithSchedule: boolean;
  /** Ids of tracks that the response must not contain. */
  reject?: string[];
  /** The zone's time zone; without one the computer's is used. */
  timezone?: string | null;
};

/**
 * `commandFailed`: the change is saved, but the zone's device could not be reached. Undefined for zones without a
 * device.
 */
export type ZoneContextReply = { commandFailed?: boolean };

/**
 * An empty reply doesn't count as a refusal: for undefined, `success` is not false and the message
 * is read as ''.
 */
type CommandReply = { success?: boolean; message?: string } | undefined;

/** The service responds to most failed commands with status 200 and a message. */
const isRefusal = (reply: CommandReply) =>
  reply?.success === false || /not (sent|found|linked)/i.test(reply?.message ?? '');

/**
 * The random `queueId` is from 0 to 999999. It is drawn for each entry, so it identifies a place
 * in the queue and not the track itself.
 */
const toQueuedTrack = (served: ServedTrack): QueuedTrack => ({
  ...normalizeTrack(served),
  queueId: Math.floor(Math.random() * 1_000_000),
});

/** "31-12-2026 23:59" */
function formatClock(now: Date): string {
  // `getMonth` counts from 0, so 1 is added. Padding turns 9:05 on 3 January into the parts 03,
  // 01, 09 and 05.
  const [day, month, hours, minutes] = [
    now.getDate(),
    now.getMonth() + 1,
    now.getHours(),
    now.getMinutes(),
  ].map(part => String(part).padStart(2, '0'));
  return `${day}-${month}-${now.getFullYear()} ${hours}:${minutes}`;
}

/**
 * `timezone` is taken out of the query, so that it is sent only with its fallback applied. The
 * other fields become request parameters unchanged.
 */
async function fetchNextTracks({ timezone, ...params }: NextTracksQuery): Promise<QueuedTrack[]> {
  const clock = {
    now: formatClock(new Date()),
    timezone: timezone || Intl.DateTimeFormat().resolvedOptions().timeZone,
  };
  const served = await reloadZonesOn404(
    apiClient.get<ServedTrack[]>('/next', { params: { ...params, ...clock } }),
  );
  return served.map(toQueuedTrack);
}

/**
 * Rejects if the request fails and also if the reply is a refusal with status 200, so callers need
 * to handle just one kind of failure.
 */
async function sendZoneCommand(zoneId: string, command: ZoneCommand): Promise<CommandReply> {
  // Status responses that arrive while the command is pending may be outdated.
  invalidateDeviceStatus(zoneId);
  try {
    const reply = await apiClient.post<CommandReply>(apiPath`/zones/${zoneId}/command`, command);
    // Thrown inside the `try`, so that a refusal is logged in the same way as a failed request.
    if (isRefusal(reply)) throw new Error(reply?.message || 'Zone command failed');
    return reply;
  } catch (error) {
    logError('Error sending zone command:', error);
    throw error;
  } finally {
    // Runs after a failure too, because status that was requested during the command is outdated
    // either way.
    invalidateDeviceStatus(zoneId);
  }
}

type DeviceOption = { hasStreamingDevice?: boolean };

/** Saves what a zone plays, and notifies its device. Only rejects if saving fails. */
async function updateZoneMusicContext(
  zoneId: string,
  patch: ZonePatch,
  options: DeviceOption = {},
): Promise<ZoneContextReply> {
  // The patch must be saved before the device is told to refresh its content. If saving rejects,
  // no command is sent.
  const reply = await zonesApi.editZone(zoneId, patch);
  // The caller's option wins, even if it is false. The reply to the save only decides if the
  // option was left out.
  if (!(options.hasStreamingDevice ?? reply.hasStreamingDevice)) return {};
  try {
    await sendZoneCommand(zoneId, { type: 'refresh_content', params: {} });
    return { commandFailed: false };
  } catch {
    // The error has already been logged by `sendZoneCommand`, and the patch stays saved, so the
    // failure is only passed on as a flag.
    return { commandFailed: true };
  }
}

export const playerApi = {
  fetchNextTracks,
  updateZoneMusicContext,
  sendZoneCommand,
  updatePlayingTrack: (zoneId: string, trackId: string, metadata: DeviceTrackMetadata) =>
    apiClient.post<unknown>(apiPath`/zones/${zoneId}/playing`, {
      trackId,
      started: new Date().toISOString(),
      metadata,
      source: 'web',
    }),
  setLastPlayed: (songId: string, zoneId: string) =>
    apiClient.post<unknown>('/last_played', { songId, zoneId, source: getPlatformTag() }, LONG_WORK),
  /** Reports tracks that were played offline. */
  async reportPlayedTracks(tracks: string[]) {
    // An empty list sends no request.
    if (tracks.length > 0) await apiClient.post('/report_played', { tracks, source: getPlatformTag() });
  },
  startPlayback: (body: object = {}) => apiClient.put<unknown>('/me/player/play', body),
  async fetchRecentlyPlayedTracks(params?: { zoneId?: string; from?: string; to?: string }) {
    const played = await apiClient.get<ServedPlay[]>('/last_played', { params });
    return played.map(readPlayedTrack);
  },
  fetchZoneEvents: async (params: {
    zoneId?: string;
    page?: number;
    limit?: number;
    from?: string;
    to?: string;
    search?: string;
  }) =>
    withoutNulls(await apiClient.get<Partial<ZoneEvent>[]>('/zone-events', { params })).flatMap(
      readZoneEvent,
    ),
};
