import { createAsyncThunk, miniSerializeError, type SerializedError } from '@reduxjs/toolkit';
import type { ApiError } from '../service/apiError';
import type { RootState } from './rootState';
import type { AppDispatch } from './storeTypes';

type Failure = SerializedError & Partial<Pick<ApiError, 'status' | 'data' | 'reason'>>;

const create = createAsyncThunk.withTypes<{
  state: RootState;
  dispatch: AppDispatch;
  serializedErrorType: Failure;
}>();

/** Passes the thrown error to the `rejected` action. Redux Toolkit would drop fields such as `status`. */
const serializeError = (error: unknown): Failure =>
  error instanceof Error ? error : miniSerializeError(error);

export const createAppAsyncThunk = ((type: string, run: never, options?: object) =>
  create(type, run, { serializeError, ...options })) as typeof create;
