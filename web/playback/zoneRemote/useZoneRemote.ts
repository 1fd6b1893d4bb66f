import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import { useAppDispatch } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { showErrorToast } from '../../core/toasts';
import { hasLiveDeviceStatus, isDevicePlayingState } from '../../core/zones/deviceRules';
import { fetchDeviceStatus, invalidateDeviceStatus } from '../../core/zones/deviceStatus';
import { updateZoneFromDeviceStatus } from '../../core/zones/zonesActions';
import type { Zone } from '../../core/zones/zoneTypes';

type ButtonCommand = 'pause' | 'resume' | 'next' | 'previous';

/** How long a device needs to report the effect of a command. */
const SETTLE_MS = 300;
const SETTLE_AFTER_SKIP_MS = 3_000;
const VOLUME_DELAY_MS = 80;
/** For this long after a command, reports don't move the slider: they may be older. */
const VOLUME_HOLD_MS = 1_500;

const refreshZone =
  (zoneId: string): AppThunk<Promise<void>> =>
  async dispatch => {
    invalidateDeviceStatus(zoneId);
    try {
      const status = await fetchDeviceStatus(zoneId);
      if (hasLiveDeviceStatus(status)) dispatch(updateZoneFromDeviceStatus({ zoneId, status }));
    } catch (error) {
      logError(`Failed to refresh zone ${zoneId}:`, error);
    }
  };

function useFailureToast() {
  const { t } = useTranslation('locations');
  return () => showErrorToast(t('Failed to send command to device'));
}

/** Play, pause and skip; one command at a time. */
export function useZoneButtons({ id, online, playing }: Zone) {
  const dispatch = useAppDispatch();
  const showFailure = useFailureToast();
  const [pending, setPending] = useState<ButtonCommand | null>(null);
  /** Whether the device should be playing after the last click, until it reports so. */
  const [expected, setExpected] = useState<boolean | null>(null);
  const isDevicePlaying = isDevicePlayingState(playing?.metadata?.state);
  if (expected === isDevicePlaying) setExpected(null);

  const send = async (type: ButtonCommand) => {
    if (online !== true || pending) return;
    setPending(type);
    const isSkip = type === 'next' || type === 'previous';
    if (!isSkip) setExpected(type === 'resume');
    try {
      await playerApi.sendZoneCommand(id, { type, params: {} });
      await new Promise(resolve => setTimeout(resolve, isSkip ? SETTLE_AFTER_SKIP_MS : SETTLE_MS));
      void dispatch(refreshZone(id));
    } catch {
      showFailure();
      setExpected(null);
    }
    setPending(null);
  };
  return { send, pending, isPlaying: expected ?? isDevicePlaying };
}

/** `deviceVolume` runs from 0 to 1, as the slider does. */
export function useZoneVolume({ id, online }: Zone, deviceVolume: number) {
  const showFailure = useFailureToast();
  /** The volume that the user has chosen, until the device reports another one or refuses it. */
  const [wanted, setWanted] = useState<number | null>(null);
  const heldUntil = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  useEffect(() => {
    if (performance.now() >= heldUntil.current) setWanted(null);
  }, [deviceVolume]);

  const send = (value: number) => {
    clearTimeout(timer.current);
    if (online !== true) return;
    const until = (heldUntil.current = performance.now() + VOLUME_HOLD_MS);
    const command = { type: 'set_volume', params: { volume: Math.round(value * 100) } } as const;
    playerApi.sendZoneCommand(id, command).catch(() => {
      showFailure();
      const isLatest = heldUntil.current === until;
      if (isLatest) setWanted(null);
    });
  };
  return {
    volume: wanted ?? deviceVolume,
    move(value: number) {
      setWanted(value);
      clearTimeout(timer.current);
      timer.current = setTimeout(() => send(value), VOLUME_DELAY_MS);
    },
    send,
  };
}
