/** Returns the first visible match: closed panels stay in the DOM. */
export function findAnchor(...selectors: string[]): HTMLElement | null {
  for (const selector of selectors) {
    for (const element of document.querySelectorAll<HTMLElement>(selector)) {
      const { width, height } = element.getBoundingClientRect();
      if (width > 0 && height > 0 && getComputedStyle(element).visibility === 'visible') return element;
    }
  }
  return null;
}
