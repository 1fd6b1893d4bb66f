import { isUserBusy } from '../../kit/screen/isUserBusy';
import { findAnchor } from './findAnchor';

type Polling = {
  /** Delay before the first check. */
  delayMs?: number;
  everyMs: number;
  /** Maximum number of checks. */
  maxChecks: number;
};

/**
 * Checks repeatedly whether an element that a tour explains is visible, and calls `onEnd` with the result. While the
 * user is typing, or in a dialog or menu, it only waits. Returns a function that cancels this.
 */
export function awaitAnchor(
  selectors: readonly string[],
  { delayMs = 0, everyMs, maxChecks }: Polling,
  onEnd: (isThere: boolean) => void,
) {
  let checksLeft = maxChecks;
  const look = () => {
    const isFree = !isUserBusy();
    const isThere = isFree && findAnchor(...selectors) !== null;
    if (isFree) checksLeft -= 1;
    if (isThere || (isFree && checksLeft <= 0)) onEnd(isThere);
    else timer = setTimeout(look, everyMs);
  };
  let timer = setTimeout(look, delayMs);
  return () => clearTimeout(timer);
}
