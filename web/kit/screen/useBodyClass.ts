import { useLayoutEffect } from 'react';

/**
 * For styles that depend on another part of the page. With `:has()` the browser would search the whole page whenever an
 * element is added, such as a row of a list.
 */
export function useBodyClass(name: string, isOn: boolean) {
  useLayoutEffect(() => {
    if (!isOn) return undefined;
    document.body.classList.add(name);
    return () => document.body.classList.remove(name);
  }, [name, isOn]);
}
