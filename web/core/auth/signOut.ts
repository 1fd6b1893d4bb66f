import { playerPort } from '../store/playerPort';
import type { AppThunk } from '../store/storeTypes';
import { authActions } from './authSlice';

/**
 * For all sign-out buttons. `logout` opens the sign-in page, but doesn't reload the desktop app: its player is cleared
 * here.
 */
export const signOut = (): AppThunk => dispatch => {
  void dispatch(authActions.logout());
  playerPort.clearTrack();
};
