import { createSlice } from '@reduxjs/toolkit';
import {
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
  haveBusinessTypesFailed: false,
};

export const enumsSlice = createSlice({
  name: 'enums',
  initialState,
  reducers: { resetEnums: () => initialState },
  extraReducers: builder =>
    builder
      .addCase(fetchGenresTypes.pending, state => {
        state.loadingGenres = state.genres.length === 0;
      })
      .addCase(fetchGenresTypes.fulfilled, (state, { payload }) => {
        state.genres = payload;
        state.loadingGenres = false;
      })
      .addCase(fetchGenresTypes.rejected, state => {
        state.loadingGenres = false;
      })
      .addCase(fetchBusinessTypes.pending, state => {
        state.loadingBusinessTypes = state.businessTypes.length === 0;
        state.haveBusinessTypesFailed = false;
      })
      .addCase(fetchBusinessTypes.fulfilled, (state, { payload }) => {
        state.businessTypes = payload;
        state.loadingBusinessTypes = false;
      })
      .addCase(fetchBusinessTypes.rejected, state => {
        state.loadingBusinessTypes = false;
        state.haveBusinessTypesFailed = true;
      })
      .addCase(fetchMoodsTypes.fulfilled, (state, { payload }) => {
        state.moods = payload;
      })
      .addCase(fetchSubBusinessTypes.pending, (state, { meta }) => {
        const { businessType } = readSubTypesRequest(meta.arg);
        if (businessType && !state.subBusinessTypesByBusinessType[businessType]) {
          state.loadingSubBusinessTypesByBusinessType[businessType] = true;
        }
      })
      .addCase(fetchSubBusinessTypes.fulfilled, (state, { payload: { businessType, subBusinessTypes } }) => {
        state.subBusinessTypes = subBusinessTypes;
        if (!businessType) return;
        state.subBusinessTypesByBusinessType[businessType] = subBusinessTypes;
        delete state.loadingSubBusinessTypesByBusinessType[businessType];
      })
      .addCase(fetchSubBusinessTypes.rejected, (state, { meta }) => {
        const { businessType } = readSubTypesRequest(meta.arg);
        if (businessType) delete state.loadingSubBusinessTypesByBusinessType[businessType];
      }),
});

export const enumsActions = {
  ...enumsSlice.actions,
  fetchGenresTypes,
  fetchBusinessTypes,
  fetchSubBusinessTypes,
  fetchMoodsTypes,
};
