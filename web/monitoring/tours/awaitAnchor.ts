import { isUserBusy } from '../../kit/screen/isUserBusy';
import { findAnchor } from './findAnchor';

type Polling = {
  /** Until the first look. */
  delayMs?: number;
  everyMs: number;
  /** How often it is looked for before the wait is over. */
  looks: number;
};

/**
 * Waits for something that a tour explains, and never ends while the user is at work. `onEnd` hears
 * whether it is there. Gives back what gives it up.
 */
export function awaitAnchor(
  selectors: readonly string[],
  { delayMs = 0, everyMs, looks }: Polling,
  onEnd: (isThere: boolean) => void,
) {
  let looksLeft = looks;
  const look = () => {
    const isFree = !isUserBusy();
    const isThere = isFree && findAnchor(...selectors) !== null;
    if (isFree) looksLeft -= 1;
    if (isThere || (isFree && looksLeft <= 0)) onEnd(isThere);
    else timer = setTimeout(look, everyMs);
  };
  let timer = setTimeout(look, delayMs);
  return () => clearTimeout(timer);
}
