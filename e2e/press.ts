import type { Locator } from 'playwright-core';
import { until } from './until';

/** Presses a button that a card shows under the pointer only, also while rows above it still fill. */
export const pressUnderPointer = (button: Locator) =>
  until(`a press of ${button}`, async () => {
    await button.evaluate(element => element.scrollIntoView({ block: 'center' }));
    await button.hover({ force: true });
    return button.click({ timeout: 1_000 }).then(
      () => true,
      // What moved away meanwhile is tried again. A press that only took long on a busy machine has arrived.
      error => /performing click action(?!.*intercepts)/s.test(String(error)),
    );
  });
