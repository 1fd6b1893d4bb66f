import type { Permission } from '../auth/authTypes';
import { locationsApi } from '../locations/locationsApi';
import { inOrder } from '../requests/inOrder';
import { getErrorStatus } from '../service/apiError';
import { asList } from '../service/asList';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import type { RootState } from '../store/rootState';

/** The list is being loaded for the first time. */
export const selectArePermissionsLoading = ({ permissions: { loading, permissions } }: RootState) =>
  loading && permissions.length === 0;

/** Permissions can only be changed if the service has returned the list. Otherwise the page shows the user's own. */
export const selectCanChangePermissions = ({ permissions }: RootState) =>
  Boolean(permissions.isLoaded) && !permissions.readOnly;

type RefusedPermissions = { status: number | undefined; permissions: Permission[] };

/** Users who may not manage permissions see their own instead. */
export const fetchPermissions = createAppAsyncThunk<Permission[], void, { rejectValue: RefusedPermissions }>(
  'permissions/fetchPermissions',
  async (_, { getState, rejectWithValue }) => {
    try {
      return await inOrder('permissions', () => asList(locationsApi.getLocationsPermissions()));
    } catch (error) {
      // Aborted, because the session has ended.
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
 * Adds and removes some permissions. The service only takes the whole list, which other computers change, too: so each
 * change reads the list first, and changes run one after another.
 */
export const changePermissions = createAppAsyncThunk(
  'permissions/changePermissions',
  (change: PermissionsChange, { dispatch, getState }) =>
    inOrder('permissions', async () => {
      const current = await asList(locationsApi.getLocationsPermissions());
      // An unexpected empty list may be a mistake of the service: saving the change would take away all other
      // permissions. So the list is loaded again, and the user sees whether it is really empty.
      if (current.length === 0 && getState().permissions.permissions.length > 0) {
        void dispatch(fetchPermissions());
        throw new Error('The service returned no permissions');
      }
      return dispatch(updatePermissions(applyChange(current, change))).unwrap();
    }),
  { condition: (_, { getState }) => selectCanChangePermissions(getState()) },
);
