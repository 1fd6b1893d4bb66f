import { cancelEvent } from '../screen/stopEvent';

/** Screen readers announce the text after the name of a control. In JSX, the linter rejects this attribute. */
export const description = (text: string | undefined) => ({ 'aria-description': text });

/**
 * For a disabled button that explains why: `aria-disabled` keeps it focusable, and clicks do nothing. Spread it after
 * `onClick`, inside a `Tooltip` with the same reason.
 */
export const lockedBy = (reason: string | undefined) =>
  reason === undefined ? {} : { 'aria-disabled': true, ...description(reason), onClick: cancelEvent };
