import { createAction } from '@reduxjs/toolkit';

/** Another user signed in. Slices without a reset action of their own answer this one, too. */
export const resetHomeCache = createAction('home/resetHomeCache');
export const setHomeOwnerUserId = createAction<string>('home/setHomeOwnerUserId');
