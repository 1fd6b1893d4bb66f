import i18next from 'i18next';
import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import type { AppDispatch } from '../../core/storeTypes';
import { showWarningToast } from '../../core/toasts';
import { editZones } from '../../core/zones/editZones';
import { buildAuthorizationPatch, getZoneStreamingDeviceId } from '../../core/zones/zoneRules';
import type { MediaContext, Zone, ZonePatch } from '../../core/zones/zoneTypes';
import { fetchUserZones } from '../../core/zones/zonesOperations';

type ZoneOptions = {
  /** The records of the zones, for their names. */
  zones?: readonly Zone[];
  /** A brand admin's zones may play whatever they are given. */
  isBrandAdmin?: boolean;
};

/** These zones play on what they played before; all others have the new media. */
export class ZonesRefusedError extends Error {
  constructor(readonly zoneNames: string) {
    super(`Refused by ${zoneNames}`);
  }
}

/**
 * Gives each zone the media to play from now on. A device that is away gets it when it is back, which the
 * user is told. Fails with a `ZonesRefusedError` when a zone did not take it.
 */
export async function playMediaOnZones(
  dispatch: AppDispatch,
  zoneIds: readonly string[],
  media: MediaContext,
  { zones = [], isBrandAdmin = false }: ZoneOptions = {},
): Promise<void> {
  if (zoneIds.length === 0) return;
  const nameAll = (ids: readonly string[]) =>
    ids.map(id => zones.find(zone => zone.id === id)?.name ?? id).join(', ');
  const patchFor = (zone: Zone) => ({ mediaToPlay: media, ...(isBrandAdmin && allow(zone, media)) });
  const outcomes = await dispatch(editZones(zoneIds, patchFor)).catch((reason: unknown) =>
    zoneIds.map(() => ({ status: 'rejected' as const, reason })),
  );

  const refused: string[] = [];
  // Zones that share a device need one command.
  const zoneIdsByDevice = new Map<string, string[]>();
  for (const [at, id] of zoneIds.entries()) {
    const outcome = outcomes[at];
    if (outcome?.status !== 'fulfilled') {
      logError('Error updating zone:', outcome?.reason);
      refused.push(id);
    } else if (outcome.value?.hasStreamingDevice) {
      const device = getZoneStreamingDeviceId(outcome.value) ?? id;
      zoneIdsByDevice.set(device, [...(zoneIdsByDevice.get(device) ?? []), id]);
    }
  }
  const unreached = await Promise.all(
    [...zoneIdsByDevice.values()].map(async ids => {
      const [first = ''] = ids;
      const command = playerApi.sendZoneCommand(first, { type: 'refresh_content', params: {} });
      return command.then(
        () => [],
        () => ids,
      );
    }),
  );
  void dispatch(fetchUserZones());
  const away = nameAll(unreached.flat());
  if (away) showWarningToast(`${i18next.t('Device offline', { ns: 'playingBar' })}: ${away}`);
  if (refused.length > 0) throw new ZonesRefusedError(nameAll(refused));
}

function allow(zone: Zone, { type, id }: MediaContext): ZonePatch {
  if (type === 'premadeStation' || type === 'premadePlaylist') return {};
  return buildAuthorizationPatch(zone, type, id);
}
