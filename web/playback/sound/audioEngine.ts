import type { SoundEngine } from './soundEngine';

let registered: SoundEngine | undefined;

export function registerEngine(engine: SoundEngine): void {
  registered = engine;
}

/**
 * Direct access to the page's sound, for components that can't wait for the player's state. In the window of the mini
 * player there is no sound, and calls have no effect.
 */
export const audioEngine = {
  pauseAudio: () => registered?.pauseAudio(),
  setPlayerVolume: (volume: number) => registered?.setPlayerVolume(volume),
  setCurrentTimeForPlayer: (seconds: number) => registered?.setCurrentTimeForPlayer(seconds),
  /** Seconds; `NaN` if unknown. */
  getCurrentDuration: () => registered?.getCurrentDuration() ?? NaN,
  /** Whether the current track plays now, even if muted: false while it is paused or loading. */
  isSounding: () => registered?.isSounding() ?? false,
};
