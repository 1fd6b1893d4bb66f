import { playerPort } from '../store/playerPort';
import type { AppThunk } from '../store/storeTypes';
import { authActions } from './authSlice';

/**
 * For all sign-out buttons. In browsers `logout` reloads the page. The desktop app isn't reloaded, so its player is
 * cleared here.
 */
export const signOut = (): AppThunk => dispatch => {
  void dispatch(authActions.logout());
  playerPort.clearTrack();
};
