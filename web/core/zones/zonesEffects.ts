import { contentCreated, zoneMissed } from '../serviceEvents';
import type { Listen } from '../storeTypes';
import { authorizeContentInAllZones } from './authorizationOperations';
import { fetchUserZones } from './zonesOperations';

export function startZonesEffects(listen: Listen): void {
  listen({
    actionCreator: contentCreated,
    effect: ({ payload: { type, id, isAllowed } }, { dispatch }) => {
      if (isAllowed) void dispatch(fetchUserZones());
      else void dispatch(authorizeContentInAllZones({ type, contentId: id }));
    },
  });
  listen({ actionCreator: zoneMissed, effect: (_, { dispatch }) => void dispatch(fetchUserZones()) });
}
