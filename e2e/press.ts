import type { Locator } from 'playwright-core';
import { until } from './until';

/**
 * Clicks a button that a card only shows on hover, even while the card moves because rows above it are being loaded.
 */
export const pressUnderPointer = (button: Locator) =>
  until(`a press of ${button}`, async () => {
    await button.evaluate(element => element.scrollIntoView({ block: 'center' }));
    await button.hover({ force: true });
    return button.click({ timeout: 1_000 }).then(
      () => true,
      // If Playwright had begun to click before the timeout, the button was clicked. Otherwise the button has moved
      // away, and `until` tries again.
      error => /performing click action(?!.*intercepts)/s.test(String(error)),
    );
  });
