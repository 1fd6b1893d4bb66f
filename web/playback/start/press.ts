import { currentSession } from '../../core/service/session';

/** A click, tap or key that starts or ends music. */
export type Press = {
  /** False after another press or in another session: whatever this press still waits for must then have no effect. */
  isNewest: () => boolean;
  /** Music that was clicked earlier and is still loading will follow what this press plays, not replace it. */
  overtake: () => void;
  /** A later press has overtaken this one. */
  isOvertaken: () => boolean;
};

let presses = 0;
let overtakes = 0;

/** The last press. `isNewest` will tell whether the user has pressed something else since. */
export function lastPress(): Press {
  const session = currentSession();
  const own = presses;
  let seen = overtakes;
  return {
    isNewest: () => own === presses && session === currentSession(),
    overtake: () => void (seen = overtakes += 1),
    isOvertaken: () => seen !== overtakes,
  };
}

/** Registers a press: whatever earlier presses still wait for has no effect any more. */
export function newPress(): Press {
  presses += 1;
  return lastPress();
}
