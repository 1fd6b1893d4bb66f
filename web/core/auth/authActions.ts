import { createAction } from '@reduxjs/toolkit';
import type { TokenData, User } from './authTypes';

export const setToken = createAction<{ token: TokenData }>('auth/setToken');
export const setRequesting = createAction<{ requesting: boolean }>('auth/setRequesting');
/** Merges saved fields into the user, without a request. */
export const patchUser = createAction<Partial<User>>('auth/patchUser');

/**
 * The service has returned the signed-in user; their library and zones are still loading. If another user was signed in
 * before, that user's state is reset.
 */
export const userRecognized = createAction<User>('auth/userRecognized');
/** The user has signed out or is switching accounts: their state is reset. */
export const userLeft = createAction('auth/userLeft');
