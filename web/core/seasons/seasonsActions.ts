import { createAction } from '@reduxjs/toolkit';

export const resetSeasonalContent = createAction('seasons/resetSeasonalContent');
export const setSeasonsOwnerUserId = createAction<string>('seasons/setSeasonsOwnerUserId');
