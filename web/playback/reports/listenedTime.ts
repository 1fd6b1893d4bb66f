// Seconds heard of the current track. They are no part of the state: nothing on screen shows them.

let seconds = 0;

export const listenedSeconds = () => seconds;

export function tickListenedSeconds(): number {
  seconds += 1;
  return seconds;
}

export function resetListenedSeconds(): void {
  seconds = 0;
}
