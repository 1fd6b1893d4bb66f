import { setToken, userLeft } from '../core/auth/authActions';
import type { TokenData } from '../core/auth/authTypes';
import { login } from '../core/auth/sessionOperations';
import { fetchBusinessTypes } from '../core/enums/enumsOperations';
import type { AppThunk } from '../core/store/storeTypes';

/** Starts the session that the sign-in form has sent. */
export const signIn =
  (session: TokenData): AppThunk =>
  (dispatch, getState) => {
    // Otherwise the pages would show the previous user's data with the new session.
    if (getState().auth.user) dispatch(userLeft());
    // With a token in the store, the session gate doesn't redirect to the sign-in page.
    dispatch(setToken({ token: session }));
    void dispatch(login(session));
    void dispatch(fetchBusinessTypes());
  };
