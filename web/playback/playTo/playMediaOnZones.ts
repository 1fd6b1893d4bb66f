import i18next from 'i18next';
import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import { settleAll } from '../../core/requests/settleAll';
import { assertSession, currentSession } from '../../core/service/session';
import type { AppDispatch } from '../../core/store/storeTypes';
import { showLastingToast } from '../../core/toasts';
import { setZoneMedia, startMediaChoice } from '../../core/zones/changeZone';
import { nameZones } from '../../core/zones/zoneNames';
import { getZoneStreamingDeviceId } from '../../core/zones/zoneRules';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { withColon } from '../../texts/formats';

export type ZoneOptions = {
  /** The records of the zones, for their names and devices. */
  zones?: readonly Zone[];
  /** For brand admins, the media are also added to those that the zones may play. */
  isBrandAdmin?: boolean;
  /** Called when the request for a zone has ended, also if it failed. */
  onZoneSettled?: () => void;
};

/** `zoneNames`: the zones that the service has refused to change. */
export class ZonesRefusedError extends Error {
  constructor(readonly zoneNames: string) {
    super(`Refused by ${zoneNames}`);
  }
}

/**
 * Sets what the zones play, without waiting for their devices. A device that is offline gets the media later, and the
 * user is told. Resolves to the number of zones that have the media now. Rejects with a `ZonesRefusedError` if the
 * service refuses some zones.
 */
export async function playMediaOnZones(
  dispatch: AppDispatch,
  zoneIds: readonly string[],
  media: MediaContext,
  { zones = [], isBrandAdmin = false, onZoneSettled }: ZoneOptions = {},
): Promise<number> {
  if (zoneIds.length === 0) return 0;
  const nameAll = (ids: readonly string[]) =>
    dispatch((_, getState) =>
      nameZones(
        getState(),
        zones.filter(({ id }) => ids.includes(id)),
      ),
    );
  const session = currentSession();
  const choices = zoneIds.map(id => ({ id, isLatest: startMediaChoice(id) }));
  const outcomes = await settleAll(
    choices,
    ({ id, isLatest }) => dispatch(setZoneMedia(id, media, isBrandAdmin, isLatest)),
    onZoneSettled,
  );
  assertSession(session);

  const refused: string[] = [];
  // Zones that share a device need one command.
  const zoneIdsByDevice = new Map<string, string[]>();
  for (const [at, { id, isLatest }] of choices.entries()) {
    const outcome = outcomes[at];
    if (outcome?.status !== 'fulfilled') {
      logError('Error updating zone:', outcome?.reason);
      refused.push(id);
      continue;
    }
    const zone = { ...zones.find(each => each.id === id), ...outcome.value };
    if (!zone.hasStreamingDevice || !isLatest()) continue;
    const device = getZoneStreamingDeviceId(zone) ?? id;
    zoneIdsByDevice.set(device, [...(zoneIdsByDevice.get(device) ?? []), id]);
  }
  const groups = [...zoneIdsByDevice.values()];
  const commands = settleAll(groups, ([first = '']) =>
    playerApi.sendZoneCommand(first, { type: 'refresh_content', params: {} }),
  );
  void commands.then(answers => {
    const unreached = groups.filter((_, at) => answers[at]?.status === 'rejected').flat();
    if (unreached.length === 0 || currentSession() !== session) return;
    const failure = withColon(i18next.t('Device offline', { ns: 'playingBar' }));
    showLastingToast('warning', `${failure} ${nameAll(unreached)}`);
  });
  if (refused.length > 0) throw new ZonesRefusedError(nameAll(refused));
  return choices.filter(({ isLatest }) => isLatest()).length;
}
