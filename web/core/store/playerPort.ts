import type { Zone } from '../zones/zoneTypes';

/** Player functions for `core`, which can't import `playback`: the player registers them here. */
type PlayerPort = {
  /** Loads what the zone is playing into the player. */
  initializePlayerFromZone(zone: Zone): void;
  clearTrack(): void;
  /** Anything but a finite number is ignored; 0 switches the crossfade off. */
  setCrossfadeDuration(seconds: number | undefined): void;
};

let registered: PlayerPort | undefined;

export function registerPlayer(port: PlayerPort): void {
  registered = port;
}

/** Without a player (in the mini player's window, and in tests) these functions do nothing. */
export const playerPort: PlayerPort = {
  initializePlayerFromZone: zone => registered?.initializePlayerFromZone(zone),
  clearTrack: () => registered?.clearTrack(),
  setCrossfadeDuration: seconds => registered?.setCrossfadeDuration(seconds),
};
