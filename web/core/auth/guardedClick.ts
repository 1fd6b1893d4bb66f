import { useAppDispatch } from '../store/hooks';
import type { AppThunk } from '../store/storeTypes';
import { uiActions } from '../ui/uiActions';
import type { Permission } from './authTypes';
import { requirePermission } from './permissions';

/** How a visitor is asked to sign in: at the button of the top bar, or at the library. */
type SignInPrompt = 'openLoginButton' | 'openLoginTooltip';

/** What a press does for members who have the right; the others learn what they lack. */
export const guardedClick =
  (prompt: SignInPrompt, permission: Permission | null, act: () => void): AppThunk =>
  (dispatch, getState) => {
    if (!getState().auth.user) dispatch(uiActions[prompt]());
    else if (permission) requirePermission(permission, act);
    else act();
  };

/** The same as handlers: `onClick: press('openLoginButton', 'track:like', like)`. */
export function useGuardedClick() {
  const dispatch = useAppDispatch();
  return (...guard: Parameters<typeof guardedClick>) =>
    () =>
      dispatch(guardedClick(...guard));
}
