import { uiSlice } from './uiSlice';

export const uiActions = uiSlice.actions;
