import { startLatest } from '../requests/latest';
import { contentCreated, zoneMissed } from '../store/serviceEvents';
import type { Listen } from '../store/storeTypes';
import { authorizeContentInAllZones } from './authorizationOperations';
import { fetchUserZones, renewMissingZones } from './zonesOperations';

const FIRST_PAUSE_MS = 1_000;
const LONGEST_PAUSE_MS = 15_000;

export function startZonesEffects(listen: Listen): void {
  listen({
    actionCreator: contentCreated,
    effect: ({ payload: { type, id, isAllowed } }, { dispatch }) => {
      if (isAllowed) void dispatch(fetchUserZones());
      else void dispatch(authorizeContentInAllZones({ type, contentId: id }));
    },
  });
  listen({ actionCreator: zoneMissed, effect: (_, { dispatch }) => void dispatch(fetchUserZones()) });
  let pauseMs = FIRST_PAUSE_MS;
  listen({ actionCreator: fetchUserZones.fulfilled, effect: () => void (pauseMs = FIRST_PAUSE_MS) });
  listen({
    actionCreator: fetchUserZones.rejected,
    // A shop's computer starts by itself in the morning: nobody is there to press "Try again".
    effect: async (_, { delay, dispatch }) => {
      const isLatest = startLatest('missing zones');
      const pause = pauseMs;
      pauseMs = Math.min(pauseMs * 2, LONGEST_PAUSE_MS);
      await delay(pause);
      if (isLatest()) dispatch(renewMissingZones());
    },
  });
}
