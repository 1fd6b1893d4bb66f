/** The first element that a person could see now; a closed panel keeps its elements. */
export function findAnchor(...selectors: string[]): HTMLElement | null {
  for (const selector of selectors) {
    for (const element of document.querySelectorAll<HTMLElement>(selector)) {
      const { width, height } = element.getBoundingClientRect();
      if (width > 0 && height > 0 && getComputedStyle(element).visibility === 'visible') return element;
    }
  }
  return null;
}
