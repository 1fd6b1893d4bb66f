import { useSyncExternalStore } from 'react';
import { logError } from '../../core/log';
import type { AppStore } from '../../core/store/storeTypes';
import { pageClock } from '../../core/clock';
import { createCastFollower, leaveCast } from './castFollower';
import { openCastSender } from './castSender';

/** Connects to a speaker, or leaves it. */
type Toggle = () => Promise<void>;

/** Null if the browser can't cast. */
let toggle: Toggle | null = null;
const watchers = new Set<() => void>();

function offer(offered: Toggle | null) {
  toggle = offered;
  for (const report of watchers) report();
}

function watch(report: () => void) {
  watchers.add(report);
  return () => watchers.delete(report);
}

export const useCastToggle = () => useSyncExternalStore(watch, () => toggle);

/** Lets the user connect to cast speakers, until the returned function is called. */
export function startCast(store: AppStore): () => void {
  const { begin, end, follow } = createCastFollower(store, pageClock());
  const stopFollowing = store.subscribe(follow);
  let isStopped = false;

  openCastSender(session => void (isStopped || begin(session))).then(
    ({ requestSession }) => {
      if (isStopped) return;
      offer(async () => {
        if (store.getState().player.casting) {
          store.dispatch(leaveCast());
          return;
        }
        try {
          await begin(await requestSession());
        } catch (error) {
          logError('Cast connection error:', error);
        }
      });
    },
    (error: unknown) => logError('Error initializing cast:', error),
  );

  return () => {
    isStopped = true;
    stopFollowing();
    offer(null);
    end();
  };
}
