import type { ZonePlaying } from '../../core/zones/zoneTypes';

/** Returns the position in seconds and the volume from 0 to 1, if the device reports them. */
export function readDevicePosition(playing: ZonePlaying | undefined): { position?: number; volume?: number } {
  const { positionMs, volume } = playing?.metadata ?? {};
  return {
    position: typeof positionMs === 'number' && positionMs >= 0 ? positionMs / 1000 : undefined,
    volume: typeof volume === 'number' ? volume / 100 : undefined,
  };
}
