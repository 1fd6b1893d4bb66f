import type { Clock } from '../../core/clock';

const CHECK_MS = 1_000;
/** Most tracks sound before anybody notices that they were awaited. */
const NOTICED_AFTER = 2;

/** Notices when music that plays is not heard: its file or the network is awaited. Gives the switch. */
export function createSilenceWatch(
  isSounding: () => boolean,
  report: (isSilent: boolean) => void,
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
      report(quietChecks >= NOTICED_AFTER);
    });
  };
}
