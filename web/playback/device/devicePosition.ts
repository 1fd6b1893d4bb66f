import type { ZonePlaying } from '../../core/zones/zoneTypes';

/** Seconds and a volume from 0 to 1, as far as the device reports them. */
export function readDevicePosition(playing: ZonePlaying | undefined): { position?: number; volume?: number } {
  const { positionMs, volume } = playing?.metadata ?? {};
  return {
    position: typeof positionMs === 'number' && positionMs >= 0 ? positionMs / 1000 : undefined,
    volume: typeof volume === 'number' ? volume / 100 : undefined,
  };
}
