import { useAppSelector } from '../store/hooks';
import { mainStore } from '../store/mainStore';
import { uiActions } from '../ui/uiActions';
import type { Permission, User } from './authTypes';

type Holder = Pick<User, 'permissions' | 'role'> | null;

/** For the few rights that bind every role; all others are asked for with `selectHasPermission`. */
export const isGranted = (user: Pick<User, 'permissions'> | null | undefined, permission: Permission) =>
  Boolean(user?.permissions?.includes(permission));

/** Whether the user has one of these rights. Rights bind location admins only. */
export const selectHasPermission = ({ auth }: { auth: { user: Holder } }, ...anyOf: Permission[]) =>
  auth.user?.role !== 'location-admin' || anyOf.some(permission => isGranted(auth.user, permission));

/** Who may create anything sees "Create". */
export const selectMayCreate = (state: { auth: { user: Holder } }) =>
  selectHasPermission(state, 'station:create', 'playlist:create', 'schedule:create');

/** Location admins look after what is there; any other location may become the head of several. */
export const selectMayAddLocations = ({ auth }: { auth: { user: Holder } }) =>
  auth.user !== null && auth.user.role !== 'location-admin';

export const useHasPermission = (...anyOf: Permission[]) =>
  useAppSelector(state => selectHasPermission(state, ...anyOf));

/** For code outside of components that is handed no state. */
export const hasPermission = (permission: Permission) =>
  selectHasPermission(mainStore().getState(), permission);

/** For presses: runs `onAllowed`, or tells the user that the right is missing. */
export function requirePermission(permission: Permission, onAllowed?: () => void) {
  const isAllowed = hasPermission(permission);
  if (isAllowed) onAllowed?.();
  else mainStore().dispatch(uiActions.openPermissionsModal());
  return isAllowed;
}

export const canSharePlaylists = () => hasPermission('playlist:share');
