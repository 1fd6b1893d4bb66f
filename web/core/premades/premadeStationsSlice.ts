import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { followLoad } from '../store/followLoad';
import { expandBusinessTypeGroup, fetchStationsGroupedByBusinessType } from './premadeStationsOperations';
import type { PremadeStationsState } from './premadeTypes';

const initialState: PremadeStationsState = { groups: {}, loading: false, loads: {} };

export const premadeStationsSlice = createSlice({
  name: 'premadeStations',
  initialState,
  reducers: {
    collapseBusinessTypeGroup({ groups }, { payload: name }: PayloadAction<string>) {
      const group = groups[name];
      if (group) group.expanded = false;
    },
  },
  extraReducers(builder) {
    followLoad(builder, fetchStationsGroupedByBusinessType, 'groups', {
      flag: 'loading',
      fulfilled(state, { payload }) {
        state.groups = payload;
      },
    });
    builder
      .addCase(expandBusinessTypeGroup.pending, ({ groups }, { meta }) => {
        const group = groups[meta.arg];
        if (group) Object.assign(group, { expanded: true, loadingSubBusinessTypes: true });
      })
      .addCase(expandBusinessTypeGroup.fulfilled, ({ groups }, { meta, payload }) => {
        const group = groups[meta.arg];
        if (group) Object.assign(group, { ...payload, loadingSubBusinessTypes: false });
      })
      .addCase(expandBusinessTypeGroup.rejected, ({ groups }, { meta }) => {
        const group = groups[meta.arg];
        if (group) group.loadingSubBusinessTypes = false;
      });
  },
});

export const premadeStationsActions = premadeStationsSlice.actions;
