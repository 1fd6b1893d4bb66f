/** For a `Modal` that nobody may close while it is at work. */
export const heldWhile = (isBusy: boolean) => ({
  closable: !isBusy,
  keyboard: !isBusy,
  mask: { closable: !isBusy },
});
