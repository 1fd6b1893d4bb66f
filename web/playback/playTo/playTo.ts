import { createSelector } from '@reduxjs/toolkit';
import i18next from 'i18next';
import { requirePermission } from '../../core/auth/permissions';
import { selectZonesModalActions } from '../../core/modals/selectZonesModalSlice';
import { useAppSelector } from '../../core/store/hooks';
import type { AppDispatch } from '../../core/store/storeTypes';
import { showLastingToast, showSuccessToast } from '../../core/toasts';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { selectZones } from '../../core/zones/zonesSelectors';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { withColon } from '../../texts/formats';
import { playMediaOnZones, ZonesRefusedError, type ZoneOptions } from './playMediaOnZones';

/** The zones that play on a device. */
export const selectRemotePlayTargets = createSelector([selectZones], zones => {
  const remoteZones = zones.filter(isStreamingDeviceZone);
  const count = remoteZones.length;
  const [onlyZone = null] = remoteZones;
  return { remoteZones, count, hasRemoteTargets: count > 0, singleTarget: count === 1 ? onlyZone : null };
});

export const useRemotePlayTargets = () => useAppSelector(selectRemotePlayTargets);

type AssignOptions = Pick<ZoneOptions, 'onZoneSettled'> & {
  zones: readonly Zone[];
  isBrandAdmin: boolean;
  mediaName?: string;
  /** The account's words for one zone and for several. */
  zoneLabelSingular?: string;
  zoneLabelPlural?: string;
};

/** Sets what the zones play and shows a message with the result. Also rejects after a failure. */
export async function assignMediaToZones(
  dispatch: AppDispatch,
  zoneIds: readonly string[],
  { id, type }: MediaContext,
  { mediaName, zoneLabelSingular, zoneLabelPlural, ...options }: AssignOptions,
): Promise<void> {
  if (zoneIds.length === 0) return;
  let count: number;
  try {
    count = await playMediaOnZones(dispatch, zoneIds, { type, id }, options);
  } catch (error) {
    // After a sign-out the request fails with another error, which the next user must not see.
    if (error instanceof ZonesRefusedError) {
      const failure = i18next.t('Failed to assign default media', { ns: 'locations' });
      showLastingToast('error', `${withColon(failure)} ${error.zoneNames}`);
    }
    throw new Error('Failed to play media to zones', { cause: error });
  }
  // The user may have chosen other media for all of them meanwhile.
  if (count === 0) return;
  showSuccessToast(
    i18next.t('{{mediaName}} assigned to {{count}} zones', {
      ns: 'locations',
      mediaName: mediaName?.trim() || id,
      count,
      zones: (count === 1 ? zoneLabelSingular : zoneLabelPlural) ?? i18next.t('zones', { ns: 'zones' }),
    }),
  );
}

type RemotePlay = Omit<AssignOptions, 'zones'> & {
  dispatch: AppDispatch;
  mediaToPlay: MediaContext;
  coverImage?: string | null;
  remoteZones: readonly Zone[];
  allZones: readonly Zone[];
};

/** Plays the media on the only zone with a device. If there are several, the user chooses. */
export function playOnRemoteZones({
  dispatch,
  mediaToPlay,
  coverImage,
  remoteZones,
  allZones,
  ...options
}: RemotePlay): void {
  const [first, second] = remoteZones;
  if (!first) return;
  requirePermission('zone:edit', () => {
    if (second) {
      const { id, type } = mediaToPlay;
      dispatch(selectZonesModalActions.open({ id, type, name: options.mediaName, coverImage }));
    } else {
      // The user has been told of a failure already.
      assignMediaToZones(dispatch, [first.id], mediaToPlay, { ...options, zones: allZones }).catch(() => {});
    }
  });
}
