import type { Action, ActionReducerMapBuilder, Draft } from '@reduxjs/toolkit';

type Load = {
  /** The request whose answer counts. Without it (the page was left) an answer is dropped. */
  awaited?: string;
  /** Of the last one that ended. Tells an empty list from one that is still to come. */
  result?: 'answered' | 'failed';
};

/** A slice keeps its loads here; at first there are none. */
export type Loads<Name extends string> = { [K in Name]?: Load };

type LoadingState = { loads: Loads<string> };
type LoadName<State extends LoadingState> = keyof State['loads'] & string;
type FlagName<State> = { [K in keyof State]: State[K] extends boolean ? K : never }[keyof State];

type PendingAction<Arg> = { meta: { requestId: string; arg: Arg } };
type SettledAction<Arg> = {
  meta: PendingAction<Arg>['meta'] & { requestStatus: 'fulfilled' | 'rejected'; aborted?: boolean };
};
type FulfilledAction<Answer, Arg> = SettledAction<Arg> & { payload: Answer };

/** What `createAppAsyncThunk` makes, as far as it matters here. */
export type LoadOperation<Answer, Arg> = Record<'pending' | 'rejected', { type: string }> & {
  fulfilled: { type: string; (...parts: never[]): FulfilledAction<Answer, Arg> };
};

export type Follow<State, Answer, Arg> = {
  /** A field that is true while the load is under way. */
  flag?: FlagName<State>;
  /** What stands on screen is renewed without raising the flag. */
  isShown?: (state: Draft<State>) => boolean;
  /** Makes room, before the load is awaited. */
  pending?: (state: Draft<State>, action: PendingAction<Arg>) => void;
  fulfilled?: (state: Draft<State>, action: FulfilledAction<Answer, Arg>) => void;
  rejected?: (state: Draft<State>, action: PendingAction<Arg>) => void;
};

/**
 * Follows an operation that loads something. Of several under way with one name only the newest
 * counts. To be called before the builder's matchers.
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

/** An `isShown` for a list of the user's: once they have been shown any list, an empty one stands there too. */
export const isListShown =
  <List extends string>(list: List) =>
  (state: { ownerUserId: string | null } & Record<List, readonly unknown[]>) =>
    Boolean(state.ownerUserId) || state[list].length > 0;

/** For a load that brings two things, each of which may be asked for alone as well. */
export function awaitLoad<Name extends string>(
  loads: Loads<Name>,
  name: Name,
  { meta }: PendingAction<unknown>,
) {
  loads[name] = { ...loads[name], awaited: meta.requestId };
}

/** Whether this outcome is the awaited one; the load is over then. */
export function settleLoad<Name extends string>(
  loads: Loads<Name>,
  name: Name,
  { meta }: SettledAction<unknown>,
) {
  const load: Load | undefined = loads[name];
  if (load?.awaited !== meta.requestId) return false;
  delete load.awaited;
  // Given up by whoever asked, which is no failure.
  if (!meta.aborted) load.result = meta.requestStatus === 'rejected' ? 'failed' : 'answered';
  return true;
}

/** Those that say what there is. The others end with the page, which may itself have cut them short. */
export const answeredLoads = (loads: Loads<string>): Loads<string> =>
  Object.fromEntries(
    Object.entries(loads)
      .filter(([, load]) => load?.result === 'answered')
      .map(([name]) => [name, { result: 'answered' as const }]),
  );

/** Nothing came, and nothing is on its way: the screen offers another try. */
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

/** What a screen can show of a list. One that is merely renewed does not wait. */
export function listStatus<Name extends string>(state: LoadedLists<Name>, name: Name): ListStatus {
  if (state[name].length > 0) return 'filled';
  const status = loadStatus(state.loads, name);
  return status === 'answered' ? 'empty' : status;
}

/** Also while it is renewed: the list that is held says what there is. */
export const isListKnown = <Name extends string>(state: LoadedLists<Name>, name: Name) =>
  ['filled', 'empty'].includes(listStatus(state, name));

/** Pages ask freely for lists of a user: one that is held or on its way is not asked for again. */
export const needsLoad = <Name extends string>(state: LoadedLists<Name>, name: Name, force = false) =>
  !(state.loads[name] as Load | undefined)?.awaited && (force || state[name].length === 0);
