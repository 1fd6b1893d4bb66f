/*
 * Loads the user with a token that is about to expire, then checks which requests reached a
 * locally started service, and in what order. The app's requests get there through a stubbed
 * `fetch`, while `control` talks to the service directly, to prepare the session beforehand and to
 * read the request log afterwards.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { startService } from '../../../service/main';
import { fetchUser } from '../auth/authOperations';
import type { TokenData } from '../auth/authTypes';
import { AppConfig } from '../config';
import { createTestStore } from '../store/testStore';
import { readSession, startSession, writeSession } from './session';

type Logged = { method: string; path: string; headers: Record<string, string>; body: unknown };

let service: Awaited<ReturnType<typeof startService>>;
beforeAll(async () => {
  service = await startService({ port: 0 });
});
afterAll(() => service.stop());

async function control<T>(method: string, path: string, body?: object): Promise<T> {
  const headers = { 'Content-Type': 'application/json' };
  const answer = await fetch(`${service.origin}/control${path}`, {
    method,
    headers,
    body: JSON.stringify(body),
  });
  return answer.json();
}

it('refreshes the token once before all other requests, however short the new one lives', async () => {
  // Both lifetimes, 120 s and 240 s, are below the refresh margin of 300 s. So the new token also
  // looks due at once, and only `noteShortLivedToken` prevents a refresh before each further
  // request.
  await control('POST', '/reset', { accessSeconds: 120 });
  const stored = await control<TokenData>('POST', '/session', { user: 'brand-admin', accessSeconds: 240 });
  const realFetch = fetch;
  const { store } = createTestStore();
  // Calls the saved `realFetch`, since `fetch` would now be this stub itself.
  vi.stubGlobal('fetch', (address: string, init: RequestInit) =>
    realFetch(address.replace(AppConfig.API_URL, service.settings.API_URL), init),
  );
  // Both calls are needed: a stored token that differs from the current bearer isn't refreshed
  // ahead of requests.
  writeSession('token', stored);
  startSession(stored.token);

  await store.dispatch(fetchUser());
  expect(store.getState().auth.user?.role).toBe('brand-admin');
  expect(store.getState().zones.zones.length).toBeGreaterThan(0);

  const { requests } = await control<{ requests: Logged[] }>('GET', '/requests?after=0');
  const [refresh, ...others] = requests;
  expect(refresh).toMatchObject({ method: 'POST', path: '/v1/token' });
  expect(Object.keys(refresh?.headers ?? {}).filter(name => /^x-|^authorization$/i.test(name))).toEqual([]);
  // Otherwise the loop below could pass without checking anything.
  expect(others.length).toBeGreaterThan(3);
  const refreshed = readSession('token');
  expect(refreshed?.token).not.toBe(stored.token);
  for (const { path, headers } of others) {
    expect(path).not.toBe('/v1/token');
    expect(headers).toMatchObject({ authorization: `Bearer ${refreshed?.token}`, 'x-app-version': '2.3.4' });
  }
});
