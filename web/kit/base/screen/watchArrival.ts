import { ANCHORS } from '../../../core/anchors';

/** Tells when an element has come within `margin` of what is in view. Gives back what ends it. */
export function watchArrival(element: Element, margin: string, onArrive: () => void) {
  const observer = new IntersectionObserver(
    entries => entries.some(({ isIntersecting }) => isIntersecting) && onArrive(),
    // The margin counts only around the element that scrolls.
    { rootMargin: margin, root: element.closest(`#${ANCHORS.mainScrollContainer}`) },
  );
  observer.observe(element);
  return () => observer.disconnect();
}
