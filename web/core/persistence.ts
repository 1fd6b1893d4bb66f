import { gcm } from '@noble/ciphers/aes.js';
import { bytesToUtf8, hexToBytes, managedNonce, utf8ToBytes } from '@noble/ciphers/utils.js';
import { AppConfig, isDesktopApp } from './config';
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

/** To be raised when an older copy would mislead the page. */
const FORMAT = 1;
const KEPT_FROM_OTHER_FORMATS: readonly PersistedName[] = ['language', 'ui', 'schedule'];

const WRITE_INTERVAL_MS = 3000;

/** Browsers grant about five million; the rest belongs to the session and its renewals. */
const MAX_RECORD_LENGTH = 4_000_000;

type Entry = { writtenAt: number; data: unknown };
type Entries = Partial<Record<PersistedName, Entry>>;
export type RestoredState = { [K in PersistedName]?: Partial<RootState[K]> };

const rules: Record<PersistedName, PersistedSlice> = persistedSlices;

const isDesktop = isDesktopApp();

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const cipher = () => managedNonce(gcm)(hexToBytes(AppConfig.STATE_KEY));

// Spreading and mapping bytes would take ten times as long, on every start.
function toText(bytes: Uint8Array): string {
  let text = '';
  // In pieces: a call takes only so many arguments.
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

function encrypt(value: unknown): string | undefined {
  const text = JSON.stringify(value);
  // It could not be kept, and a large account's zones would halt the page at every write.
  if (text.length > MAX_RECORD_LENGTH) return undefined;
  return toText(cipher().encrypt(utf8ToBytes(text)));
}

const decrypt = (data: unknown): unknown => JSON.parse(bytesToUtf8(cipher().decrypt(toBytes(String(data)))));

function createEntry(copy: object): Entry | undefined {
  try {
    const data = isDesktop ? copy : encrypt(copy);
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

function tryToWrite(slices: Entries): boolean {
  const text = JSON.stringify({ format: FORMAT, slices });
  if (text.length > MAX_RECORD_LENGTH) return false;
  try {
    localStorage.setItem(RECORD_KEY, text);
    return true;
  } catch {
    return false;
  }
}

function writeRecord(entries: Entries): void {
  if (tryToWrite(entries)) return;
  const bySize = PERSISTED_SLICES.flatMap(name => {
    const entry = entries[name];
    return entry ? { name, entry, size: JSON.stringify(entry).length } : [];
  }).sort((a, b) => a.size - b.size);
  // Without the longest lists the rest may fit.
  while (bySize.pop()) {
    if (tryToWrite(Object.fromEntries(bySize.map(({ name, entry }) => [name, entry])))) return;
  }
  // An old copy must not pass for the new one.
  writeStored(RECORD_KEY, undefined);
}

type Running = { flush(): void; stop(): void };

let running: Running | undefined;

export const persistor = {
  /** Restoring is done before the store exists, so that its first state is already complete. */
  isRestored: () => running !== undefined,
  /** Writes at once what is still waiting; for moments when the page may be gone the next. */
  flush: () => running?.flush(),
  /** From now on nothing is written: another window has changed the session. */
  stop: () => running?.stop(),
};

/** Reads what the last page left. `keep` then goes on with the record from the store made of it. */
export function restoreState() {
  const entries: Entries = {};
  const restored: RestoredState = {};
  for (const [name, entry] of Object.entries(readRecord()) as [PersistedName, Entry][]) {
    const copy = restoreSlice(name, entry);
    if (!copy) continue;
    entries[name] = entry;
    Object.assign(restored, { [name]: copy });
  }
  return { restored, keep: (store: KeptStore) => keepState(store, entries) };
}

type KeptStore = { getState(): Pick<RootState, PersistedName>; subscribe(listener: () => void): () => void };

function keepState(store: KeptStore, entries: Entries): void {
  running?.stop();
  let seen = store.getState();
  const written = new Map(PERSISTED_SLICES.map(name => [name, rules[name].write(seen[name])]));
  let timer: ReturnType<typeof setTimeout> | undefined;

  const flush = () => {
    clearTimeout(timer);
    timer = undefined;
    const before = seen;
    seen = store.getState();
    let hasChanged = false;
    for (const name of PERSISTED_SLICES) {
      if (seen[name] === before[name]) continue;
      const copy = rules[name].write(seen[name]);
      if (isEqual(copy, written.get(name))) continue;
      written.set(name, copy);
      entries[name] = copy && createEntry(copy);
      hasChanged = true;
    }
    if (hasChanged) writeRecord(entries);
  };

  const unsubscribe = store.subscribe(() => {
    if (timer !== undefined) return;
    const state = store.getState();
    if (PERSISTED_SLICES.some(name => state[name] !== seen[name]))
      timer = setTimeout(flush, WRITE_INTERVAL_MS);
  });
  const listening = new AbortController();
  const { signal } = listening;
  addEventListener('pagehide', flush, { signal });
  // Phones end hidden pages without another word.
  addEventListener('visibilitychange', () => document.hidden && flush(), { signal });

  running = {
    flush,
    stop() {
      clearTimeout(timer);
      unsubscribe();
      listening.abort();
      running = { flush() {}, stop() {} };
    },
  };
}
