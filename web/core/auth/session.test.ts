import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { apiClient } from '../service/apiClient';
import { readSession, startSession, writeSession } from '../service/session';
import { sessionRefused } from '../store/serviceEvents';
import { type Answers, createTestStore, refuse } from '../store/testStore';
import { setToastHolder, showGeneralError } from '../toasts';
import { impersonateUser } from '../users/usersOperations';
import { fetchUserZones } from '../zones/zonesOperations';
import type { Zone } from '../zones/zoneTypes';
import { fetchUser } from './authOperations';
import type { TokenData } from './authTypes';
import { languageActions } from './languageSlice';
import {
  login,
  logout,
  impersonate,
  impersonateLocation,
  returnToAdmin,
  returnToBrandAdmin,
} from './sessionOperations';
import { ensureLanguageLoaded, startTexts } from '../../texts/language';

startTexts();
// Loads the texts before the tests, so that no import is pending when they end.
beforeAll(async () => void (await Promise.all(['de', 'fr'].map(ensureLanguageLoaded))));

const sessionOf = (name: string): TokenData => ({
  token: name,
  refreshToken: `${name}-refresh`,
  expiresAt: '2100-01-01T00:00:00.000Z',
  refreshTokenExpiresAt: '2100-01-01T00:00:00.000Z',
});

const page = { pathname: '/', hash: '', assign: vi.fn(), replace: vi.fn() };

beforeEach(() => {
  vi.stubGlobal('location', page);
});

/** Each access token is the name of its user. */
const answers: Answers = {
  'GET /user/me': ({ headers }) => {
    const id = headers.get('authorization')?.replace('Bearer ', '');
    return { _id: id, email: `${id}@example.com`, role: 'location', zones: [`zone-${id}`], permissions: [] };
  },
  'GET /zones': ({ headers }) => {
    const id = `zone-${headers.get('authorization')?.replace('Bearer ', '')}`;
    return [{ _id: id, id, name: id, active: true }];
  },
  'GET /liked': { songs: [] },
  'GET /banned': { songs: [] },
  'GET /locations': [],
  'GET /streaming-devices': [],
  'GET /has-super-admin': { hasSuperAdmin: true },
};

const savedTokens = () =>
  (['token', 'admin_token', 'brand_admin_token', 'impersonation_token'] as const).map(
    key => readSession(key)?.token,
  );

describe('impersonation', () => {
  it('stores each own session once, and returns level by level', async () => {
    vi.stubGlobal('window', { IN_DESKTOP_ENV: true, navigator: { userAgent: '' } });
    const { store, sentTo } = createTestStore({
      answers: { ...answers, 'POST /impersonate': sessionOf('other') },
    });
    await store.dispatch(login(sessionOf('admin')));
    // When the URL changes, the new session must already be in the store: otherwise everything would be loaded twice.
    let heard: string | undefined;
    page.assign.mockImplementationOnce(() => (heard = store.getState().auth.tokenData?.token));
    await store.dispatch(impersonate({ data: sessionOf('brand') }));
    expect(heard).toBe('brand');
    expect(savedTokens()).toEqual(['brand', 'admin', undefined, 'brand']);
    await vi.waitFor(() => expect(store.getState().auth.user?._id).toBe('brand'));

    await store.dispatch(impersonateUser('other'));
    expect(sentTo('POST /impersonate')[0]?.headers.get('authorization')).toBe('Bearer admin');
    await store.dispatch(impersonate({ data: sessionOf('other') }));
    expect(savedTokens()).toEqual(['other', 'admin', undefined, 'other']);

    await store.dispatch(impersonateLocation({ data: sessionOf('shop') }));
    expect(savedTokens()).toEqual(['shop', 'admin', 'other', 'other']);
    await store.dispatch(returnToBrandAdmin());
    expect(savedTokens()).toEqual(['other', 'admin', undefined, 'other']);
    // No session of a brand admin is stored, so this returns to the admin.
    await store.dispatch(returnToBrandAdmin());
    expect(savedTokens()).toEqual(['admin', undefined, undefined, undefined]);
    await vi.waitFor(() => expect(store.getState().zones.currentZone?.id).toBe('zone-admin'));
    expect(store.getState().auth).toMatchObject({ user: { _id: 'admin' }, requesting: false });
  });

  it('ends with the first return, also if it started from an impersonated location', async () => {
    const { store } = createTestStore({ answers });
    await store.dispatch(login(sessionOf('brand')));
    await store.dispatch(impersonateLocation({ data: sessionOf('shop') }));
    await store.dispatch(impersonate({ data: sessionOf('other'), isOwnAccount: true }));
    await store.dispatch(returnToAdmin());
    expect(savedTokens()).toEqual(['brand', undefined, undefined, undefined]);
  });

  it('sends no requests on the web, where the page is reloaded', async () => {
    const { store, requests } = createTestStore({ answers });
    await store.dispatch(impersonate({ data: { ...sessionOf('brand'), expiresAt: '2020-01-01T00:00:00Z' } }));
    expect(page.assign).toHaveBeenCalledWith('/');
    await new Promise(resolve => setTimeout(resolve, 20));
    expect(requests).toEqual([]);
  });

  it('returns to the own session when the impersonated one is refused, level by level', async () => {
    const { store } = createTestStore({ answers });
    await store.dispatch(login(sessionOf('admin')));
    await store.dispatch(impersonate({ data: sessionOf('brand') }));
    await store.dispatch(impersonateLocation({ data: sessionOf('shop') }));
    for (const tokens of [
      ['brand', 'admin', undefined, 'brand'],
      ['admin', undefined, undefined, undefined],
      [undefined, undefined, undefined, undefined],
    ]) {
      store.dispatch(sessionRefused());
      await vi.waitFor(() => expect(savedTokens()).toEqual(tokens));
    }
  });

  it('signs out if the own session is missing', async () => {
    const { store } = createTestStore({ answers });
    writeSession('token', sessionOf('customer'));
    startSession('customer');
    await store.dispatch(returnToAdmin());
    expect(savedTokens()).toEqual([undefined, undefined, undefined, undefined]);
    expect(store.getState().auth).toMatchObject({ user: null, tokenData: null, loggingOut: true });
    expect(page.replace).toHaveBeenCalledWith('/login');
  });

  it.each([
    { what: 'admin', goBack: returnToAdmin, admin: undefined },
    { what: 'brand admin', goBack: returnToBrandAdmin, admin: 'admin' },
  ])('follows another window that has just returned to the $what', async ({ what, goBack, admin }) => {
    const { store } = createTestStore({ answers });
    startSession('customer');
    // The other window has stored this session, while this window still shows the customer.
    writeSession('token', sessionOf(what));
    writeSession('admin_token', admin ? sessionOf(admin) : undefined);
    await store.dispatch(goBack());
    expect(savedTokens()).toEqual([what, admin, undefined, undefined]);
    expect(page.assign).toHaveBeenCalledWith('/');
  });
});

describe('another user on the same computer', () => {
  it('never sees the responses to requests of the former user', async () => {
    const held: (() => void)[] = [];
    const hold =
      (key: string): Answers[string] =>
      async request => {
        const isFormer = request.headers.get('authorization') === 'Bearer ann';
        if (isFormer) await new Promise<void>(release => held.push(release));
        const answer = answers[key];
        return key === 'GET /liked'
          ? { songs: isFormer ? [{ _id: 'anns-track', id: 'anns-track' }] : [] }
          : typeof answer === 'function'
            ? answer(request)
            : answer;
      };
    const { store } = createTestStore({
      answers: { ...answers, 'GET /liked': hold('GET /liked'), 'GET /user/me': hold('GET /user/me') },
    });
    const user = () => store.getState().auth.user?._id;
    await store.dispatch(login(sessionOf('ann')));
    await vi.waitFor(() => expect(held).toHaveLength(1));
    held.pop()?.();
    await vi.waitFor(() => expect(held).toHaveLength(1));
    // Both requests are pending when Ann signs out.
    void store.dispatch(fetchUser(true));
    await vi.waitFor(() => expect(held).toHaveLength(2));
    await store.dispatch(logout());
    expect(store.getState()).toMatchObject({ zones: { zones: [], currentZone: null }, auth: { user: null } });
    await store.dispatch(login(sessionOf('bob')));
    await vi.waitFor(() => expect(store.getState().auth.requesting).toBe(false));
    for (const release of held) release();
    await new Promise(resolve => setTimeout(resolve, 20));
    expect(user()).toBe('bob');
    expect(store.getState().zones).toMatchObject({ ownerUserId: 'bob', currentZone: { id: 'zone-bob' } });
    expect(store.getState().likedSongs).toMatchObject({ ownerUserId: 'bob', items: [] });
  });

  it('sees no error messages of the former user', async () => {
    const open = vi.fn();
    setToastHolder({ open, destroy: vi.fn() });
    open.mockClear();
    createTestStore({ answers: { 'PATCH /zones/z1': { id: 'z1' } } });
    const rename = (path: string) => apiClient.patch(path, { name: 'Bar' }).catch(showGeneralError);
    const renaming = rename('/zones/z1');
    startSession('bob');
    await renaming;
    expect(open).not.toHaveBeenCalled();
    await new Promise(resolve => setTimeout(resolve));
    await rename('/zones/z2');
    expect(open).toHaveBeenCalledOnce();
  });

  it('is also detected when only the user record is reloaded', async () => {
    const { store } = createTestStore({
      answers,
      state: {
        auth: { user: { _id: 'ann', email: '', role: 'location' } },
        zones: { ownerUserId: 'ann', zones: [{ id: 'zone-ann' } as Zone] },
      },
    });
    startSession('bob');
    await store.dispatch(fetchUser(true));
    expect(store.getState().zones).toMatchObject({ ownerUserId: 'bob', zones: [{ id: 'zone-bob' }] });
  });

  it('is not assumed if a response contains no user id', async () => {
    const auth = { user: { _id: 'ann', email: '', role: 'location' } } as const;
    const { store } = createTestStore({
      answers: { ...answers, 'GET /user/me': {} },
      state: { auth, likedSongs: { ownerUserId: 'ann', ids: { t1: true } } },
    });
    await store.dispatch(fetchUser());
    expect(store.getState().auth.user).toEqual(auth.user);
    expect(store.getState().likedSongs.ids).toEqual({ t1: true });
  });

  it('finds all dialogs of the former user closed', async () => {
    const { store } = createTestStore({
      answers,
      state: {
        ui: { queueCollapsed: false, checkoutModalOpen: true, checkoutUrl: 'https://pay.example/ann' },
        editZoneModal: { zone: { id: 'zone-ann' } as Zone },
      },
    });
    await store.dispatch(logout());
    expect(store.getState().editZoneModal.zone).toBeNull();
    expect(store.getState().ui).toMatchObject({
      queueCollapsed: false,
      checkoutModalOpen: false,
      checkoutUrl: '',
    });
  });

  it('finds the former lists cleared, while the same user keeps theirs', async () => {
    const { store } = createTestStore({
      answers,
      state: {
        auth: { user: { _id: 'ann', email: '', role: 'location' } },
        likedSongs: { ownerUserId: 'ann', hasFetched: true },
        searchHistory: { items: [{ id: 'p1' }] as never },
      },
    });
    await store.dispatch(login(sessionOf('ann')));
    await store.dispatch(fetchUser());
    expect(store.getState().searchHistory.items).toHaveLength(1);
    await store.dispatch(login(sessionOf('bob')));
    await store.dispatch(fetchUser());
    expect(store.getState().searchHistory.items).toHaveLength(0);
  });
});

describe('a change of the user record', () => {
  const present = { _id: 'ann', email: '', role: 'location', language: 'en', permissions: [] };

  it.each([
    { what: 'the record is loading', held: 'GET /user/me', recordOnly: true },
    { what: "the user's zones are loading", held: 'GET /zones', recordOnly: false },
  ])('is kept if it is made while $what', async ({ held, recordOnly }) => {
    let release = () => {};
    let served = present;
    const { store, sentTo } = createTestStore({
      answers: {
        ...answers,
        'GET /user/me': () => served,
        'POST /user/settings': () => (served = { ...present, language: 'de' }),
        [held]: () => {
          const answer = held === 'GET /zones' ? [] : served;
          return new Promise(resolve => (release = () => resolve(answer)));
        },
      },
      state: { auth: { user: { _id: 'ann', email: '', role: 'location', language: 'en' } } },
    });
    const load = store.dispatch(fetchUser(recordOnly));
    await vi.waitFor(() => expect(sentTo(held)).toHaveLength(1));
    await store.dispatch(languageActions.changeAppLanguage('de'));
    release();
    if (recordOnly) {
      await vi.waitFor(() => expect(sentTo(held)).toHaveLength(2));
      release();
    }
    await load;
    expect(store.getState().auth.user?.language).toBe('de');
  });
});

it('if two languages are selected quickly, the last one stays', async () => {
  const saves: (() => void)[] = [];
  const { store } = createTestStore({
    answers: { 'POST /user/settings': () => new Promise<void>(resolve => saves.push(resolve)) },
    state: { auth: { user: { _id: 'ann', email: '', role: 'location', language: 'en' } } },
  });
  const first = store.dispatch(languageActions.changeAppLanguage('de'));
  void store.dispatch(languageActions.changeAppLanguage('fr'));
  await vi.waitFor(() => expect(saves).toHaveLength(1));
  saves[0]?.();
  await first;
  expect(store.getState().auth.user?.language).toBe('fr');
});

describe('a brand admin', () => {
  it('can sign in although a library list fails to load', async () => {
    const { store } = createTestStore({
      answers: {
        ...answers,
        'GET /user/me': { _id: 'brand', email: '', role: 'brand-admin', zones: [], permissions: [] },
        'GET /stations': refuse(500),
      },
    });
    await store.dispatch(fetchUser());
    expect(store.getState().auth).toMatchObject({
      requesting: false,
      user: { isBrandAdmin: true },
      canHandlePreMadeStations: true,
    });
  });

  it('adds nothing to zones that have not been reloaded yet', async () => {
    const zone = { id: 'z', authorizedStations: ['a'], authorizedPlaylists: [], authorizedSchedules: [] };
    const brand = { _id: 'brand', email: '', role: 'brand-admin' } as const;
    const served = [refuse(502), new Promise(() => {})];
    const { store, sentTo } = createTestStore({
      state: { auth: { user: brand }, zones: { zones: [zone as unknown as Zone] } },
      answers: {
        ...answers,
        'GET /user/me': brand,
        'GET /zones': () => served.shift(),
        'GET /stations': async () => {
          await vi.waitFor(() => expect(store.getState().zones.hasFailed).toBe(true));
          void store.dispatch(fetchUserZones());
          return [{ _id: 'new' }];
        },
        'GET /playlists': [],
        'GET /calendars': [],
      },
    });
    await store.dispatch(fetchUser());
    await new Promise(resolve => setTimeout(resolve, 20));
    expect(sentTo('GET /zones/:id')).toEqual([]);
  });

  it('requests each list only once', async () => {
    const { store, requests } = createTestStore({
      answers: {
        ...answers,
        'GET /user/me': { _id: 'brand', email: '', role: 'brand-admin', zones: [], permissions: [] },
        'GET /has-super-admin': { hasSuperAdmin: false },
      },
    });
    await store.dispatch(login(sessionOf('brand')));
    await vi.waitFor(() => expect(store.getState().auth.requesting).toBe(false));
    const lists = requests.map(({ path }) => path).filter(path => !path.startsWith('/user'));
    expect(lists.filter((path, at) => lists.indexOf(path) !== at)).toEqual([]);
  });
});
