import type { Permission, User } from '../core/auth/authTypes';

/** Rights bind location admins only. */
export const mayAnyOf = (
  user: Pick<User, 'role' | 'permissions'> | null,
  ...permissions: Permission[]
): boolean =>
  user?.role !== 'location-admin' ||
  permissions.some(permission => Boolean(user.permissions?.includes(permission)));
