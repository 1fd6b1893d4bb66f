import type { TokenData } from '../auth/authTypes';
import { readStored, writeStored } from '../store/stored';

/** Keys in local storage, each for a `TokenData` as JSON. */
export type SessionKey = 'token' | 'admin_token' | 'brand_admin_token' | 'impersonation_token';

/** The service sends dates as strings or as numbers. */
export const toTime = (moment: string | number) => new Date(moment).getTime();

/** Sessions that local storage has refused. Without them the token could not be refreshed, and the music would stop. */
const notStored = new Map<SessionKey, TokenData>();

export function readSession(key: SessionKey): TokenData | null {
  // Not checked further: only this page and the service's own pages write here.
  const stored = readStored(key, value => (typeof value === 'object' && value ? (value as TokenData) : null));
  return stored ?? notStored.get(key) ?? null;
}

export function writeSession(key: SessionKey, session: TokenData | undefined): void {
  notStored.delete(key);
  if (writeStored(key, session) || !session) return;
  // Removes the older session, whose refresh token is no longer valid.
  writeStored(key, undefined);
  notStored.set(key, session);
}

export const getTokenFromStorage = () => readSession('token');

let bearer = getTokenFromStorage()?.token ?? '';
let sessionNumber = 0;
let isAborting = false;

/** The access token that requests carry; empty when nobody is signed in. */
export const currentBearer = () => bearer;

/** Changes with every sign-in, sign-out and switch of account, but not with a token refresh. */
export const currentSession = () => sessionNumber;

/**
 * All requests from now on use this access token (after a sign-out: ""). Responses to requests of the former session
 * are ignored.
 */
export function startSession(token: string): void {
  if (token === bearer) return;
  bearer = token;
  sessionNumber += 1;
  isAborting = false;
}

/** For a token refresh: the session stays the same. */
export function continueSession(token: string): void {
  bearer = token;
}

/**
 * Throws an `AbortError` if `session` isn't the current one any more: the response must not change the next user's
 * state, nor lead to requests in their name.
 */
export function assertSession(session: number): void {
  if (session === sessionNumber) return;
  isAborting = true;
  setTimeout(() => (isAborting = false));
  throw new DOMException('Another session has begun', 'AbortError');
}

/** True while work of a former session is being aborted: its error messages aren't shown. */
export const isAbortingWork = () => isAborting;
