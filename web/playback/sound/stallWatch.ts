import type { Clock } from '../../core/clock';

const CHECK_MS = 1_000;
/** Music counts as stalled after this many checks without sound. Most tracks start earlier. */
const STALLED_AFTER = 2;

/** Reports when music should play but doesn't. The returned function starts and stops the checks. */
export function createStallWatch(
  isSounding: () => boolean,
  report: (isStalled: boolean) => void,
  clock: Clock,
) {
  let stop: (() => void) | undefined;
  return (isPlaying: boolean) => {
    if (isPlaying === (stop !== undefined)) return;
    stop?.();
    stop = undefined;
    report(false);
    if (!isPlaying) return;
    let quietChecks = 0;
    stop = clock.every(CHECK_MS, () => {
      quietChecks = isSounding() ? 0 : quietChecks + 1;
      report(quietChecks >= STALLED_AFTER);
    });
  };
}
