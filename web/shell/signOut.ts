import { authActions } from '../core/auth/authSlice';
import { playerPort } from '../core/playerPort';
import type { AppThunk } from '../core/storeTypes';

/** Every way out takes this one. It leads to the sign-in page by itself; the desktop's page stays loaded. */
export const signOut = (): AppThunk => dispatch => {
  void dispatch(authActions.logout());
  playerPort.clearTrack();
};
