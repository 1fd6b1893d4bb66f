import type { Zone } from '../zones/zoneTypes';

/** What session and zones ask of the player, which stands further right and registers itself. */
type PlayerPort = {
  /** Takes over what the zone is playing. */
  initializePlayerFromZone(zone: Zone): void;
  clearTrack(): void;
  /** Anything but a finite number is ignored; 0 switches the crossfade off. */
  setCrossfadeDuration(seconds: number | undefined): void;
};

let registered: PlayerPort | undefined;

export function registerPlayer(port: PlayerPort): void {
  registered = port;
}

/** Without a player (the mini-player window, tests) the requests come to nothing. */
export const playerPort: PlayerPort = {
  initializePlayerFromZone: zone => registered?.initializePlayerFromZone(zone),
  clearTrack: () => registered?.clearTrack(),
  setCrossfadeDuration: seconds => registered?.setCrossfadeDuration(seconds),
};
