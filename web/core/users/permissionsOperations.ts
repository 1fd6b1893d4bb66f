import type { Permission } from '../auth/authTypes';
import { locationsApi } from '../locations/locationsApi';
import { inOrder } from '../requests/inOrder';
import { getErrorStatus } from '../service/apiError';
import { asList } from '../service/asList';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import type { RootState } from '../store/rootState';

/** Nothing is known yet: that is no refusal. */
export const selectArePermissionsAwaited = ({ permissions: { loading, permissions } }: RootState) =>
  loading && permissions.length === 0;

/** Not before the list has come from the service: a change would be laid over something else. */
export const selectCanChangePermissions = ({ permissions }: RootState) =>
  Boolean(permissions.isLoaded) && !permissions.readOnly;

type RefusedPermissions = { status: number | undefined; permissions: Permission[] };

/** Who may not manage the rights sees their own instead. */
export const fetchPermissions = createAppAsyncThunk<Permission[], void, { rejectValue: RefusedPermissions }>(
  'permissions/fetchPermissions',
  async (_, { getState, rejectWithValue }) => {
    try {
      return await inOrder('permissions', () => asList(locationsApi.getLocationsPermissions()));
    } catch (error) {
      // Given up, since the session has ended.
      if (error instanceof DOMException) throw error;
      return rejectWithValue({
        status: getErrorStatus(error),
        permissions: getState().auth.user?.permissions ?? [],
      });
    }
  },
  { condition: (_, { getState }) => !getState().permissions.loading },
);

export const updatePermissions = createAppAsyncThunk(
  'permissions/updatePermissions',
  async (permissions: Permission[]) => {
    await locationsApi.updateLocationsPermissions(permissions);
    return permissions;
  },
  { condition: (_, { getState }) => !getState().permissions.readOnly },
);

export type PermissionsChange = { add?: readonly Permission[]; remove?: readonly Permission[] };

const applyChange = (permissions: readonly Permission[], { add = [], remove = [] }: PermissionsChange) => {
  const kept = permissions.filter(permission => !remove.includes(permission));
  return [...kept, ...add.filter(permission => !kept.includes(permission))];
};

/**
 * Switches some rights and leaves all others as they stand on screen. The service takes the list only as a whole, so
 * the changes take turns.
 */
export const changePermissions = createAppAsyncThunk(
  'permissions/changePermissions',
  (change: PermissionsChange, { dispatch, getState }) =>
    inOrder('permissions', () =>
      dispatch(updatePermissions(applyChange(getState().permissions.permissions, change))).unwrap(),
    ),
  { condition: (_, { getState }) => selectCanChangePermissions(getState()) },
);
