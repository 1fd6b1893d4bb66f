/*
 * Holds the permissions list that the thunks in `permissionsOperations` load and save. Their
 * conditions read `loading`, `readOnly` and `isLoaded` from here, so these flags decide which of
 * them may start.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { Permission } from '../auth/authTypes';
import * as operations from './permissionsOperations';
import type { PermissionsState } from './userTypes';

const initialState: PermissionsState = { permissions: [], loading: false, readOnly: false };

export const permissionsSlice = createSlice({
  name: 'permissions',
  initialState,
  reducers: {
    setPermissions(state, { payload }: PayloadAction<Permission[]>) {
      state.permissions = payload;
    },
  },
  extraReducers: builder =>
    builder
      .addCase(operations.fetchPermissions.pending, state => {
        state.loading = true;
      })
      .addCase(operations.fetchPermissions.fulfilled, (_, { payload: permissions }) => ({
        permissions,
        loading: false,
        readOnly: false,
        isLoaded: true,
      }))
      .addCase(operations.fetchPermissions.rejected, (state, { payload }) => {
        // Must also happen after an abort: `fetchPermissions` doesn't start while this is true.
        state.loading = false;
        // Without a payload the request was aborted.
        if (!payload) return;
        state.permissions = payload.permissions;
        state.readOnly = payload.status === 403;
        // The list is now the user's own, and `changePermissions` must not start from that.
        delete state.isLoaded;
      })
      .addCase(operations.updatePermissions.fulfilled, (state, { payload }) => {
        state.permissions = payload;
      }),
});

export const permissionsActions = permissionsSlice.actions;
