// Seconds that the current track has played, even if muted, without pauses and loading. Not in the Redux state, because
// no component shows them.

let seconds = 0;

export const listenedSeconds = () => seconds;

export function tickListenedSeconds(): number {
  seconds += 1;
  return seconds;
}

export function resetListenedSeconds(): void {
  seconds = 0;
}
