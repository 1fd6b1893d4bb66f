/**
 * As the `ref` of a button that goes away with its row or card: the same button of the next one, or of the last
 * one left, gets the focus.
 */
export const passFocusOn = (button: HTMLElement | null) => () => {
  if (!button || document.activeElement !== button) return;
  const list = button.closest('section, [role="dialog"]') ?? document;
  const all = [...list.getElementsByClassName(button.className)];
  const at = all.indexOf(button);
  const next = all[at + 1] ?? all[at - 1];
  // The button is still there.
  setTimeout(() => {
    if (next instanceof HTMLElement && document.activeElement === document.body) next.focus();
  });
};
