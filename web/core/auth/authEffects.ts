import { sessionRefused } from '../serviceEvents';
import type { Listen } from '../storeTypes';
import { showGeneralError } from '../toasts';
import { fetchUser } from './authOperations';
import { logout } from './sessionOperations';

export function startAuthEffects(listen: Listen) {
  listen({
    actionCreator: sessionRefused,
    effect: (_, { dispatch, getState }) => {
      // Many requests may be refused at once.
      if (!getState().auth.loggingOut) void dispatch(logout());
    },
  });
  listen({
    actionCreator: fetchUser.rejected,
    effect: ({ meta }, { getState }) => {
      const { user, tokenData, loggingOut } = getState().auth;
      // Without a user the page goes back to the sign-in form, which would not say why.
      if (!user && tokenData && !loggingOut && !meta.aborted) showGeneralError();
    },
  });
}
