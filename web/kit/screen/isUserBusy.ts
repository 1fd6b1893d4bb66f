/** Whether the user is typing or has a dialog or menu open, and shouldn't be interrupted. */
export const isUserBusy = () =>
  Boolean(
    document.activeElement?.closest(
      'input, textarea, [contenteditable], iframe, [role="dialog"], [role="menu"]',
    ),
  );
