import { mainStore } from '../mainStore';
import { uiActions } from '../ui/uiActions';
import type { Permission } from './authTypes';

/** Rights bind location admins only. */
export function hasPermission(permission: Permission) {
  const { user } = mainStore().getState().auth;
  return user?.role !== 'location-admin' || Boolean(user.permissions?.includes(permission));
}

/** Runs `onAllowed`, or tells the user which right is missing. Without `onAllowed` it only answers. */
export function requirePermission(permission: Permission, onAllowed?: () => void) {
  if (hasPermission(permission)) {
    onAllowed?.();
    return true;
  }
  if (onAllowed) mainStore().dispatch(uiActions.openPermissionsModal());
  return false;
}

export const canSharePlaylists = () => hasPermission('playlist:share');

/** The first of `candidates`, in their order, that the list holds. */
export const findFirstIncluded = <T>(list: readonly T[] | null | undefined, candidates: readonly T[]) =>
  candidates.find(candidate => list?.includes(candidate)) ?? null;
