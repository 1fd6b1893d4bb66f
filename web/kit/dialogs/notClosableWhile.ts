/** Props for a `Modal` that can't be closed while it is saving. */
export const notClosableWhile = (isBusy: boolean) => ({
  closable: !isBusy,
  keyboard: !isBusy,
  mask: { closable: !isBusy },
});
