import { describe, expect, it, vi } from 'vitest';
import type { TokenData } from '../auth/authTypes';
import { type Answers, type FakeRequest, noAnswer, refuse } from '../store/testStore';

const MINUTE_MS = 60_000;

const session = (name: string, minutes = 60): TokenData => ({
  token: `${name}-access`,
  refreshToken: `${name}-refresh`,
  expiresAt: new Date(Date.now() + minutes * MINUTE_MS).toISOString(),
  refreshTokenExpiresAt: new Date(Date.now() + 9e9).toISOString(),
});

/** Loads the modules again for each test, because they remember earlier token refreshes. */
async function loadPage(stored: TokenData | undefined, answers: Answers) {
  vi.resetModules();
  const { createTestStore } = await import('../store/testStore');
  const { store, sentTo, requests } = createTestStore({ answers });
  const { apiClient } = await import('./apiClient');
  const sessions = await import('./session');
  const actions: string[] = [];
  const { dispatch } = store;
  store.dispatch = ((action: { type: string }) => {
    actions.push(action.type);
    return dispatch(action);
  }) as typeof dispatch;
  sessions.writeSession('token', stored);
  sessions.startSession(stored?.token ?? '');
  const bearers = (key: string) => sentTo(key).map(({ headers }) => headers.get('authorization'));
  const { userRecognized } = await import('../auth/authActions');
  const setUser = (id: string) => store.dispatch(userRecognized({ id, email: '', role: 'location' }));
  return { apiClient, requests, sentTo, bearers, actions, setUser, ...sessions };
}

describe('a request', () => {
  it('contains the token, the platform and list parameters, and resolves to the body', async () => {
    const { apiClient, requests } = await loadPage(session('a'), { 'GET /tracks': [{ id: 't1' }] });
    const params = { genres: ['pop', 'r&b'], isRandom: true, limit: 3, page: undefined, reject: [] };
    await expect(apiClient.get('/tracks', { params })).resolves.toEqual([{ id: 't1' }]);
    expect(requests[0]?.query.toString()).toBe('genres%5B%5D=pop&genres%5B%5D=r%26b&isRandom=true&limit=3');
    expect(Object.fromEntries(requests[0]?.headers ?? [])).toMatchObject({
      authorization: 'Bearer a-access',
      'x-app-platform': 'web',
      'x-app-version': '2.3.4',
      'x-platform': 'unknown',
    });
  });

  it("rejects with the service's explanation, and logs no other data of the response", async () => {
    const { apiClient } = await loadPage(session('a'), {
      'POST /set-password': refuse(400, { error: 'Too short', code: 'E_SHORT' }),
      'GET /down': noAnswer,
    });
    const error = await apiClient
      .post('/set-password', { password: 'pa55' })
      .catch((thrown: object) => thrown);
    expect(error).toMatchObject({
      status: 400,
      message: 'Too short',
      code: 'E_SHORT',
      data: { error: 'Too short' },
      // The page shows `reason` to users. It is only set if the response has a field `message`.
      reason: undefined,
    });
    expect(Object.keys(error as object).sort()).toEqual(['method', 'name', 'path', 'status']);
    await expect(apiClient.get('/down')).rejects.toMatchObject({ status: undefined, path: '/down' });
  });

  it.each(['', 'OK'])('resolves to undefined if the response is "%s"', async body => {
    const { apiClient } = await loadPage(session('a'), {
      'PUT /liked': new Response(body, { headers: { 'Content-Type': 'text/html' } }),
    });
    await expect(apiClient.put('/liked')).resolves.toBeUndefined();
  });

  // The guest network of a hotel, a proxy or a gateway may respond with an HTML page.
  it.each([200, 401, 403, 404, 502])(
    'treats HTML as a network error, also with the status %i',
    async status => {
      const webPage = new Response('\n<!doctype html><p>Accept our terms</p>', { status });
      const page = await loadPage(session('a'), { 'GET /zones': webPage, 'POST /v1/token': webPage });
      await expect(page.apiClient.get('/zones')).rejects.toMatchObject({ status: undefined, path: '/zones' });
      expect(page.sentTo('POST /v1/token')).toEqual([]);
    },
  );
});

it.each([
  { what: 'request', body: undefined, waitsMs: 60_000 },
  { what: 'upload', body: new FormData(), waitsMs: 600_000 },
])('rejects an unanswered $what after $waitsMs ms', async ({ body, waitsMs }) => {
  const { apiClient } = await loadPage(session('a'), {});
  vi.stubGlobal(
    'fetch',
    (_: string, { signal }: RequestInit) =>
      new Promise((_resolve, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  );
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  let outcome: unknown;
  void apiClient.post('/any', body).catch((error: unknown) => (outcome = error));
  await vi.advanceTimersByTimeAsync(waitsMs - 1);
  expect(outcome).toBeUndefined();
  await vi.advanceTimersByTimeAsync(1);
  expect(outcome).toMatchObject({ name: 'ApiError', status: undefined, path: '/any' });
  vi.useRealTimers();
});

describe('a token refresh', () => {
  it('is sent once for many requests, and not repeated for a short-lived token', async () => {
    const { apiClient, requests, bearers, sentTo, readSession, actions } = await loadPage(session('a', 4), {
      'POST /v1/token': () => session('b', 2),
    });
    await Promise.allSettled(Array.from({ length: 10 }, () => apiClient.get('/zones')));
    expect(requests[0]?.path).toBe('/v1/token');
    expect(String(requests[0]?.body)).toMatch(
      /^grant_type=refresh_token&refresh_token=a-refresh&client_id=\w+$/,
    );
    expect([...(requests[0]?.headers.keys() ?? [])].filter(name => /^x-|authorization/.test(name))).toEqual(
      [],
    );
    expect(bearers('GET /zones')).toEqual(Array(10).fill('Bearer b-access'));
    expect(readSession('token')?.refreshToken).toBe('b-refresh');
    expect(actions).toContain('service/tokenRefreshed');

    await apiClient.get('/zones').catch(() => {});
    expect(sentTo('POST /v1/token')).toHaveLength(1);
  });

  it.each([
    {
      name: 'another window has refreshed the token',
      stored: () => session('b'),
      bearers: ['a', 'b'],
      refreshes: 0,
    },
    { name: 'the token has expired early', stored: () => session('a'), bearers: ['a', 'c'], refreshes: 1 },
  ])(
    'after a 401 the request is repeated once, if $name',
    async ({ stored, bearers: expected, refreshes }) => {
      const page = await loadPage(session('a'), {
        'GET /zones': refuse(401),
        'POST /v1/token': () => session('c'),
      });
      page.writeSession('token', stored());
      await expect(page.apiClient.get('/zones')).rejects.toMatchObject({ status: 401, path: '/zones' });
      expect(page.bearers('GET /zones')).toEqual(expected.map(name => `Bearer ${name}-access`));
      expect(page.sentTo('POST /v1/token')).toHaveLength(refreshes);
      expect(page.actions).not.toContain('service/sessionRefused');
    },
  );

  it.each(['SecurityError', 'QuotaExceededError'])('also works if storage throws a %s', async reason => {
    const page = await loadPage(session('a'), {
      'GET /zones': ({ headers }) => (headers.get('authorization') === 'Bearer c-access' ? [] : refuse(401)),
      'POST /v1/token': ({ body }) => session(String(body).includes('b-refresh') ? 'c' : 'b'),
    });
    const refuseStorage = () => {
      throw new DOMException('No', reason);
    };
    const isForbidden = reason === 'SecurityError';
    const { getItem, removeItem } = localStorage;
    vi.stubGlobal('localStorage', {
      getItem: isForbidden ? refuseStorage : getItem,
      removeItem: isForbidden ? refuseStorage : removeItem,
      setItem: refuseStorage,
    });
    // Browsers that forbid storage forbid locks, too.
    if (isForbidden)
      vi.stubGlobal('navigator', { onLine: true, locks: { request: async () => refuseStorage() } });
    // The user signs in, but the session can't be stored.
    page.writeSession('token', session('a'));
    await expect(page.apiClient.get('/zones')).rejects.toMatchObject({ status: 401 });
    await expect(page.apiClient.get('/zones')).resolves.toEqual([]);
    page.writeSession('token', undefined);
    expect(page.readSession('token')).toBeNull();
  });

  it('does not end the session after a response of a proxy', async () => {
    const page = await loadPage(session('a'), {
      'GET /zones': refuse(401),
      'POST /v1/token': new Response('<html>Sign in to the proxy</html>', { status: 401 }),
    });
    await expect(page.apiClient.get('/zones')).rejects.toMatchObject({ status: 401 });
    expect(page.actions).not.toContain('service/sessionRefused');
    expect(page.readSession('token')?.token).toBe('a-access');
  });

  it('keeps fields that the response lacks, and accepts numbers as dates', async () => {
    const page = await loadPage(
      { ...session('a'), expiresAt: Date.now() },
      { 'GET /zones': [], 'POST /v1/token': { token: 'b-access', expiresAt: Date.now() + 9e6 } },
    );
    await page.apiClient.get('/zones');
    expect(page.bearers('GET /zones')).toEqual(['Bearer b-access']);
    expect(page.readSession('token')).toMatchObject({ token: 'b-access', refreshToken: 'a-refresh' });
  });

  it.each([
    { status: 401, headers: undefined, blockedS: 0, signsOut: true },
    { status: 500, headers: undefined, blockedS: 15, signsOut: false },
    { status: 429, headers: { 'retry-after': '120' }, blockedS: 120, signsOut: false },
    { status: 429, headers: { 'retry-after': 'Wed, 21 Oct 2026' }, blockedS: 60, signsOut: false },
    { status: 429, headers: { 'retry-after': '0' }, blockedS: 60, signsOut: false },
  ])(
    'after a $status with the headers $headers delays the next one by $blockedS s',
    async ({ status, headers, blockedS, signsOut }) => {
      vi.useFakeTimers({ toFake: ['Date', 'performance'] });
      const page = await loadPage(session('a', 60), {
        'GET /zones': refuse(401),
        'POST /v1/token': refuse(status, {}, headers),
      });
      const ask = () => page.apiClient.get('/zones').catch((error: { status: number }) => error.status);
      // The request rejects with the error of the refresh, or with its own 401 if the refresh was refused, too.
      expect(await ask()).toBe(status);
      expect(page.actions.includes('service/sessionRefused')).toBe(signsOut);
      if (blockedS > 0) {
        vi.advanceTimersByTime(blockedS * 1000 - 1);
        await ask();
        expect(page.sentTo('POST /v1/token')).toHaveLength(1);
        vi.advanceTimersByTime(1);
        // A computer may correct its clock when it gets a network.
        vi.setSystemTime(Date.now() - 3_600_000);
        await ask();
        expect(page.sentTo('POST /v1/token')).toHaveLength(2);
      }
      vi.useRealTimers();
    },
  );

  it('does not wait forever for another window', async () => {
    const page = await loadPage(session('a', 4), { 'GET /zones': [], 'POST /v1/token': () => session('b') });
    vi.spyOn(AbortSignal, 'timeout').mockReturnValueOnce(AbortSignal.abort());
    const request = (_: string, { signal }: LockOptions) => {
      signal?.throwIfAborted();
      return new Promise(() => {});
    };
    vi.stubGlobal('navigator', { onLine: true, locks: { request } });
    await expect(page.apiClient.get('/zones')).resolves.toEqual([]);
    expect(page.bearers('GET /zones')).toEqual(['Bearer b-access']);
  });

  it('is impossible without a refresh token: a 401 signs out, but never a 403', async () => {
    const page = await loadPage(undefined, { 'GET /zones': refuse(401), 'GET /alerts': refuse(403) });
    await expect(page.apiClient.get('/alerts')).rejects.toMatchObject({ status: 403 });
    expect(page.actions).toEqual([]);
    await expect(page.apiClient.get('/zones')).rejects.toMatchObject({ status: 401 });
    expect(page.actions).toContain('service/sessionRefused');
  });
});

describe('the late response of a token refresh', () => {
  const refreshLate = async (meanwhile: (page: Awaited<ReturnType<typeof loadPage>>) => void) => {
    let answer: (refreshed: TokenData) => void = () => {};
    const page = await loadPage(session('a', 4), {
      'POST /v1/token': () => new Promise<TokenData>(resolve => (answer = resolve)),
    });
    const request = page.apiClient.get('/zones').catch(() => {});
    await vi.waitFor(() => expect(page.sentTo('POST /v1/token')).toHaveLength(1));
    meanwhile(page);
    answer(session('refreshed'));
    await request;
    return page;
  };

  it('does not sign in a user who has signed out', async () => {
    const { readSession, currentBearer } = await refreshLate(({ writeSession, startSession }) => {
      writeSession('token', undefined);
      startSession('');
    });
    expect(readSession('token')).toBeNull();
    expect(currentBearer()).toBe('');
  });

  it('is stored for the admin who is impersonating another user by then', async () => {
    const page = await refreshLate(({ readSession, writeSession, startSession }) => {
      writeSession('admin_token', readSession('token') ?? undefined);
      writeSession('token', session('customer'));
      startSession('customer-access');
    });
    expect(page.readSession('token')?.token).toBe('customer-access');
    expect(page.readSession('admin_token')?.token).toBe('refreshed-access');
  });
});

it('refreshes the session of an impersonating admin in its own place, only once', async () => {
  const { apiClient, bearers, sentTo, readSession, writeSession } = await loadPage(session('customer'), {
    'POST /v1/token': session('new-admin'),
    'POST /impersonate': ({ headers }) =>
      headers.get('authorization') === 'Bearer new-admin-access' ? {} : refuse(401),
  });
  const asAdmin = { sessionKey: 'admin_token' } as const;
  writeSession('admin_token', session('admin', -60));
  await Promise.all([
    apiClient.post('/impersonate', {}, asAdmin),
    apiClient.post('/impersonate', {}, asAdmin),
  ]);
  // The service has ended this session, although it has not expired yet.
  writeSession('admin_token', session('revoked'));
  await apiClient.post('/impersonate', {}, asAdmin);
  expect(sentTo('POST /v1/token')).toHaveLength(2);
  expect(bearers('POST /impersonate')).toEqual([
    'Bearer new-admin-access',
    'Bearer new-admin-access',
    'Bearer revoked-access',
    'Bearer new-admin-access',
  ]);
  expect([readSession('admin_token')?.token, readSession('token')?.token]).toEqual([
    'new-admin-access',
    'customer-access',
  ]);
});

it.each([
  { owner: { _id: 'anna' }, bearers: ['a', 'b'], what: 'continues' },
  { owner: { _id: 'greta' }, bearers: ['a'], what: 'ends' },
  { owner: refuse(503), bearers: ['a'], what: 'ends' },
])('$what with the session that another window has stored for $owner', async ({ owner, bearers }) => {
  const page = await loadPage(session('a'), {
    'PATCH /user/me': ({ headers }) =>
      headers.get('authorization') === 'Bearer b-access' ? {} : refuse(401),
    'GET /user/me': owner,
  });
  page.setUser('anna');
  // This session is about to expire, but must not be refreshed before its owner is known.
  page.writeSession('token', session('b', 2));
  await page.apiClient.patch('/user/me', {}).catch(() => {});
  expect(page.bearers('PATCH /user/me')).toEqual(bearers.map(name => `Bearer ${name}-access`));
  expect(page.bearers('GET /user/me')).toEqual(['Bearer b-access']);
  expect(page.currentBearer()).toBe(`${bearers.at(-1)}-access`);
  expect(page.actions).not.toContain('service/sessionRefused');
});

it.each([
  { owner: 'anna', bearers: ['a', 'c'], what: 'continues' },
  { owner: 'greta', bearers: ['a'], what: 'ends' },
])('$what with the expired session that another window has stored for $owner', async ({ owner, bearers }) => {
  const isFrom = (name: string, { headers }: FakeRequest) =>
    headers.get('authorization') === `Bearer ${name}-access`;
  const page = await loadPage(session('a'), {
    'GET /zones': request => (isFrom('c', request) ? [] : refuse(401)),
    'GET /user/me': request => (isFrom('c', request) ? { _id: owner } : refuse(401)),
    'POST /v1/token': session('c'),
  });
  page.setUser('anna');
  page.writeSession('token', session('b', -60));
  await page.apiClient.get('/zones').catch(() => {});
  expect(page.bearers('GET /zones')).toEqual(bearers.map(name => `Bearer ${name}-access`));
  expect(page.currentBearer()).toBe(`${bearers.at(-1)}-access`);
  expect(page.readSession('token')?.token).toBe('c-access');
});

it.each([
  { answer: {}, what: 'a response' },
  { answer: refuse(401), what: 'a 401' },
])('ignores $what that arrives after another user has signed in', async ({ answer }) => {
  const page = await loadPage(session('a'), {
    'PATCH /user/me': () => {
      page.writeSession('token', session('b'));
      page.startSession('b-access');
      return answer;
    },
  });
  await expect(page.apiClient.patch('/user/me', {})).rejects.toMatchObject({ name: 'AbortError' });
  expect(page.bearers('PATCH /user/me')).toEqual(['Bearer a-access']);
});
