import { useAppDispatch } from '../store/hooks';
import type { AppThunk } from '../store/storeTypes';
import { uiActions } from '../ui/uiActions';
import type { Permission } from './authTypes';
import { requirePermission } from './permissions';

/** Where a signed-out user is asked to sign in: at the button of the top bar, or in the library. */
type SignInPrompt = 'openLoginButton' | 'openLoginTooltip';

/** Runs `act` if the user may do it. Otherwise asks them to sign in, or tells them that they lack the permission. */
export const guardedClick =
  (prompt: SignInPrompt, permission: Permission | null, act: () => void): AppThunk =>
  (dispatch, getState) => {
    if (!getState().auth.user) dispatch(uiActions[prompt]());
    else if (permission) requirePermission(permission, act);
    else act();
  };

/** Returns a function that creates click handlers: `onClick: press('openLoginButton', 'track:like', like)`. */
export function useGuardedClick() {
  const dispatch = useAppDispatch();
  return (...guard: Parameters<typeof guardedClick>) =>
    () =>
      dispatch(guardedClick(...guard));
}
