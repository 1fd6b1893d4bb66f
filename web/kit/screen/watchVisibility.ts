import { ANCHORS } from '../../core/pages/anchors';

/** Calls back when an element enters or leaves the visible area and its `margin`. Returns a function that stops it. */
export function watchVisibility(element: Element, margin: string, onArrive: () => void, onLeave = () => {}) {
  const observer = new IntersectionObserver(
    entries => (entries.at(-1)?.isIntersecting ? onArrive : onLeave)(),
    // `rootMargin` has an effect only if `root` is the scroll container.
    { rootMargin: margin, root: element.closest(`#${ANCHORS.mainScrollContainer}`) },
  );
  observer.observe(element);
  return () => observer.disconnect();
}
