import { contentCreated } from '../serviceEvents';
import type { Listen } from '../storeTypes';
import { authorizeContentInAllZones } from './authorizationOperations';
import { fetchUserZones } from './zonesOperations';

export const startZonesEffects = (listen: Listen) =>
  listen({
    actionCreator: contentCreated,
    effect: ({ payload: { type, id, isAllowed } }, { dispatch }) => {
      if (isAllowed) void dispatch(fetchUserZones());
      else void dispatch(authorizeContentInAllZones({ type, contentId: id }));
    },
  });
