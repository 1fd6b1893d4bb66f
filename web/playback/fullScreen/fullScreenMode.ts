import { useState, useSyncExternalStore } from 'react';

type Names = { element: string; request: string; exit: string; change: string };

/** The standard names of the Fullscreen API, then those of older browsers. */
const VARIANTS: Names[] = [
  {
    element: 'fullscreenElement',
    request: 'requestFullscreen',
    exit: 'exitFullscreen',
    change: 'fullscreenchange',
  },
  {
    element: 'webkitFullscreenElement',
    request: 'webkitRequestFullscreen',
    exit: 'webkitExitFullscreen',
    change: 'webkitfullscreenchange',
  },
  {
    element: 'mozFullScreenElement',
    request: 'mozRequestFullScreen',
    exit: 'mozCancelFullScreen',
    change: 'mozfullscreenchange',
  },
  {
    element: 'msFullscreenElement',
    request: 'msRequestFullscreen',
    exit: 'msExitFullscreen',
    change: 'MSFullscreenChange',
  },
];

const names = () => VARIANTS.find(({ element }) => element in document);

const currentElement = (): unknown => Reflect.get(document, names()?.element ?? '');

/** Older variants return no promise. If the browser refuses, nothing changes. */
async function call(target: object, method: string | undefined) {
  const run: unknown = method && Reflect.get(target, method);
  if (typeof run !== 'function') return;
  try {
    await Reflect.apply(run, target, []);
  } catch {
    // The browser has refused, or full screen has just ended.
  }
}

function watchMode(report: () => void) {
  const change = names()?.change;
  if (!change) return () => {};
  document.addEventListener(change, report);
  return () => document.removeEventListener(change, report);
}

/** Shows an element on the whole screen: the one that has `setWrapper` as its `ref`. */
export function useFullScreenMode() {
  const [wrapper, setWrapper] = useState<HTMLDivElement | null>(null);
  const element = useSyncExternalStore(watchMode, currentElement);
  const isActive = wrapper !== null && element === wrapper;
  return {
    setWrapper,
    isActive,
    async enter() {
      if (!wrapper) return;
      if (currentElement()) await call(document, names()?.exit);
      await call(wrapper, names()?.request);
    },
    exit: () => (isActive ? call(document, names()?.exit) : undefined),
  };
}
