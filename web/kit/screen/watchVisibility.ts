import { ANCHORS } from '../../core/pages/anchors';

/**
 * Calls `onArrive` when the element comes within `margin` of the visible area, and `onLeave` when it is further away.
 * Returns a function that stops the observation.
 */
export function watchVisibility(element: Element, margin: string, onArrive: () => void, onLeave = () => {}) {
  const observer = new IntersectionObserver(
    entries => (entries.at(-1)?.isIntersecting ? onArrive : onLeave)(),
    // `rootMargin` has an effect only if `root` is the scroll container.
    { rootMargin: margin, root: element.closest(`#${ANCHORS.mainScrollContainer}`) },
  );
  observer.observe(element);
  return () => observer.disconnect();
}
