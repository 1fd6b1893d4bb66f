import type { Locator } from 'playwright-core';
import { until } from './until';

/** Presses a button that a card shows under the pointer only, also while rows above it still fill. */
export const pressUnderPointer = (button: Locator) =>
  until(`a press of ${button}`, async () => {
    await button.evaluate(element => element.scrollIntoView({ block: 'center' }));
    await button.hover({ force: true });
    const isInReach = await button.click({ trial: true, timeout: 1_000 }).then(
      () => true,
      () => false,
    );
    // Once only: a press that takes long on a busy machine has still arrived.
    if (isInReach) await button.click();
    return isInReach;
  });
