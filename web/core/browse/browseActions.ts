import { createAction } from '@reduxjs/toolkit';

export const resetBrowseCache = createAction('browse/resetBrowseCache');
export const setBrowseOwnerUserId = createAction<string>('browse/setBrowseOwnerUserId');
