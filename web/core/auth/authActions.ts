import { createAction } from '@reduxjs/toolkit';
import type { TokenData, User } from './authTypes';

export const setToken = createAction<{ token: TokenData }>('auth/setToken');
export const setRequesting = createAction<{ requesting: boolean }>('auth/setRequesting');
/** What was just saved, without asking for the whole user again. */
export const patchUser = createAction<Partial<User>>('auth/patchUser');

/**
 * The service said who is signed in; what belongs to them is still being loaded. Of another user that
 * the page knew before, nothing stays.
 */
export const userRecognized = createAction<User>('auth/userRecognized');
/** Signed out, or on the way to another account: nothing of the former user stays. */
export const userLeft = createAction('auth/userLeft');
