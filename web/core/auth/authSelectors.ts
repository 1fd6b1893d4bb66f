/*
 * Reads the user from the state. selectUserId turns a missing id into null, so it never yields
 * undefined.
 */
import type { RootState } from '../store/rootState';
import { getRecordId } from './userRules';

export const selectUser = (state: RootState) => state.auth.user;
export const selectUserId = (state: RootState) => getRecordId(state.auth.user) ?? null;
export const selectIsBrandAdmin = (state: RootState) => Boolean(state.auth.user?.isBrandAdmin);
