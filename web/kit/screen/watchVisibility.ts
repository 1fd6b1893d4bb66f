import { ANCHORS } from '../../core/pages/anchors';

/** Calls back when an element enters or leaves the visible area and its `margin`. Returns a function that stops it. */
export function watchVisibility(element: Element, margin: string, onArrive: () => void, onLeave = () => {}) {
  const observer = new IntersectionObserver(
    entries => (entries.at(-1)?.isIntersecting ? onArrive : onLeave)(),
    // The margin counts only around the element that scrolls.
    { rootMargin: margin, root: element.closest(`#${ANCHORS.mainScrollContainer}`) },
  );
  observer.observe(element);
  return () => observer.disconnect();
}
