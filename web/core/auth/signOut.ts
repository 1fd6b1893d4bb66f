import { authActions } from './authSlice';
import { playerPort } from '../playerPort';
import type { AppThunk } from '../storeTypes';

/** Every way out takes this one. It leads to the sign-in page by itself; the desktop's page stays loaded. */
export const signOut = (): AppThunk => dispatch => {
  void dispatch(authActions.logout());
  playerPort.clearTrack();
};
