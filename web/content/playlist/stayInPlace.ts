import { flushSync } from 'react-dom';
import { findScrollableAncestor } from '../../kit/lists/listSelection';

/** Keeps the element at its place in the window while a change makes the content above it longer or shorter. */
export function stayInPlace(element: Element | null | undefined, change: () => void): void {
  const before = element?.getBoundingClientRect().top;
  flushSync(change);
  if (!element || before === undefined) return;
  const scroller = findScrollableAncestor(element);
  if (scroller) scroller.scrollTop += element.getBoundingClientRect().top - before;
}
