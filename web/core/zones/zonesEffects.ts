import { contentCreated } from '../serviceEvents';
import type { Listen } from '../storeTypes';
import { authorizeContentInAllZones } from './authorizationOperations';

export const startZonesEffects = (listen: Listen) =>
  listen({
    actionCreator: contentCreated,
    effect: ({ payload: { type, id } }, { dispatch }) => {
      void dispatch(authorizeContentInAllZones({ type, contentId: id }));
    },
  });
