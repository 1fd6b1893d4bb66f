import { inOrder } from '../../core/inOrder';
import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import type { AppDispatch } from '../../core/storeTypes';
import { buildAuthorizationPatch, getZoneStreamingDeviceId } from '../../core/zones/zoneRules';
import type { MediaContext, Zone, ZonePatch } from '../../core/zones/zoneTypes';
import { updateZoneMediaToPlay } from '../../core/zones/zonesActions';
import { zonesApi } from '../../core/zones/zonesApi';
import { fetchUserZones } from '../../core/zones/zonesOperations';

type ZoneOptions = {
  /** The records of the zones, as far as they are known. */
  zones?: readonly Zone[];
  /** A brand admin's zones may play whatever they are given. */
  isBrandAdmin?: boolean;
};

/** Gives each zone the media to play from now on. Fails when one of them does not take it. */
export async function playMediaOnZones(
  dispatch: AppDispatch,
  zoneIds: readonly string[],
  media: MediaContext,
  { zones = [], isBrandAdmin = false }: ZoneOptions = {},
): Promise<void> {
  if (zoneIds.length === 0) return;
  const findZone = (zoneId: string) => zones.find(({ id }) => id === zoneId);

  const withDevice = await Promise.all(
    zoneIds.map(async id => {
      const patch = { mediaToPlay: media, ...(isBrandAdmin && allow(findZone(id), media)) };
      const { hasStreamingDevice } = await editZone(id, patch);
      return hasStreamingDevice ? [id] : [];
    }),
  );

  // Zones that share a device need one command.
  const zoneIdsByDevice = new Map<string, string>();
  for (const id of withDevice.flat()) {
    const device = getZoneStreamingDeviceId(findZone(id)) ?? id;
    if (!zoneIdsByDevice.has(device)) zoneIdsByDevice.set(device, id);
  }
  await Promise.all(
    [...zoneIdsByDevice.values()].map(id =>
      playerApi.sendZoneCommand(id, { type: 'refresh_content', params: {} }),
    ),
  );

  for (const id of zoneIds) dispatch(updateZoneMediaToPlay({ id, context: media }));
  void dispatch(fetchUserZones());
}

/** Takes turns with other edits of the zone's lists: the service takes whole lists only. */
async function editZone(id: string, patch: ZonePatch) {
  try {
    return await inOrder(`authorizations of ${id}`, () => zonesApi.editZone(id, patch));
  } catch (error) {
    logError('Error updating zone:', error);
    throw error;
  }
}

function allow(zone: Zone | undefined, { type, id }: MediaContext): ZonePatch {
  if (!zone || type === 'premadeStation' || type === 'premadePlaylist') return {};
  return buildAuthorizationPatch(zone, type, id);
}
