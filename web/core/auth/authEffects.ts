import { sessionRefused } from '../serviceEvents';
import type { Listen } from '../storeTypes';
import { logout } from './sessionOperations';

export const startAuthEffects = (listen: Listen) =>
  listen({
    actionCreator: sessionRefused,
    effect: (_, { dispatch, getState }) => {
      // Many requests may be refused at once.
      if (!getState().auth.loggingOut) void dispatch(logout());
    },
  });
