// @vitest-environment happy-dom
import { createStore } from '@reduxjs/toolkit';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { RootState } from './rootState';

type Slices = Record<string, object>;
/**
 * Initial values of the slices. `persistState` runs the `write` rule of each persisted slice as
 * soon as it starts, so none may be missing here: the rules read `clocks`, `zones` and the lists
 * without checks.
 */
const empty: Slices = {
  language: { language: 'en', isModalOpen: false },
  ui: { queueCollapsed: true, zonesCollapsed: true, detailsCollapsed: true, libraryCollapsed: true },
  searchHistory: { items: [] },
  auth: { user: null, tokenData: null, loggingOut: false },
  locations: { clocks: {} },
  schedule: { isShiftedLayout: false },
  zones: { ownerUserId: null, zones: [], currentZone: null },
  enums: {
    moods: [],
    genres: [],
    businessTypes: [],
    subBusinessTypes: [],
    subBusinessTypesByBusinessType: {},
  },
  yourLibrary: { ownerUserId: null, myStations: [], loads: {} },
  home: { ownerUserId: null, stationsForYou: [], loads: {} },
  browse: { ownerUserId: null, loads: {} },
  seasons: { ownerUserId: null, loads: {} },
  likedSongs: { ownerUserId: null, items: [], ids: {}, loads: {} },
  bannedSongs: { ownerUserId: null, items: [], ids: {}, loads: {} },
};

/** Loads the page with the persisted state, and then puts `state` into the store. */
async function loadPage(state: Slices = {}) {
  // `persistence` asks for the build only once, on import, and keeps the running writer in a
  // module variable. A fresh import makes each call behave like a new page.
  vi.resetModules();
  const { persistor, restoreState } = await import('./persistence');
  const { restored, persist } = restoreState();
  const first = { ...empty, ...restored } as unknown as RootState;
  const store = createStore((held: RootState = first, { payload }: { type: string; payload?: Slices }) => ({
    ...held,
    ...payload,
  }));
  // Must come before `change`: `persistState` takes the state it finds as already saved, and only
  // writes slices whose reference changes later.
  persist(store);
  const change = (payload: Slices) => store.dispatch({ type: 'changed', payload });
  change(state);
  // `pagehide` makes the page write at once. `stop` then removes its listeners, otherwise the
  // `pagehide` of a later page would reach this one, too.
  const leave = () => {
    dispatchEvent(new Event('pagehide'));
    persistor.stop();
  };
  return { restored, change, persistor, leave };
}

/**
 * Also contains fields that must not come back, such as `tourOpen`, `tokenData` and the loading
 * flags.
 */
const full = {
  language: { language: 'de', isModalOpen: false },
  ui: { ...empty.ui, queueCollapsed: false, tourOpen: true },
  searchHistory: { items: [{ id: 't1' }] },
  auth: { user: { id: 'u1' }, tokenData: { token: 'secret' }, loggingOut: true },
  zones: { ownerUserId: 'u1', zones: [{ id: 'z1' }], currentZone: { id: 'z1' }, loading: true },
  enums: { ...empty.enums, moods: [{ name: 'Calm' }] },
  home: { ownerUserId: 'u1', stationsForYou: [{ id: 's1' }], loads: {}, loadingStationsForYou: true },
  likedSongs: {
    ownerUserId: 'u1',
    loads: {},
    items: [],
    ids: { t1: true },
    total: 1,
    hasFetched: true,
    loading: true,
  },
};

beforeEach(() => {
  localStorage.clear();
  // Fakes the clock as well as the timers, so tests can age the saved entries by advancing the
  // time.
  vi.useFakeTimers({ now: new Date('2026-03-01T10:00:00Z') });
});
afterEach(() => {
  vi.useRealTimers();
  // Brings back the real `localStorage`, which the next `beforeEach` clears.
  vi.unstubAllGlobals();
});

const DAY_MS = 86_400_000;

// Each row passes one more lifetime: after 6 days the search history (1 day) is gone, after 8 the
// lists of the user (7 days), and after 31 the enums (30 days). The other slices have no limit.
it.each([
  {
    build: 'web',
    days: 0.5,
    names: ['auth', 'enums', 'home', 'language', 'likedSongs', 'searchHistory', 'ui', 'zones'],
  },
  { build: 'desktop', days: 6, names: ['auth', 'enums', 'home', 'language', 'likedSongs', 'ui', 'zones'] },
  { build: 'web', days: 8, names: ['auth', 'enums', 'language', 'ui', 'zones'] },
  { build: 'web', days: 31, names: ['auth', 'language', 'ui', 'zones'] },
])('restores after $days days in the $build build: $names', async ({ build, days, names }) => {
  vi.stubGlobal('IN_DESKTOP_ENV', build === 'desktop');
  (await loadPage(full)).leave();
  // Searches for the name with its quotes: encrypted text may contain "Calm" by chance, but no quotes.
  expect(localStorage.getItem('root')?.includes('"Calm"')).toBe(build === 'desktop');
  // The desktop record is plain JSON, so a token would be visible there. The `auth` rule sets
  // `tokenData` to undefined, which JSON leaves out.
  expect(localStorage.getItem('root')).not.toContain('secret');

  vi.advanceTimersByTime(days * DAY_MS);
  const { restored } = await loadPage();
  expect(Object.keys(restored).sort()).toEqual(names);
  expect(restored.ui).toEqual({ ...empty.ui, queueCollapsed: false });
  expect(restored.auth).toEqual({ user: { id: 'u1' }, loggingOut: false });
  expect(restored.zones).toEqual({ ...full.zones, loading: false });
});

it.each([true, false])(
  'restores unsent media, also of an earlier version, only in the desktop application: %s',
  async isDesktop => {
    vi.stubGlobal('IN_DESKTOP_ENV', isDesktop);
    const mediaAtService = { type: 'station', id: 's1' };
    // `owedInPlaceOf` is the earlier name of `mediaAtService`. `readZone` renames it on the
    // desktop and drops both names in browsers.
    const old = { id: 'z1', owedInPlaceOf: mediaAtService };
    (await loadPage({ zones: { ...full.zones, zones: [old, { id: 'z2' }], currentZone: old } })).leave();
    const { restored } = await loadPage();
    const zone = { id: 'z1', ...(isDesktop && { mediaAtService }) };
    expect(restored.zones).toHaveProperty('zones', [zone, { id: 'z2' }]);
  },
);

it('restores which lists were loaded, but not which failed', async () => {
  // Only the answered list survives, and without its `awaited` field. Lists that failed or were
  // still awaited look as if they were never loaded.
  const loads = {
    stationsForYou: { result: 'answered', awaited: 'r2' },
    seasonal: { result: 'failed' },
    recent: { awaited: 'r1' },
  };
  (await loadPage({ home: { ...full.home, loads } })).leave();
  const { restored } = await loadPage();
  expect(restored.home).toHaveProperty('loads', { stationsForYou: { result: 'answered' } });
});

it("a list's age counts from its last load, also if that brought no changes", async () => {
  (await loadPage(full)).leave();
  vi.advanceTimersByTime(6 * DAY_MS);
  // `home` is a new object with equal content. Its entry is 6 days old, more than `AGE_STEP_MS`,
  // so it gets a new timestamp without being encrypted again. On day 8 it is 2 days old, but
  // `likedSongs` is 8 days old and has expired.
  (await loadPage({ home: { ...full.home } })).leave();
  vi.advanceTimersByTime(2 * DAY_MS);
  const { restored } = await loadPage();
  expect(restored.home).toBeDefined();
  expect(restored.likedSongs).toBeUndefined();
});

it('writes several changes at once, and removes the slices of a user who has signed out', async () => {
  const { change, leave } = await loadPage(full);
  const playAt = (positionMs: number) =>
    change({ zones: { ...full.zones, zones: [{ id: 'z1', playing: { metadata: { positionMs } } }] } });
  change({ language: { language: 'fr', isModalOpen: false } });
  playAt(0);
  // The first change started the 3000 ms timer, and the later ones wait for the same write.
  expect(localStorage.getItem('root')).toBeNull();
  vi.advanceTimersByTime(5000);
  const written = localStorage.getItem('root');
  expect(written).not.toBeNull();
  // `tourOpen` isn't persisted, and `withoutPosition` removes the position, so both copies equal
  // the saved ones. Encrypting them again would change the text, because each encryption uses a
  // new random nonce.
  change({ ui: { ...full.ui, tourOpen: false } });
  playAt(5000);
  vi.advanceTimersByTime(5000);
  expect(localStorage.getItem('root')).toBe(written);

  // Without an `ownerUserId` the `zones` rule returns undefined, which removes the entry. `auth`
  // has no such condition and is saved with `user: null`.
  change({ zones: empty.zones as object, auth: { user: null, tokenData: null, loggingOut: true } });
  leave();
  const { restored } = await loadPage();
  expect(restored.zones).toBeUndefined();
  expect(restored.auth).toEqual({ user: null, loggingOut: false });
  expect(restored.language?.language).toBe('fr');
});

it('saves everything if the page is closed during a write', async () => {
  const { change, leave } = await loadPage(full);
  // The save began at 3000 ms and has taken its state, but storage is only touched in its last
  // step. The next change is therefore too late for it: `flush` has to finish this save and then
  // run a second one.
  vi.advanceTimersByTime(3100);
  expect(localStorage.getItem('root')).toBeNull();
  change({ language: { language: 'fr', isModalOpen: false } });
  leave();
  const { restored } = await loadPage();
  expect(restored.language?.language).toBe('fr');
  expect(restored.zones).toEqual({ ...full.zones, loading: false });
  expect(restored.likedSongs).toMatchObject({ ids: { t1: true } });
});

it('leaves out the longest slice if storage is full, and works without storage', async () => {
  const { change, leave } = await loadPage(full);
  // The id alone has 4,000,000 characters, so with the JSON around it the copy exceeds
  // `MAX_RECORD_LENGTH`. `encrypt` gives up on it, and the record is written without `home`.
  change({ home: { ownerUserId: 'u1', loads: {}, stationsForYou: [{ id: 's'.repeat(4_000_000) }] } });
  leave();
  const { restored } = await loadPage();
  expect(restored.home).toBeUndefined();
  expect(restored.zones).toBeDefined();

  const removeItem = vi.fn();
  const refuse = () => {
    throw new DOMException('No', 'SecurityError');
  };
  vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse, removeItem });
  const page = await loadPage(full);
  expect(() => page.leave()).not.toThrow();
  // Eight slices have changed, so `writeRecord` tries nine times: with all of them, and then with
  // one fewer each time, down to none. After that it removes the old record.
  expect(removeItem).toHaveBeenCalledWith('root');
});

it('drops only unreadable slices', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  (await loadPage(full)).leave();
  const record = JSON.parse(localStorage.getItem('root') ?? '');
  // Still valid base64, but the first three bytes are now different, so the authentication check
  // of AES-GCM fails and `decrypt` throws.
  record.slices.home.data = `AAAA${record.slices.home.data.slice(4)}`;
  record.slices.zones = 'text';
  localStorage.setItem('root', JSON.stringify(record));
  const { restored } = await loadPage();
  expect(Object.keys(restored).sort()).toEqual([
    'auth',
    'enums',
    'language',
    'likedSongs',
    'searchHistory',
    'ui',
  ]);
  // Only `home` causes a warning: `readRecord` skips `zones` silently, because its entry isn't an
  // object.
  expect(warn.mock.calls).toEqual([
    ['Encryption/decryption error (falling back to unencrypted or initial state):', expect.any(String)],
  ]);

  localStorage.setItem('root', JSON.stringify({ ...record, format: 0 }));
  // Of another format only `language`, `ui` and `schedule` are kept, and `schedule` never changed
  // here, so it was never written.
  expect(Object.keys((await loadPage()).restored).sort()).toEqual(['language', 'ui']);
  localStorage.setItem('root', '[');
  expect((await loadPage()).restored).toEqual({});
});

it('writes nothing after it was stopped', async () => {
  const { change, persistor, leave } = await loadPage(full);
  // Also cancels the write that `loadPage` has already scheduled. The `pagehide` in `leave` then
  // finds no listener.
  persistor.stop();
  change({ language: { language: 'nl' } });
  vi.advanceTimersByTime(5000);
  leave();
  expect(localStorage.getItem('root')).toBeNull();
});
