import { useEffect, useRef } from 'react';
import { currentSession } from '../../core/service/session';

const DELAY_MS = 500;

/** Debounces a save. On unmount, a pending save runs at once. */
export function useDebouncedSave<Value>(save: (value: Value) => void) {
  const waiting = useRef<{ timer: ReturnType<typeof setTimeout>; run: () => void }>(undefined);
  useEffect(
    () => () => {
      clearTimeout(waiting.current?.timer);
      waiting.current?.run();
    },
    [],
  );
  return (value: Value, delayMs = DELAY_MS) => {
    clearTimeout(waiting.current?.timer);
    const session = currentSession();
    const run = () => {
      waiting.current = undefined;
      // Another user may have signed in meanwhile.
      if (currentSession() === session) save(value);
    };
    waiting.current = { timer: setTimeout(run, delayMs), run };
  };
}
