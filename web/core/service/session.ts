import type { TokenData } from '../auth/authTypes';
import { readStored, writeStored } from '../store/stored';

/** Where local storage keeps sessions; each holds a `TokenData` as JSON. */
export type SessionKey = 'token' | 'admin_token' | 'brand_admin_token' | 'impersonation_token';

/** Moments come as texts or as numbers. */
export const toTime = (moment: string | number) => new Date(moment).getTime();

/** What storage did not take. Without it nobody could renew their session, and the music would end with it. */
const notStored = new Map<SessionKey, TokenData>();

export function readSession(key: SessionKey): TokenData | null {
  // The record is ours or the service's own; anything that is no record counts as no session.
  const stored = readStored(key, value => (typeof value === 'object' && value ? (value as TokenData) : null));
  return stored ?? notStored.get(key) ?? null;
}

export function writeSession(key: SessionKey, session: TokenData | undefined): void {
  notStored.delete(key);
  if (writeStored(key, session) || !session) return;
  // An older one in its place has a refresh token that is spent.
  writeStored(key, undefined);
  notStored.set(key, session);
}

export const getTokenFromStorage = () => readSession('token');

let bearer = getTokenFromStorage()?.token ?? '';
let sessionNumber = 0;
let isAborting = false;

/** The access token that requests carry; empty when nobody is signed in. */
export const currentBearer = () => bearer;

/** Changes with every sign-in, sign-out and change of account, not with a renewed token. */
export const currentSession = () => sessionNumber;

/**
 * From now on requests go out as the owner of this access token (signed out: ""), and answers that
 * the session before still waits for are dropped.
 */
export function startSession(token: string): void {
  if (token === bearer) return;
  bearer = token;
  sessionNumber += 1;
  isAborting = false;
}

/** The same session goes on with a newer access token. */
export function continueSession(token: string): void {
  bearer = token;
}

/**
 * Ends work that another session asked for as aborted, which is no failure: its answer must neither
 * reach the next user's state nor go on in their name.
 */
export function assertSession(session: number): void {
  if (session === sessionNumber) return;
  isAborting = true;
  setTimeout(() => (isAborting = false));
  throw new DOMException('Another session has begun', 'AbortError');
}

/** While such work ends: what it says of its failure is for nobody here. */
export const isAbortingWork = () => isAborting;
