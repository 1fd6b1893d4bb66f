import { useState, useSyncExternalStore } from 'react';

type Names = { element: string; request: string; exit: string; change: string };

/** Under the standard names, or those that some browsers had before there were any. */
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

/** The older variants answer nothing; a refusal leaves everything as it is. */
async function call(target: object, method: string | undefined) {
  const run: unknown = method && Reflect.get(target, method);
  if (typeof run !== 'function') return;
  try {
    await Reflect.apply(run, target, []);
  } catch {
    // The browser says no, or somebody else has just left the mode.
  }
}

function watchMode(report: () => void) {
  const change = names()?.change;
  if (!change) return () => {};
  document.addEventListener(change, report);
  return () => document.removeEventListener(change, report);
}

/** Shows one element on the whole screen: the one that gets `setWrapper`. */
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
