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
      // Retries if the button has moved away. If only Playwright's click has timed out, the button was clicked.
      error => /performing click action(?!.*intercepts)/s.test(String(error)),
    );
  });
