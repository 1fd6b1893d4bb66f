import type { ComponentType } from 'react';
import { loadModule } from '../texts/loadModule';

/** Fetches a component when it's first needed. Once it has arrived it is drawn at once. */
export type Load<Props = object> = {
  (): Promise<ComponentType<Props>>;
  arrived?: ComponentType<Props>;
};

export const fetchPart = async <Props>(load: Load<Props>) => (load.arrived = await load());

/** For what shows as soon as whoever asks for it: fetched at once, not only when it is drawn. */
export function early<Props>(load: Load<Props>): Load<Props> {
  fetchPart(load).catch(() => {});
  return load;
}

/** `lazy(() => import('../browse/HomePage'), 'HomePage')` */
export const lazy =
  <Module, Name extends keyof Module>(load: () => Promise<Module>, name: Name) =>
  async () =>
    (await loadModule(load))[name];

/**
 * Everything around the signed-in pages, which alone knows how those are fetched. They share files with it, and would
 * look for them in vain if it had come from a new address.
 */
export const frame: Load = async () => (await import('./AppLayout')).AppLayout;
