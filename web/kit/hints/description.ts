import type { SyntheticEvent } from 'react';

/** Read out after the name of a control. The linter does not know the attribute yet. */
export const description = (text: string | undefined) => ({ 'aria-description': text });

/** Neither the form nor the row or menu around it gets the press. */
const stop = (event: SyntheticEvent) => {
  event.preventDefault();
  event.stopPropagation();
};

/**
 * For a button that can't be pressed now: it stays in reach of finger and keyboard, so that everybody learns
 * why. Comes after its `onClick`; the tooltip with the same reason lies around it.
 */
export const lockedBy = (reason: string | undefined) =>
  reason === undefined ? {} : { 'aria-disabled': true, ...description(reason), onClick: stop };
