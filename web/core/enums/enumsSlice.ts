import { createSlice } from '@reduxjs/toolkit';
import { findOwn } from '../findOwn';
import { followLoad } from '../store/followLoad';
import {
  ALL,
  fetchBusinessTypes,
  fetchGenresTypes,
  fetchMoodsTypes,
  fetchSubBusinessTypes,
  readSubTypesRequest,
} from './enumsOperations';
import type { EnumsState } from './enumTypes';

const initialState: EnumsState = {
  moods: [],
  genres: [],
  businessTypes: [],
  subBusinessTypes: [],
  subBusinessTypesByBusinessType: {},
  loadingSubBusinessTypesByBusinessType: {},
  loadingGenres: false,
  loadingBusinessTypes: false,
  loads: {},
};

export const enumsSlice = createSlice({
  name: 'enums',
  initialState,
  reducers: { resetEnums: () => initialState },
  extraReducers(builder) {
    followLoad(builder, fetchGenresTypes, 'genres', {
      flag: 'loadingGenres',
      isShown: ({ genres }) => genres.length > 0,
      fulfilled(state, { payload }) {
        state.genres = payload;
      },
    });
    followLoad(builder, fetchBusinessTypes, 'businessTypes', {
      flag: 'loadingBusinessTypes',
      isShown: ({ businessTypes }) => businessTypes.length > 0,
      fulfilled(state, { payload }) {
        state.businessTypes = payload;
      },
    });
    followLoad(builder, fetchMoodsTypes, 'moods', {
      fulfilled(state, { payload }) {
        state.moods = payload;
      },
    });
    builder
      .addCase(fetchSubBusinessTypes.pending, (state, { meta }) => {
        const { businessType } = readSubTypesRequest(meta.arg);
        if (businessType && !findOwn(state.subBusinessTypesByBusinessType, businessType)) {
          state.loadingSubBusinessTypesByBusinessType[businessType] = true;
        }
      })
      .addCase(fetchSubBusinessTypes.fulfilled, (state, { payload: { businessType, subBusinessTypes } }) => {
        const known = new Map(state.subBusinessTypes.map(type => [type.key, type]));
        for (const type of subBusinessTypes) known.set(type.key, type);
        state.subBusinessTypes = [...known.values()];
        state.subBusinessTypesByBusinessType[businessType ?? ALL] = subBusinessTypes;
        if (businessType) delete state.loadingSubBusinessTypesByBusinessType[businessType];
      })
      .addCase(fetchSubBusinessTypes.rejected, (state, { meta }) => {
        const { businessType } = readSubTypesRequest(meta.arg);
        if (businessType) delete state.loadingSubBusinessTypesByBusinessType[businessType];
      });
  },
});

export const enumsActions = enumsSlice.actions;
