import type { Locator } from 'playwright-core';
import { until } from './until';

/**
 * Presses a button that a card shows under the pointer only, also while rows above it still fill. On a busy
 * machine a press may count as too late although it has arrived: it is not repeated then.
 */
export const pressUnderPointer = (button: Locator) =>
  until(`a press of ${button}`, async () => {
    await button.evaluate(element => {
      const note = (hasPressed: boolean) => Object.assign(window, { hasPressed });
      note(false);
      element.addEventListener('click', () => note(true), { once: true });
      element.scrollIntoView({ block: 'center' });
    });
    await button.hover({ force: true });
    const isInReach = await button.click({ trial: true, timeout: 1_000 }).then(
      () => true,
      () => button.page().evaluate(() => 'hasPressed' in window && window.hasPressed === true),
    );
    // Once only: a press that takes long on a busy machine has still arrived.
    if (isInReach) await button.click();
    return isInReach;
  });
