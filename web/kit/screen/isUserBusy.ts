/** Who types, or has a dialog before them, is not called away. */
export const isUserBusy = () =>
  Boolean(document.activeElement?.closest('input, textarea, [contenteditable], iframe, [role="dialog"]'));
