// @vitest-environment happy-dom
import type { Reducer } from '@reduxjs/toolkit';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { PlayerState } from '../../playback/state/playerTypes';
import { apiClient } from '../service/apiClient';
import type { TokenData } from '../auth/authTypes';
import { userLeft, userRecognized } from '../auth/authActions';
import { fetchUser } from '../auth/authOperations';
import { persistor } from './persistence';
import type { RootState } from './rootState';
import { currentBearer, startSession, writeSession } from '../service/session';
import { createStores } from './store';
import { createTestStore, fakeService, noAnswer } from './testStore';
import { uiActions } from '../ui/uiActions';

/**
 * Returns its state unchanged, so these tests need no playback. The default is an empty object
 * because `combineReducers` throws if a reducer returns undefined for its initial state.
 */
const playerReducer: Reducer<PlayerState> = (state = {} as PlayerState) => state;

describe('the persisted slices', () => {
  it('get missing fields, and otherwise stay the same objects', () => {
    const { store } = createTestStore({
      state: { ui: { queueCollapsed: false, inviteSuccessEmails: undefined } },
    });
    // `zonesCollapsed` wasn't passed in and `inviteSuccessEmails` was passed as undefined: both
    // get their initial values, while `queueCollapsed` keeps the value given.
    const before = store.getState();
    expect(before.ui).toMatchObject({ queueCollapsed: false, zonesCollapsed: true, inviteSuccessEmails: [] });

    // No slice handles this action, so even the root object must stay the same. A new one would
    // make every subscriber compare its data again.
    store.dispatch({ type: 'nothing/happens' });
    expect(store.getState()).toBe(before);
    store.dispatch(uiActions.openTour());
    const { ui, ...others } = store.getState();
    expect(ui.tourOpen).toBe(true);
    // `toBe` compares identity: an equal copy of an untouched slice would fail, too.
    for (const [name, slice] of Object.entries(others))
      expect(slice).toBe(before[name as keyof typeof others]);
  });

  it('do not restore values of a wrong type', () => {
    // `as never` lets the wrong types past the compiler, as JSON from local storage would get past
    // it at runtime.
    const { store } = createTestStore({
      state: {
        zones: { ownerUserId: 'u1', zones: null, currentZone: null } as never,
        home: { ownerUserId: 'u1', recentlyPlayed: 'none', loads: [] } as never,
      },
    });
    expect(store.getState()).toMatchObject({
      zones: { ownerUserId: 'u1', zones: [], currentZone: null },
      home: { ownerUserId: 'u1', recentlyPlayed: [], loads: {} },
    });
  });

  it('replace a field that a reducer has removed', () => {
    const { store } = createTestStore();
    // The casts put undefined where the reducer expects a list. The root reducer must fill the
    // field again within the same dispatch.
    store.dispatch(uiActions.openInviteSuccessModal(undefined as unknown as string[]));
    expect(store.getState().ui.inviteSuccessEmails).toEqual([]);
  });
});

describe('after a change of user', () => {
  /** Puts data of the user Ann into every field of a slice. */
  const markAll = (value: unknown): unknown => {
    // Null and undefined are marked as well, since such fields may hold data later. Numbers and
    // booleans can't carry the mark and stay as they are.
    if (typeof value === 'string' || value === null || value === undefined) return "Ann's";
    if (Array.isArray(value)) return ["Ann's"];
    if (typeof value !== 'object') return value;
    const fields = Object.entries(value).map(([name, field]) => [name, markAll(field)]);
    // The extra key marks objects that are empty at first, such as maps by ID: `{ loads: {} }`
    // becomes `{ loads: { "Ann's": "Ann's" }, "Ann's": "Ann's" }`.
    return Object.fromEntries([...fields, ["Ann's", "Ann's"]]);
  };
  const enums = { genres: [{ id: 'jazz' }] as never };

  it.each([
    { what: 'signs out', leave: userLeft() },
    {
      what: 'is replaced by another user',
      leave: userRecognized({ id: 'bob', email: '', role: 'location' }),
    },
  ])('no slice contains data of the user who $what', ({ leave }) => {
    const { store: fresh } = createTestStore({ state: { enums, ui: { queueCollapsed: false } } });
    const marked = markAll(fresh.getState()) as RootState;
    // The order matters: the fields after `...marked` replace marks. What survives a change of
    // user must be free of them, or the search below would find it: `enums`, `language`, the panel
    // settings and `tokenData`. The user needs a real ID, which is compared with "bob".
    const { store } = createTestStore({
      state: {
        ...marked,
        enums,
        language: { language: 'de' },
        ui: { ...marked.ui, queueCollapsed: false, zonesCollapsed: false },
        player: { ...marked.player, volume: 0.3 },
        auth: { ...marked.auth, user: { id: 'ann', email: '', role: 'location' }, tokenData: null },
      },
    });
    store.dispatch(leave);
    // The JSON text contains keys and values at every depth, so one search covers the whole state.
    expect(JSON.stringify(store.getState())).not.toContain("Ann's");
    expect(store.getState()).toMatchObject({
      enums,
      language: { language: 'de' },
      ui: { queueCollapsed: false, zonesCollapsed: true },
      player: { volume: 0.3 },
    });
  });
});

it('sends volume changes and seeks of the mini player to the main window', () => {
  const miniPlayer = { setVolume: vi.fn(), seek: vi.fn() };
  vi.stubGlobal('miniPlayer', miniPlayer);
  const { miniPlayerStore } = createTestStore();
  // Zero is the edge case: a check for a truthy volume would drop it.
  miniPlayerStore.dispatch({ type: 'player/applyVolume', payload: { volume: 0 } });
  // Without `shouldSeek` this only reports progress, so it must not be forwarded. Only the 9 of
  // the next action arrives.
  miniPlayerStore.dispatch({ type: 'player/setTime', payload: { time: 5 } });
  miniPlayerStore.dispatch({ type: 'player/setTime', payload: { time: 9, shouldSeek: true } });
  expect([miniPlayer.setVolume.mock.calls, miniPlayer.seek.mock.calls]).toEqual([[[0]], [[9]]]);
});

describe('when another window changes the session', () => {
  const session = (token: string): TokenData => ({
    token,
    refreshToken: `${token}-refresh`,
    expiresAt: '2100-01-01T00:00:00Z',
    refreshTokenExpiresAt: '2100-01-01T00:00:00Z',
  });
  // Replaces `location`, so that reloads and redirects are counted instead of carried out.
  const page = { pathname: '/alerts', hash: '', assign: vi.fn(), replace: vi.fn(), reload: vi.fn() };

  // `page` is shared by these tests, so its recorded calls must be cleared. Stored state of the
  // previous test would otherwise be restored by the next window.
  beforeEach(() => {
    vi.clearAllMocks();
    localStorage.clear();
    vi.stubGlobal('location', page);
  });

  let service: ReturnType<typeof fakeService>;

  /** The window of the user "anna". Her access tokens start with her name. */
  const openWindow = () => {
    // Derives the user from the token: `\w+` stops at the hyphen, so "Bearer anna-2" gives the ID
    // "anna".
    service = fakeService({
      'GET /user/me': ({ headers }) => ({ id: headers.get('authorization')?.match(/Bearer (\w+)/)?.[1] }),
    });
    startSession('anna-1');
    // There is no `preloadedState`, unlike in `createTestStore`: this store persists its state and
    // watches the session.
    const { store } = createStores({ playerReducer });
    store.dispatch(uiActions.openQueue());
    const user = { id: 'anna', email: '', role: 'location' as const };
    store.dispatch(fetchUser.fulfilled(user, '', undefined));
    return store;
  };

  const changeElsewhere = async (next: TokenData | undefined) => {
    writeSession('token', next);
    const before = localStorage.getItem('token');
    // Browsers send storage events only to the other windows, so the test has to dispatch the
    // event itself.
    dispatchEvent(new StorageEvent('storage', { key: 'token' }));
    await new Promise(resolve => setTimeout(resolve, 20));
    // Forces out any write that is still waiting. The token must then still be the one that the
    // other window stored.
    persistor.flush();
    expect(localStorage.getItem('token')).toBe(before);
  };

  it('continues with a refreshed one', async () => {
    openWindow();
    await changeElsewhere(session('anna-2'));
    expect(currentBearer()).toBe('anna-2');
    expect(page.reload).not.toHaveBeenCalled();
    expect(localStorage.getItem('root')).not.toBeNull();
  });

  it('does not refresh a short-lived one again', async () => {
    openWindow();
    // This token has one minute left. Neither taking it over nor the request below may cause a
    // refresh.
    await changeElsewhere({ ...session('anna-2'), expiresAt: new Date(Date.now() + 60_000).toISOString() });
    await apiClient.get('/user/me');
    expect(service.sentTo('POST /v1/token')).toEqual([]);
  });

  it.each([
    { what: 'opens the sign-in page if signed out', next: undefined, reloads: 0, leaves: ['/login'] },
    { what: 'reloads the page for another user', next: session('berta-1'), reloads: 1, leaves: [] },
  ])('$what, and does not change local storage', async ({ next, reloads, leaves }) => {
    openWindow();
    await changeElsewhere(next);
    expect(page.reload).toHaveBeenCalledTimes(reloads);
    // The set ignores repeated redirects: only the destinations count.
    expect([...new Set(page.replace.mock.calls.flat())]).toEqual(leaves);
    // `changeElsewhere` has already flushed, so the state of the previous user isn't waiting to be
    // written either.
    expect(localStorage.getItem('root')).toBeNull();
  });

  it('retries until it knows who owns the session', async () => {
    openWindow();
    fakeService({ 'GET /user/me': noAnswer });
    // The timers are replaced before the event, so that retries use them. `changeElsewhere` can't
    // be used here: its own pause would never end.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    writeSession('token', session('berta-1'));
    dispatchEvent(new StorageEvent('storage', { key: 'token' }));
    await vi.advanceTimersByTimeAsync(5000);
    expect(page.reload).not.toHaveBeenCalled();
    // Now the owner is known to be "berta", not "anna", and the next attempt must reload the page
    // once.
    fakeService({ 'GET /user/me': { id: 'berta' } });
    await vi.advanceTimersByTimeAsync(5000);
    vi.useRealTimers();
    expect(page.reload).toHaveBeenCalledOnce();
  });
});
