import { createAction } from '@reduxjs/toolkit';

/** Another user signed in: nothing of the former one's home page stays. */
export const resetHomeCache = createAction('home/resetHomeCache');
export const setHomeOwnerUserId = createAction<string>('home/setHomeOwnerUserId');
