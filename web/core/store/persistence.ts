import { gcm } from '@noble/ciphers/aes.js';
import { bytesToUtf8, hexToBytes, managedNonce, utf8ToBytes } from '@noble/ciphers/utils.js';
import { AppConfig, isDesktopApp } from '../config';
import { scheduleWhenIdle } from '../scheduleWhenIdle';
import {
  PERSISTED_SLICES,
  type PersistedName,
  type PersistedSlice,
  persistedSlices,
} from './persistedSlices';
import { isEqual } from './reuseEqual';
import type { RootState } from './rootState';
import { readStored, writeStored } from './stored';

const RECORD_KEY = 'root';

/** Version of the persisted record. Raise it if the page can't use older records. */
const FORMAT = 1;
const KEPT_FROM_OTHER_FORMATS: readonly PersistedName[] = ['language', 'ui', 'schedule'];

const WRITE_INTERVAL_MS = 3000;

/** If new data equals the persisted copy, the copy only gets a new timestamp when it is older than this. */
const AGE_STEP_MS = 3_600_000;

/**
 * The state is written in several steps (see `Steps`). Each step waits until the browser is idle, but at most this
 * long. In browsers without idle callbacks, each step waits `STEP_DELAY_MS`.
 */
const MAX_IDLE_WAIT_MS = 1000;
const STEP_DELAY_MS = 20;

/** In characters. Browsers allow about five million; the rest is for the session. */
const MAX_RECORD_LENGTH = 4_000_000;

type Entry = { writtenAt: number; data: unknown };
type Entries = Partial<Record<PersistedName, Entry>>;
type RestoredState = { [K in PersistedName]?: Partial<RootState[K]> };

const rules: Record<PersistedName, PersistedSlice> = persistedSlices;

const isDesktop = isDesktopApp();

/**
 * Writing the data of a large account takes longer than a frame, so it is done in steps: the page can render between
 * them.
 */
type Steps<T = void> = Generator<undefined, T>;

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const cipher = () => managedNonce(gcm)(hexToBytes(AppConfig.STATE_KEY));

// Loops, because spread and `map` would take ten times as long.
function toText(bytes: Uint8Array): string {
  let text = '';
  // In chunks, because a function call can only have a limited number of arguments.
  for (let at = 0; at < bytes.length; at += 8192) {
    text += Reflect.apply(String.fromCharCode, null, bytes.subarray(at, at + 8192));
  }
  return btoa(text);
}

function toBytes(encoded: string): Uint8Array {
  const text = atob(encoded);
  const bytes = new Uint8Array(text.length);
  for (let at = 0; at < text.length; at++) bytes[at] = text.charCodeAt(at);
  return bytes;
}

function* encrypt(value: unknown): Steps<string | undefined> {
  const text = JSON.stringify(value);
  // The text is too long for local storage, so encrypting it would be a waste of time.
  if (text.length > MAX_RECORD_LENGTH) return undefined;
  yield;
  const bytes = utf8ToBytes(text);
  yield;
  const encrypted = cipher().encrypt(bytes);
  yield;
  return toText(encrypted);
}

const decrypt = (data: unknown): unknown => JSON.parse(bytesToUtf8(cipher().decrypt(toBytes(String(data)))));

function* createEntry(copy: object): Steps<Entry | undefined> {
  try {
    const data = isDesktop ? copy : yield* encrypt(copy);
    return data === undefined ? undefined : { writtenAt: Date.now(), data };
  } catch (error) {
    warnOfUnreadable(error);
    return undefined;
  }
}

const readRecord = () =>
  readStored<Entries>(RECORD_KEY, record => {
    if (!isRecord(record) || !isRecord(record.slices)) return {};
    const { slices } = record;
    const names = record.format === FORMAT ? PERSISTED_SLICES : KEPT_FROM_OTHER_FORMATS;
    return Object.fromEntries(names.filter(name => isRecord(slices[name])).map(name => [name, slices[name]]));
  });

function restoreSlice(name: PersistedName, { writtenAt, data }: Entry): object | undefined {
  const { lifetimeS = Infinity, restore } = rules[name];
  if (!(Date.now() - writtenAt <= lifetimeS * 1000)) return undefined;
  try {
    const copy = isDesktop ? data : decrypt(data);
    return isRecord(copy) ? restore(copy) : undefined;
  } catch (error) {
    warnOfUnreadable(error);
    return undefined;
  }
}

function warnOfUnreadable(error: unknown): void {
  console.warn(
    'Encryption/decryption error (falling back to unencrypted or initial state):',
    error instanceof Error ? error.message : error,
  );
}

function* tryToWrite(slices: Entries): Steps<boolean> {
  const text = JSON.stringify({ format: FORMAT, slices });
  if (text.length > MAX_RECORD_LENGTH) return false;
  yield;
  try {
    localStorage.setItem(RECORD_KEY, text);
    return true;
  } catch {
    return false;
  }
}

function* writeRecord(entries: Entries): Steps {
  if (yield* tryToWrite(entries)) return;
  const bySize = PERSISTED_SLICES.flatMap(name => {
    const entry = entries[name];
    return entry ? { name, entry, size: JSON.stringify(entry).length } : [];
  }).sort((a, b) => a.size - b.size);
  // Leaves out the longest slices until the rest fits.
  while (bySize.pop()) {
    if (yield* tryToWrite(Object.fromEntries(bySize.map(({ name, entry }) => [name, entry])))) return;
  }
  // Removes the old record, which the next page load would take for the current one.
  writeStored(RECORD_KEY, undefined);
}

type Running = { flush(): void; stop(): void };

let running: Running | undefined;

export const persistor = {
  /** Writes pending changes at once, for moments when the page may be closed. */
  flush: () => running?.flush(),
  /** Stops all writes, because another window has changed the session. */
  stop: () => running?.stop(),
};

/** Restores the persisted slices. The returned function `persist` starts to save the changes of the store. */
export function restoreState() {
  const entries: Entries = {};
  const restored: RestoredState = {};
  for (const [name, entry] of Object.entries(readRecord()) as [PersistedName, Entry][]) {
    const copy = restoreSlice(name, entry);
    if (!copy) continue;
    entries[name] = entry;
    Object.assign(restored, { [name]: copy });
  }
  return { restored, persist: (store: PersistedStore) => persistState(store, entries) };
}

type PersistedStore = {
  getState(): Pick<RootState, PersistedName>;
  subscribe(listener: () => void): () => void;
};

function persistState(store: PersistedStore, entries: Entries): void {
  running?.stop();
  let lastState = store.getState();
  const written = new Map(PERSISTED_SLICES.map(name => [name, rules[name].write(lastState[name])]));
  let timer: ReturnType<typeof setTimeout> | undefined;
  let saving: Steps | undefined;

  function* save(): Steps {
    const before = lastState;
    const now = store.getState();
    lastState = now;
    let hasChanged = false;
    for (const name of PERSISTED_SLICES) {
      if (now[name] === before[name]) continue;
      const copy = rules[name].write(now[name]);
      if (isEqual(copy, written.get(name))) {
        const entry = entries[name];
        if (!entry || !rules[name].lifetimeS || Date.now() - entry.writtenAt < AGE_STEP_MS) continue;
        entries[name] = { ...entry, writtenAt: Date.now() };
        hasChanged = true;
        continue;
      }
      written.set(name, copy);
      yield;
      entries[name] = copy && (yield* createEntry(copy));
      yield;
      hasChanged = true;
    }
    if (hasChanged) yield* writeRecord(entries);
  }

  function scheduleStep(steps: Steps): void {
    const takeStep = () => {
      if (steps !== saving) return;
      if (!steps.next().done) return scheduleStep(steps);
      saving = undefined;
      scheduleSave();
    };
    scheduleWhenIdle(takeStep, MAX_IDLE_WAIT_MS, STEP_DELAY_MS);
  }

  function scheduleSave(): void {
    if (timer !== undefined || saving) return;
    const state = store.getState();
    if (PERSISTED_SLICES.every(name => state[name] === lastState[name])) return;
    timer = setTimeout(() => {
      timer = undefined;
      saving = save();
      scheduleStep(saving);
    }, WRITE_INTERVAL_MS);
  }

  const flush = () => {
    clearTimeout(timer);
    timer = undefined;
    // Finishes the current write, which may be older than the state, and then writes the current state.
    for (const steps of [saving, save()]) while (steps && !steps.next().done);
    saving = undefined;
  };

  const unsubscribe = store.subscribe(scheduleSave);
  const listening = new AbortController();
  const { signal } = listening;
  addEventListener('pagehide', flush, { signal });
  // Phones may close hidden pages without firing `pagehide`.
  addEventListener('visibilitychange', () => document.hidden && flush(), { signal });

  running = {
    flush,
    stop() {
      clearTimeout(timer);
      saving = undefined;
      unsubscribe();
      listening.abort();
      running = { flush() {}, stop() {} };
    },
  };
}
