let isAnimating = false;
let widthCorrection = 0;

const startListeners = new Set<(widthChange: number) => void>();
const endListeners = new Set<() => void>();

/** True while a side panel opens or closes. Grids and scrollers don't measure themselves during that time. */
export const isLayoutAnimating = () => isAnimating;

/** `widthChange` is how many pixels the page is about to gain; negative when it loses them. */
export function setLayoutAnimating(animating: boolean, widthChange = 0): void {
  if (animating === isAnimating) return;
  isAnimating = animating;
  if (animating) startListeners.forEach(listener => listener(widthChange));
  else endListeners.forEach(listener => listener());
}

export function onLayoutAnimationStart(listener: (widthChange: number) => void): () => void {
  startListeners.add(listener);
  return () => startListeners.delete(listener);
}

export function onLayoutAnimationEnd(listener: () => void): () => void {
  endListeners.add(listener);
  return () => endListeners.delete(listener);
}

/**
 * Sets by how many pixels a page is now wider than with an open library panel and without a right panel; negative if it
 * is narrower. Grids use this value where they can't measure the layout.
 */
export function setGridWidthCorrection(pixels: number): void {
  widthCorrection = pixels;
}

export const getGridWidthCorrection = () => widthCorrection;
