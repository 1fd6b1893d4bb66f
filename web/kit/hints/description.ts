import { cancelEvent } from '../screen/stopEvent';

/** Read out after the name of a control. The linter does not know the attribute yet. */
export const description = (text: string | undefined) => ({ 'aria-description': text });

/**
 * For a button that can't be pressed now: it stays in reach of finger and keyboard, so that everybody learns
 * why. Neither the form nor the row or menu around it gets the press. Comes after its `onClick`; the tooltip
 * with the same reason lies around it.
 */
export const lockedBy = (reason: string | undefined) =>
  reason === undefined ? {} : { 'aria-disabled': true, ...description(reason), onClick: cancelEvent };
