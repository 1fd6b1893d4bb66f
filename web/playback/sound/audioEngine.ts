import type { SoundEngine } from './soundEngine';

let registered: SoundEngine | undefined;

export function registerEngine(engine: SoundEngine): void {
  registered = engine;
}

/**
 * The page's sound, for screens that follow the user's hand faster than the state does. It follows
 * the player's state by itself; in the mini player's window there is none.
 */
export const audioEngine = {
  pauseAudio: () => registered?.pauseAudio(),
  setPlayerVolume: (volume: number) => registered?.setPlayerVolume(volume),
  setCurrentTimeForPlayer: (seconds: number) => registered?.setCurrentTimeForPlayer(seconds),
  /** Seconds; not a number while nobody knows. */
  getCurrentDuration: () => registered?.getCurrentDuration() ?? NaN,
  /** Whether the current track is heard right now, rather than awaited. */
  isSounding: () => registered?.isSounding() ?? false,
};
