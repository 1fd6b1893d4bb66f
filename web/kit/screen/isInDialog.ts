/** Whoever is at work in a dialog is not called away from it. */
export const isInDialog = () => Boolean(document.activeElement?.closest('[role="dialog"]'));
