import { MEDIA_KINDS } from '../mediaKinds';
import { isDeviceSilentState, isDeviceTransitioningState, readDeviceState } from './deviceRules';
import type {
  AuthorizedList,
  AuthorizedMediaType,
  DeviceSource,
  DeviceStatus,
  StreamingDeviceLink,
  Zone,
  ZonePatch,
  ZonePlaying,
} from './zoneTypes';

const MINUTE_MS = 60_000;
/** How long a zone counts as streaming after a track has started. Sonos devices report less often. */
const STREAMING_MS = 30 * MINUTE_MS;
const SONOS_STREAMING_MS = 90 * MINUTE_MS;

type DeviceLinks = Pick<Zone, 'streamingDevice' | 'device'>;

const linkId = (link: StreamingDeviceLink | null | undefined) =>
  typeof link === 'string' ? link : link?._id || link?.id || link?.$oid;

export const getZoneStreamingDeviceId = (zone: DeviceLinks | null | undefined) =>
  linkId(zone?.streamingDevice) || linkId(zone?.device) || undefined;

export const isStreamingDeviceZone = (zone: DeviceLinks | null | undefined) =>
  Boolean(zone?.streamingDevice || zone?.device);

export const isDeviceSource = (source: string | undefined): source is DeviceSource =>
  source === 'devodoZu' || source === 'dudezid';

export const toDeviceSource = (text: string | undefined): DeviceSource =>
  text === 'dudezid' ? 'dudezid' : 'devodoZu';

/**
 * Whether the zone can play in the desktop application while the computer is offline. Zones with a streaming device
 * can't, because the page controls devices through the service.
 */
export const isZoneAvailableOffline = (zone: Zone) => zone.active && !isStreamingDeviceZone(zone);

export function withStreamingState<T extends Pick<Zone, 'online' | 'playing'>>(
  zone: T,
  now = Date.now(),
): T & Pick<Zone, 'isStreaming'> {
  return { ...zone, isStreaming: isStreamingAt(zone, now) };
}

function isStreamingAt({ online, playing }: Pick<Zone, 'online' | 'playing'>, now: number) {
  if (online === false || !playing?.started || isDeviceSilentState(playing.metadata?.state)) return false;
  const limit = playing.source === 'sonos' ? SONOS_STREAMING_MS : STREAMING_MS;
  return now - Date.parse(playing.started) <= limit;
}

/**
 * Merges a response into the zone's record. `GET /zones` lacks some fields of `GET /zones/:id`, such as the allowed
 * media: these keep their values.
 */
export function mergeZoneRecord(previous: Zone | null | undefined, fresh: Zone): Zone {
  const held: Partial<Zone> = previous ?? {};
  const isSameDevice = getZoneStreamingDeviceId(fresh) === getZoneStreamingDeviceId(previous);
  const online = fresh.online ?? (isSameDevice ? held.online : undefined);
  const isStreaming = fresh.isStreaming && online !== false;
  const { mediaAtService } = held;
  // The service still has the former media: what was chosen offline isn't saved yet.
  const isUnsent =
    mediaAtService !== undefined && [undefined, mediaAtService?.id].includes(fresh.mediaToPlay?.id);
  return {
    ...fresh,
    online,
    isStreaming,
    authorizedStations: fresh.authorizedStations ?? held.authorizedStations,
    authorizedPlaylists: fresh.authorizedPlaylists ?? held.authorizedPlaylists,
    authorizedSchedules: fresh.authorizedSchedules ?? held.authorizedSchedules,
    // A zone that plays again isn't inactive any more, even if the response lacks this field.
    isZoneNewlyInactive: fresh.isZoneNewlyInactive ?? (isStreaming ? undefined : held.isZoneNewlyInactive),
    ...(isUnsent && { mediaAtService, mediaToPlay: held.mediaToPlay }),
  };
}

/** Merges a device's status into its zone. */
export function mergeDeviceStatus(zone: Zone, status: DeviceStatus, now = Date.now()): Zone {
  const state = readDeviceState(status);
  const playing = isDeviceTransitioningState(state)
    ? zone.playing
    : mergePlaying(zone.playing, status.playing, state);
  const merged = {
    ...zone,
    ...(status.online !== undefined && { online: status.online }),
    ...(playing && { playing }),
  };
  return withStreamingState(merged, now);
}

/** The status of a stopped device may contain only its state. The last track then stays. */
function mergePlaying(old: ZonePlaying | undefined, fresh: ZonePlaying | undefined, state?: string) {
  if (!old && !fresh) return undefined;
  const isOtherTrack = (['track', 'title', 'started'] as const).some(
    key => fresh?.[key] && fresh[key] !== old?.[key],
  );
  const metadata = fresh?.metadata ?? (isOtherTrack ? undefined : old?.metadata);
  return { ...old, ...fresh, metadata: state ? { ...metadata, state } : metadata };
}

export const isMediaAuthorizedOnZone = (zone: Zone, type: AuthorizedMediaType, id: string) =>
  Boolean(zone[MEDIA_KINDS[type].zoneList]?.includes(id));

/**
 * The change that lets a zone play the item. It is empty if the item is already allowed. It is also empty if the zone's
 * list of allowed items isn't loaded, because a list with only this item would replace the one that the service has.
 */
export function buildAuthorizationPatch(zone: Zone, type: AuthorizedMediaType, id: string): ZonePatch {
  const list = MEDIA_KINDS[type].zoneList;
  const held = zone[list];
  return !held || held.includes(id) ? {} : { [list]: [...held, id] };
}

type LibraryIds = { stations: string[]; playlists: string[]; schedules: string[] };

/** The change that lets a zone play these items; null if there is nothing to add. */
export function buildMissingAuthorizationsPatch(zone: Zone, ids: LibraryIds): ZonePatch | null {
  const patch: ZonePatch = {};
  const authorize = (list: AuthorizedList, wanted: string[]) => {
    if (!zone[list]) return;
    const held = new Set(zone[list]);
    const missing = wanted.filter(id => !held.has(id));
    if (missing.length > 0) patch[list] = [...held, ...missing];
  };
  authorize('authorizedStations', ids.stations);
  authorize('authorizedPlaylists', ids.playlists);
  authorize('authorizedSchedules', ids.schedules);
  return Object.keys(patch).length > 0 ? patch : null;
}

/** The items that no zone may play yet. */
export function findUnoffered(zones: readonly Zone[], { stations, playlists, schedules }: LibraryIds) {
  const leaveOut = (list: AuthorizedList, ids: string[]) => {
    const offered = new Set(zones.flatMap(zone => zone[list]));
    return ids.filter(id => !offered.has(id));
  };
  return {
    stations: leaveOut('authorizedStations', stations),
    playlists: leaveOut('authorizedPlaylists', playlists),
    schedules: leaveOut('authorizedSchedules', schedules),
  };
}
