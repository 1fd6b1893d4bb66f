let isAnimating = false;
let widthCorrection = 0;

const startListeners = new Set<(widthChange: number) => void>();
const endListeners = new Set<() => void>();

/** True while a side panel opens or closes. Meanwhile, grids and scrollers ignore changes of their size. */
export const isLayoutAnimating = () => isAnimating;

/** `widthChange`: how many pixels wider the page gets because a side panel closes; negative if one opens. */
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
 * Grids choose their number of columns as if the library were open and the right panel closed. `pixels`: how much wider
 * the page is than in that state; negative if it is narrower. Only used where the layout can't be measured.
 */
export function setGridWidthCorrection(pixels: number): void {
  widthCorrection = pixels;
}

export const getGridWidthCorrection = () => widthCorrection;
