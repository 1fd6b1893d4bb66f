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
      // Many requests may be refused at once, those of the last visit's page before a session is at work.
      if (loggingOut || !tokenData) return;
      const { isAdminImpersonating, isBrandAdminImpersonating } = readImpersonation();
      // Whoever acts as somebody else has a session of their own, which may still be good.
      if (isBrandAdminImpersonating) void dispatch(returnToBrandAdmin());
      else if (isAdminImpersonating) void dispatch(returnToAdmin());
      else void dispatch(logout());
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
