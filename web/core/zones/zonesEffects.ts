import { startLatest } from '../latest';
import { contentCreated, zoneMissed } from '../serviceEvents';
import type { Listen } from '../storeTypes';
import { authorizeContentInAllZones } from './authorizationOperations';
import { fetchUserZones, renewMissingZones } from './zonesOperations';

const RETRY_MS = 15_000;

export function startZonesEffects(listen: Listen): void {
  listen({
    actionCreator: contentCreated,
    effect: ({ payload: { type, id, isAllowed } }, { dispatch }) => {
      if (isAllowed) void dispatch(fetchUserZones());
      else void dispatch(authorizeContentInAllZones({ type, contentId: id }));
    },
  });
  listen({ actionCreator: zoneMissed, effect: (_, { dispatch }) => void dispatch(fetchUserZones()) });
  listen({
    actionCreator: fetchUserZones.rejected,
    // A shop's computer starts by itself in the morning: nobody is there to press "Try again".
    effect: async (_, { delay, dispatch }) => {
      const isLatest = startLatest('missing zones');
      await delay(RETRY_MS);
      if (isLatest()) dispatch(renewMissingZones());
    },
  });
}
