import { ANCHORS } from '../../core/anchors';

/** Where the keyboard goes on in a page that has just come. */
export function findHeading(): HTMLElement | null | undefined {
  const heading = document.getElementById(ANCHORS.mainScrollContainer)?.querySelector('h1');
  if (heading) heading.tabIndex = -1;
  return heading;
}
