import { setToken, userLeft } from '../core/auth/authActions';
import type { TokenData } from '../core/auth/authTypes';
import { login } from '../core/auth/sessionOperations';
import { fetchBusinessTypes } from '../core/enums/enumsOperations';
import type { AppThunk } from '../core/store/storeTypes';

/** Takes up the session that the account page gave. */
export const signIn =
  (session: TokenData): AppThunk =>
  (dispatch, getState) => {
    // The pages must not show one user with another's session.
    if (getState().auth.user) dispatch(userLeft());
    // From now on the session gate knows that somebody sees to it.
    dispatch(setToken({ token: session }));
    void dispatch(login(session));
    void dispatch(fetchBusinessTypes());
  };
