import { sessionRefused } from '../store/serviceEvents';
import type { Listen } from '../store/storeTypes';
import { showGeneralError } from '../toasts';
import { fetchUser } from './authOperations';
import { readImpersonation } from './impersonation';
import { logout, returnToAdmin, returnToBrandAdmin } from './sessionOperations';

export function startAuthEffects(listen: Listen) {
  listen({
    actionCreator: sessionRefused,
    effect: (_, { dispatch, getState }) => {
      const { tokenData, loggingOut } = getState().auth;
      // Nothing to do if another 401 has already ended the session, or if this page hasn't started one yet.
      if (loggingOut || !tokenData) return;
      const { isAdminImpersonating, isBrandAdminImpersonating } = readImpersonation();
      // An impersonating admin returns to their own session, which may still be valid.
      if (isBrandAdminImpersonating) void dispatch(returnToBrandAdmin());
      else if (isAdminImpersonating) void dispatch(returnToAdmin());
      else void dispatch(logout());
    },
  });
  listen({
    actionCreator: fetchUser.rejected,
    effect: ({ meta }, { getState }) => {
      const { user, tokenData, loggingOut } = getState().auth;
      // Without a user, the page returns to the sign-in form. This message tells the user that something has failed.
      if (!user && tokenData && !loggingOut && !meta.aborted) showGeneralError();
    },
  });
}
