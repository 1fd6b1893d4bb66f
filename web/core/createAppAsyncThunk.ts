import { createAsyncThunk } from '@reduxjs/toolkit';
import type { RootState } from './rootState';
import type { AppDispatch } from './storeTypes';

export const createAppAsyncThunk = createAsyncThunk.withTypes<{ state: RootState; dispatch: AppDispatch }>();
