import type { Action, ActionReducerMapBuilder, Draft } from '@reduxjs/toolkit';

type Load = {
  /**
   * Id of the newest pending request: responses to older ones are ignored. Undefined if none is pending, or if the user
   * has left the page.
   */
  awaited?: string;
  /** How the last request has ended. Tells an empty list from one that isn't loaded yet. */
  result?: 'answered' | 'failed';
};

/** The field `loads` of a slice, with an entry for each kind of data that was requested. Initially it is empty. */
export type Loads<Name extends string> = { [K in Name]?: Load };

type LoadingState = { loads: Loads<string> };
type LoadName<State extends LoadingState> = keyof State['loads'] & string;
type FlagName<State> = { [K in keyof State]: State[K] extends boolean ? K : never }[keyof State];

type PendingAction<Arg> = { meta: { requestId: string; arg: Arg } };
type SettledAction<Arg> = {
  meta: PendingAction<Arg>['meta'] & { requestStatus: 'fulfilled' | 'rejected'; aborted?: boolean };
};
type FulfilledAction<Answer, Arg> = SettledAction<Arg> & { payload: Answer };

/** The parts of an async thunk that `followLoad` uses. */
export type LoadOperation<Answer, Arg> = Record<'pending' | 'rejected', { type: string }> & {
  fulfilled: { type: string; (...parts: never[]): FulfilledAction<Answer, Arg> };
};

export type Follow<State, Answer, Arg> = {
  /** A boolean field of the slice that is true while the request is pending. */
  flag?: FlagName<State>;
  /** If it returns true, the flag stays false, because the page already shows data. */
  isShown?: (state: Draft<State>) => boolean;
  /** Runs before the request counts as pending. */
  pending?: (state: Draft<State>, action: PendingAction<Arg>) => void;
  fulfilled?: (state: Draft<State>, action: FulfilledAction<Answer, Arg>) => void;
  rejected?: (state: Draft<State>, action: PendingAction<Arg>) => void;
};

/**
 * Adds the reducers for an operation that loads data. If several requests with the same name are pending, only the
 * newest counts. Call this before `addMatcher`.
 */
export function followLoad<State extends LoadingState, Answer, Arg>(
  builder: ActionReducerMapBuilder<State>,
  load: LoadOperation<Answer, Arg>,
  name: LoadName<State> | ((arg: Arg) => LoadName<State>),
  { flag, isShown, pending, fulfilled, rejected }: Follow<State, Answer, Arg>,
): void {
  const nameOf = typeof name === 'function' ? name : () => name;
  const setFlag = (state: Draft<State>, value: boolean) => flag && Object.assign(state, { [flag]: value });
  const settle = (state: Draft<State>, action: SettledAction<Arg>) => {
    const isAwaited = settleLoad((state as LoadingState).loads, nameOf(action.meta.arg), action);
    if (isAwaited) setFlag(state, false);
    return isAwaited;
  };
  builder
    .addCase(load.pending.type, (state, action: Action & PendingAction<Arg>) => {
      pending?.(state, action);
      awaitLoad((state as LoadingState).loads, nameOf(action.meta.arg), action);
      if (!isShown?.(state)) setFlag(state, true);
    })
    .addCase(load.fulfilled.type, (state, action: Action & FulfilledAction<Answer, Arg>) => {
      if (settle(state, action)) fulfilled?.(state, action);
    })
    .addCase(load.rejected.type, (state, action: Action & SettledAction<Arg>) => {
      if (settle(state, action) && !action.meta.aborted) rejected?.(state, action);
    });
}

/**
 * For the option `isShown` of a list: returns true if the list has items, or if the slice has loaded any list for this
 * user.
 */
export const isListShown =
  <List extends string>(list: List) =>
  (state: { ownerUserId: string | null } & Record<List, readonly unknown[]>) =>
    Boolean(state.ownerUserId) || state[list].length > 0;

/**
 * Marks a request as the newest of this load. Only to be called for requests that load two kinds of data at once;
 * `followLoad` does it for all others.
 */
export function awaitLoad<Name extends string>(
  loads: Loads<Name>,
  name: Name,
  { meta }: PendingAction<unknown>,
) {
  loads[name] = { ...loads[name], awaited: meta.requestId };
}

/** Ends the load if the action belongs to its newest request. Returns false for older requests. */
export function settleLoad<Name extends string>(
  loads: Loads<Name>,
  name: Name,
  { meta }: SettledAction<unknown>,
) {
  const load: Load | undefined = loads[name];
  if (load?.awaited !== meta.requestId) return false;
  delete load.awaited;
  // An aborted request is no failure.
  if (!meta.aborted) load.result = meta.requestStatus === 'rejected' ? 'failed' : 'answered';
  return true;
}

/** The loads to persist: only successful ones. Others may have failed because the page was closed. */
export const answeredLoads = (loads: Loads<string>): Loads<string> =>
  Object.fromEntries(
    Object.entries(loads)
      .filter(([, load]) => load?.result === 'answered')
      .map(([name]) => [name, { result: 'answered' as const }]),
  );

/** The last request has failed, and no other is pending: the page offers a retry. */
export const hasFailed = <Name extends string>(loads: Loads<Name>, name: Name) => {
  const load: Load | undefined = loads[name];
  return load?.result === 'failed' && !load.awaited;
};

type LoadStatus = 'waiting' | 'answered' | 'failed';

export function loadStatus<Name extends string>(loads: Loads<Name>, name: Name): LoadStatus {
  const load: Load | undefined = loads[name];
  if (load?.result === 'answered') return 'answered';
  return hasFailed(loads, name) ? 'failed' : 'waiting';
}

export type ListStatus = 'filled' | 'empty' | 'waiting' | 'failed';

type LoadedLists<Name extends string> = Record<Name, readonly unknown[]> & { loads: Loads<Name> };

/** What to show for a list. A list with items is "filled", also while it is reloaded. */
export function listStatus<Name extends string>(state: LoadedLists<Name>, name: Name): ListStatus {
  if (state[name].length > 0) return 'filled';
  const status = loadStatus(state.loads, name);
  return status === 'answered' ? 'empty' : status;
}

/** Whether the list has been loaded. Stays true while the list is reloaded. */
export const isListKnown = <Name extends string>(state: LoadedLists<Name>, name: Name) =>
  ['filled', 'empty'].includes(listStatus(state, name));

/** False if the list has items or is loading: every page may request the lists that it needs. */
export const needsLoad = <Name extends string>(state: LoadedLists<Name>, name: Name, force = false) =>
  !(state.loads[name] as Load | undefined)?.awaited && (force || state[name].length === 0);
