/*
 * Answers the routes for zones, their streaming devices, and the replacement of a playlist or
 * station wherever it is used. Handlers get zones through `findZone` and devices through
 * `findDevice`, which refuse what the user can't reach, so a new route should start there too. A
 * command goes from the zone to its linked device and then either changes stored settings or
 * reaches the player. Handlers change the stored zones and devices in place and answer with
 * reduced views of them.
 */
import { command, deviceOf, hasLiveStatus, loadPlayer, readDevice, sourceOf, unlinkDevice } from '../devices';
import { hasPermission, accountOwnerOf, zonesOf } from '../ownership';
import { findOr404, type SignedInRequest, type Routes } from '../http/request';
import { allOf, boolean, filled, number, oneOf, record, text } from '../http/fields';
import { Refusal, refuse } from '../http/refusal';
import { findMedia } from '../library';
import { omit, showZone } from '../present';
import type { Id, TrackMetadata } from '../records';
import { mediaToPlay, newZone } from '../requests';
import type { StoredDevice, StoredZone } from '../world';
import { addZone, removeZone, setMedia } from '../zones';

/**
 * A zone outside the user's reach gives 404, like one that doesn't exist. The id comes from the
 * path unless the caller passes another.
 */
export function findZone(request: SignedInRequest, id = request.param('id')): StoredZone {
  const zone = findOr404(request.world.zones, id, 'zone');
  if (zonesOf(request.world, request).includes(zone)) return zone;
  return refuse(404, `There is no zone "${id}".`);
}

function createZone(request: SignedInRequest) {
  const { live, world, me, body, param } = request;
  if (!hasPermission(me, 'zone:create')) refuse(403, 'You may not add zones.');
  const fields = allOf(body, newZone);
  // "0" in the path means that the zone belongs to no location.
  const locationId = param('locationId') === '0' ? undefined : param('locationId');
  const ownerId = accountOwnerOf(world, me.id);
  // Users may give their own id as the location without a look-up. Any other location has to
  // belong to the account owner and otherwise counts as not found.
  if (locationId !== undefined && locationId !== me.id) {
    const location = findOr404(world.locations, locationId, 'location');
    if (location.brandId !== ownerId) refuse(404, `There is no location "${locationId}".`);
  }
  // `ownerId` and `locationId` come last, so they win over fields of the same name in the body.
  return showZone(live, addZone(live, me, { ...fields, ownerId, locationId }));
}

function changeZone(request: SignedInRequest) {
  const zone = findZone(request);
  // This is read before the zone changes, so a refusal here leaves the zone as it was.
  const media = mediaToPlay(request.body.mediaToPlay);
  // The other fields need no permission: the page also changes them when a user plays music in the zone or creates an
  // item.
  if (('name' in request.body || 'description' in request.body) && !hasPermission(request.me, 'zone:edit'))
    refuse(403, 'You may not change zones.');
  // `mediaToPlay` is left out because `setMedia` has to apply it; a plain assignment would bypass
  // that.
  Object.assign(zone, omit(request.body, 'mediaToPlay'));
  if (media) setMedia(request.live, zone, media);
  return showZone(request.live, zone);
}

const failed = (message: string) => ({ success: false, message });

/** If the device refuses, the status is still 200, with `success: false`. */
function sendCommand(request: SignedInRequest) {
  const { live, body } = request;
  const zone = findZone(request);
  const { type } = allOf(body, {
    type: oneOf(
      'pause',
      'resume',
      'next',
      'previous',
      'stop',
      'refresh_content',
      'set_volume',
      'set_crossfade',
    ),
  });
  // Without parameters, `allOf` still gets an object to check.
  const params = record(body.params) ?? {};
  const device = deviceOf(live, zone);
  if (!device) return failed('Device not linked');
  if (!device.reachable) return failed('Command not sent: the device is offline');
  // The order of the branches matters: refreshing works on any reachable device, so it comes
  // before the check for live status that the other commands have to pass. Only pause, resume,
  // next, previous and stop get to `command`.
  if (type === 'refresh_content') loadPlayer(live, zone, device);
  else if (!hasLiveStatus(device)) return failed('Command not sent: the device only refreshes its content');
  else if (type === 'set_volume') {
    device.volume = allOf(params, { volume: number }).volume;
  } else if (type === 'set_crossfade') {
    const { enabled, durationS } = allOf(params, { enabled: boolean, durationS: number });
    // The crossfade is stored in the zone, but the volume in the device.
    zone.crossfade = { enabled, crossFadeDuration: durationS };
  } else command(live, zone, device, type);
  return { success: true, message: 'Command sent' };
}

function readStatus(request: SignedInRequest) {
  const zone = findZone(request);
  const device = deviceOf(request.live, zone);
  // No linked device and a device without live status give the same answer.
  if (!device || !hasLiveStatus(device)) return refuse(404, 'This zone has no live device.');
  return readDevice(request.live, zone, device);
}

function reportPlaying(request: SignedInRequest) {
  const { body } = request;
  const { trackId, started, source } = allOf(body, { trackId: filled, started: text, source: filled });
  const metadata = record(body.metadata) as TrackMetadata | undefined;
  // The whole object is replaced, so nothing of the previous track remains. Without metadata, the
  // title, artist and cover are undefined.
  findZone(request).playing = {
    track: trackId,
    started,
    source,
    title: metadata?.title,
    artistName: metadata?.artist,
    coverImage: metadata?.artwork,
    metadata,
  };
}

function linkDevice(request: SignedInRequest) {
  const zone = findZone(request);
  // Both the zone and the device are found before anything changes, so a refused request keeps the
  // existing links.
  const device = findDevice(request, allOf(request.body, { streamingDeviceId: filled }).streamingDeviceId);
  // Unlinking goes by the device's id alone, so it has to happen before this zone gets that id.
  unlinkDevice(request.live, device.id);
  zone.streamingDevice = device.id;
  // The track that is playing stays; only its source changes to the new device.
  zone.playing = { ...zone.playing, source: sourceOf(device) };
  delete device.player;
}

/** Replaces an item in all zones and schedules that play it. */
function replaceMedia({ live, world, me, body }: SignedInRequest) {
  const kind = oneOf('playlist', 'station');
  const { fromId, toId, fromType, toType } = allOf(body, {
    fromId: filled,
    toId: filled,
    fromType: kind,
    toType: kind,
  });
  // Only the new item has to exist. The old one is just compared, so its id may belong to an item
  // that is already gone.
  if (!findMedia(world, { type: toType, id: toId })) refuse(404, `There is no ${toType} "${toId}".`);
  const accountOwner = accountOwnerOf(world, me.id);
  for (const zone of world.zones.values()) {
    // A zone without media gives an undefined type and id, which match nothing.
    const { type, id } = zone.mediaToPlay ?? {};
    if (zone.ownerId === accountOwner && type === fromType && id === fromId)
      setMedia(live, zone, { type: toType, id: toId });
  }
  for (const slot of world.timeslots.values()) {
    // The order of the keys matters. From playlist to station, the playlist becomes null and the
    // station gets the new id. From playlist to playlist, both keys are the same, and the later
    // one wins, so the slot gets the new id instead of null.
    if (slot[fromType] === fromId) Object.assign(slot, { [fromType]: null, [toType]: toId });
  }
}

/**
 * A device of another account gives 404, as if it didn't exist.
 */
function findDevice({ world, me }: SignedInRequest, id: Id): StoredDevice {
  const device = findOr404(world.devices, id, 'device');
  return device.ownerId === accountOwnerOf(world, me.id)
    ? device
    : refuse(404, `There is no device "${id}".`);
}

export const zoneRoutes: Routes = {
  'GET /zones': request => zonesOf(request.world, request).map(zone => showZone(request.live, zone)),
  'GET /zones/:id': request => showZone(request.live, findZone(request)),
  'POST /zones/:locationId': createZone,
  'PATCH /zones/:id': changeZone,
  'DELETE /zones/:id': request => {
    if (!hasPermission(request.me, 'zone:delete'))
      throw new Refusal(403, { message: 'You may not delete zones.' });
    removeZone(request.live, request.me, findZone(request));
  },
  'PUT /zones/:id/streaming-device': linkDevice,
  'DELETE /zones/:id/streaming-device': request => {
    // Only the zone's link goes; the device's record stays and can be linked again.
    delete findZone(request).streamingDevice;
  },
  'GET /zones/:id/device-status': readStatus,
  'POST /zones/:id/command': sendCommand,
  'POST /zones/:id/playing': reportPlaying,

  'POST /media/replace': replaceMedia,

  'GET /streaming-devices': ({ world, me }) =>
    [...world.devices.values()]
      .filter(device => device.ownerId === accountOwnerOf(world, me.id))
      .map(showDevice),
  'GET /streaming-devices/:id': request => showDevice(findDevice(request, request.param('id'))),
};

/**
 * Picks the fields to show, so the owner, volume and player of the stored device stay out of
 * answers. The routes above can use this constant because they call it only when a request comes.
 */
const showDevice = ({ _id, id, name, serialNumber, brand }: StoredDevice) => ({
  _id,
  id,
  name,
  serialNumber,
  brand,
});
