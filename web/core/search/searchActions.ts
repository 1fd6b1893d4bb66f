import { createAction } from '@reduxjs/toolkit';

/** Also sent when another user signs in: searches are nobody else's business. */
export const clearSearchHistory = createAction('searchHistory/clearItems');
