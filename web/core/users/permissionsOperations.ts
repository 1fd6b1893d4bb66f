import type { Permission } from '../auth/authTypes';
import { getErrorStatus } from '../apiError';
import { createAppAsyncThunk } from '../createAppAsyncThunk';
import { inOrder } from '../inOrder';
import { locationsApi } from '../locations/locationsApi';

type RefusedPermissions = { status: number | undefined; permissions: Permission[] };

/** Who may not manage the rights sees their own instead. */
export const fetchPermissions = createAppAsyncThunk<Permission[], void, { rejectValue: RefusedPermissions }>(
  'permissions/fetchPermissions',
  async (_, { getState, rejectWithValue }) => {
    try {
      return await locationsApi.getLocationsPermissions();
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
    await inOrder('permissions', () => locationsApi.updateLocationsPermissions(permissions));
    return permissions;
  },
  { condition: (_, { getState }) => !getState().permissions.readOnly },
);
