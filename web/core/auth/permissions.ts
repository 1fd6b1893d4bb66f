import { useAppSelector } from '../store/hooks';
import { mainStore } from '../store/mainStore';
import { uiActions } from '../ui/uiActions';
import type { Permission, User } from './authTypes';

type Holder = Pick<User, 'permissions' | 'role'> | null;

/**
 * Whether the user's record lists the permission, whatever their role. Most code uses `selectHasPermission`, which only
 * restricts location admins.
 */
export const isGranted = (user: Pick<User, 'permissions'> | null | undefined, permission: Permission) =>
  Boolean(user?.permissions?.includes(permission));

/** Whether the user has one of these permissions. Only location admins are restricted. */
export const selectHasPermission = ({ auth }: { auth: { user: Holder } }, ...anyOf: Permission[]) =>
  auth.user?.role !== 'location-admin' || anyOf.some(permission => isGranted(auth.user, permission));

/** Whether "Create" is shown. */
export const selectMayCreate = (state: { auth: { user: Holder } }) =>
  selectHasPermission(state, 'station:create', 'playlist:create', 'schedule:create');

/** Location admins can't add locations, only manage existing ones. */
export const selectMayAddLocations = ({ auth }: { auth: { user: Holder } }) =>
  auth.user !== null && auth.user.role !== 'location-admin';

export const useHasPermission = (...anyOf: Permission[]) =>
  useAppSelector(state => selectHasPermission(state, ...anyOf));

/** For code that has no access to the state. */
export const hasPermission = (permission: Permission) =>
  selectHasPermission(mainStore().getState(), permission);

/** For click handlers: runs `onAllowed`, or shows a dialog if the permission is missing. */
export function requirePermission(permission: Permission, onAllowed?: () => void) {
  const isAllowed = hasPermission(permission);
  if (isAllowed) onAllowed?.();
  else mainStore().dispatch(uiActions.openPermissionsModal());
  return isAllowed;
}

export const canSharePlaylists = () => hasPermission('playlist:share');
