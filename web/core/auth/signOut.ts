import { playerPort } from '../store/playerPort';
import type { AppThunk } from '../store/storeTypes';
import { authActions } from './authSlice';

/** Every way out takes this one. It leads to the sign-in page by itself; the desktop's page stays loaded. */
export const signOut = (): AppThunk => dispatch => {
  void dispatch(authActions.logout());
  playerPort.clearTrack();
};
