import { useSyncExternalStore } from 'react';
import { currentSession } from '../service/session';

export type Progress = { done: number; total: number };

const jobs = new Map<string, Progress>();
const listeners = new Set<() => void>();

function setProgress(job: string, progress: Progress | undefined) {
  if (progress) jobs.set(job, progress);
  else jobs.delete(job);
  for (const listener of listeners) listener();
}

/**
 * Runs long work, and publishes its progress for `useProgress`, also on other pages. Until it ends, the browser asks
 * before the tab is closed.
 */
export async function followProgress<T>(
  job: string,
  total: number,
  work: (onStep: () => void) => Promise<T>,
): Promise<T> {
  const session = currentSession();
  const confirmLeaving = (event: Event) => currentSession() === session && event.preventDefault();
  let done = 0;
  setProgress(job, { done, total });
  globalThis.addEventListener?.('beforeunload', confirmLeaving);
  try {
    return await work(() => setProgress(job, { done: ++done, total }));
  } finally {
    setProgress(job, undefined);
    globalThis.removeEventListener?.('beforeunload', confirmLeaving);
  }
}

export const hasRunningJobs = () => jobs.size > 0;

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Undefined if the job isn't running. */
export const useProgress = (job: string) => useSyncExternalStore(subscribe, () => jobs.get(job));
