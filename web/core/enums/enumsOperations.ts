import { findOwn } from '../findOwn';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { enumsApi } from './enumsApi';
import type { BusinessType, Genre, Mood } from './enumTypes';

type Options = { force?: boolean } | undefined;

export const fetchGenresTypes = createAppAsyncThunk<Genre[], Options>(
  'enums/fetchGenresTypes',
  () => enumsApi.getGenres(),
  {
    condition: (options, { getState }) => {
      const { loadingGenres, genres } = getState().enums;
      return !loadingGenres && (options?.force || genres.length === 0);
    },
  },
);

export const fetchBusinessTypes = createAppAsyncThunk<BusinessType[], Options>(
  'enums/fetchBusinessTypes',
  () => enumsApi.getBusinessTypes(),
  {
    condition: (options, { getState }) => {
      const { loadingBusinessTypes, businessTypes } = getState().enums;
      return !loadingBusinessTypes && (options?.force || businessTypes.length === 0);
    },
  },
);

export const fetchMoodsTypes = createAppAsyncThunk<Mood[], Options>(
  'enums/fetchMoodsTypes',
  () => enumsApi.getMoods(),
  { condition: (options, { getState }) => options?.force || getState().enums.moods.length === 0 },
);

/** Key in `subBusinessTypesByBusinessType` for the response that contains the subtypes of all business types. */
export const ALL = '';

type SubTypesRequest = string | undefined | { businessType?: string; force?: boolean };

export const readSubTypesRequest = (request: SubTypesRequest) =>
  typeof request === 'object' ? request : { businessType: request, force: false };

export const fetchSubBusinessTypes = createAppAsyncThunk(
  'enums/fetchSubBusinessTypes',
  async (request: SubTypesRequest) => {
    const { businessType } = readSubTypesRequest(request);
    return { businessType, subBusinessTypes: await enumsApi.getSubBusinessTypes(businessType) };
  },
  {
    condition: (request, { getState }) => {
      const { businessType, force } = readSubTypesRequest(request);
      const { enums } = getState();
      if (businessType && findOwn(enums.loadingSubBusinessTypesByBusinessType, businessType)) return false;
      return force || !findOwn(enums.subBusinessTypesByBusinessType, businessType ?? ALL)?.length;
    },
  },
);
