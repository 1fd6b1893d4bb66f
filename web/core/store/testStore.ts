import type { Middleware, Reducer } from '@reduxjs/toolkit';
import { onTestFinished, vi } from 'vitest';
import type { PlayerState } from '../../playback/state/playerTypes';
import { startSession } from '../service/session';
import type { RootState } from './rootState';
import { createStores } from './store';

export type FakeRequest = {
  method: string;
  /** Relative to the base URL of the service. */
  path: string;
  query: URLSearchParams;
  headers: Headers;
  /** Parsed JSON. Forms stay as they were sent. */
  body: unknown;
};

type Answer = object | string | number | boolean | null | undefined | ((request: FakeRequest) => unknown);

/** Responses by method and path: `{ 'GET /zones/:id': zone }`. A function is called with the request. */
export type Answers = Record<string, Answer>;

/** An error response. */
export const refuse = (status: number, body: unknown = {}, headers?: HeadersInit) =>
  new Response(JSON.stringify(body), { status, headers });

/** Fails like a request without a network. */
export const noAnswer = () => {
  throw new TypeError('Failed to fetch');
};

const toPattern = (key: string) => new RegExp(`^${key.replace(/:\w+/g, '[^/]+')}$`);

function readBody(body: unknown): unknown {
  return typeof body === 'string' ? JSON.parse(body) : body;
}

/** Replaces `fetch` for the running test, and records the requests. Those that have no response here get a 404. */
export function fakeService(answers: Answers) {
  const requests: FakeRequest[] = [];
  // Some requests are queued (`inOrder`): one that is never answered would block those of the next test files.
  const testEnd = new Promise(resolve => onTestFinished(resolve));
  vi.stubGlobal('fetch', async (address: string, init: RequestInit = {}) => {
    const { pathname, searchParams } = new URL(address);
    const request = {
      method: init.method ?? 'GET',
      path: pathname.replace(/^\/api/, ''),
      query: searchParams,
      headers: new Headers(init.headers),
      body: readBody(init.body),
    };
    requests.push(request);
    const asked = `${request.method} ${request.path}`;
    const key =
      Object.keys(answers).find(each => each === asked) ??
      Object.keys(answers).find(each => toPattern(each).test(asked));
    const answer = key === undefined ? refuse(404) : answers[key];
    const result: unknown =
      typeof answer === 'function' ? await Promise.race([answer(request), testEnd]) : answer;
    if (result instanceof Response) return result.clone();
    return new Response(JSON.stringify(result ?? {}), { status: 200 });
  });
  return {
    requests,
    /** All requests to an endpoint: `sentTo('PATCH /zones/:id')`. */
    sentTo: (key: string) => requests.filter(({ method, path }) => toPattern(key).test(`${method} ${path}`)),
  };
}

function memoryStorage(): Storage {
  const items = new Map<string, string>();
  return {
    get length() {
      return items.size;
    },
    key: index => [...items.keys()][index] ?? null,
    getItem: key => items.get(key) ?? null,
    setItem: (key, value) => void items.set(key, String(value)),
    removeItem: key => void items.delete(key),
    clear: () => items.clear(),
  };
}

type TestStoreOptions = {
  answers?: Answers;
  /** Merged into the initial state. */
  state?: { [K in keyof RootState]?: Partial<RootState[K]> };
  /** For tests of `playback`, which `core` can't import. */
  playerReducer?: Reducer<PlayerState>;
  playerMiddleware?: Middleware;
};

const noPlayer: Reducer<PlayerState> = (state = {} as PlayerState) => state;

/**
 * The real stores with all slices and effects, but with a fake service and without persistence. Every test needs its
 * own.
 */
export function createTestStore({
  answers = {},
  state = {},
  playerReducer = noPlayer,
  playerMiddleware,
}: TestStoreOptions = {}) {
  if (typeof localStorage === 'undefined') vi.stubGlobal('localStorage', memoryStorage());
  if (typeof navigator === 'undefined') vi.stubGlobal('navigator', { onLine: true });
  const service = fakeService(answers);
  startSession('');
  startSession('test-token');
  // Aborts pending work: its error messages would show up in the next test.
  onTestFinished(() => startSession(''));
  return { ...createStores({ playerReducer, playerMiddleware, preloadedState: state }), ...service };
}
