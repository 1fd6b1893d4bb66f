import { ANCHORS } from '../../core/pages/anchors';

/** Tells when an element has come within `margin` of what is in view, or left it. Gives back what ends it. */
export function watchArrival(element: Element, margin: string, onArrive: () => void, onLeave = () => {}) {
  const observer = new IntersectionObserver(
    entries => (entries.at(-1)?.isIntersecting ? onArrive : onLeave)(),
    // The margin counts only around the element that scrolls.
    { rootMargin: margin, root: element.closest(`#${ANCHORS.mainScrollContainer}`) },
  );
  observer.observe(element);
  return () => observer.disconnect();
}
