import { useLayoutEffect } from 'react';

/**
 * For styles of one place that depend on another. A `:has()` that asks for it would have the browser search the
 * whole page whenever anything is added, such as the next row of a list.
 */
export function useBodyClass(name: string, isOn: boolean) {
  useLayoutEffect(() => {
    if (!isOn) return undefined;
    document.body.classList.add(name);
    return () => document.body.classList.remove(name);
  }, [name, isOn]);
}
