import type { ComponentType } from 'react';
import { loadModule } from '../texts/loadModule';

/** Loads a component on demand. Afterwards `arrived` contains the component, so that it renders without a delay. */
export type Load<Props = object> = {
  (): Promise<ComponentType<Props>>;
  arrived?: ComponentType<Props>;
};

export const fetchPart = async <Props>(load: Load<Props>) => (load.arrived = await load());

/** Starts loading immediately, not with the first render. For components that are needed soon. */
export function preload<Props>(load: Load<Props>): Load<Props> {
  fetchPart(load).catch(() => {});
  return load;
}

/** `lazy(() => import('../browse/HomePage'), 'HomePage')` */
export const lazy =
  <Module, Name extends keyof Module>(load: () => Promise<Module>, name: Name) =>
  async () =>
    (await loadModule(load))[name];

/**
 * The layout of all pages for signed-in users. Not loaded with `loadModule`, which retries with another URL: the pages
 * import parts of this chunk from its original URL, and would still fail.
 */
export const frame: Load = async () => (await import('./AppLayout')).AppLayout;
