/*
 * Keeps a table's column visibility and widths in React state and in `localStorage`, and passes
 * changes on to other tables with the same key. A change is first laid over the latest settings in
 * memory, then written as a whole, then announced by an event. Tables that hear of it read the
 * storage again and lay the result over their own settings. What is read passes through type
 * checks first, so malformed entries fall back to what was there before.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { reuseEqual } from '../../../core/store/reuseEqual';
import { readStored } from '../../../core/store/stored';
import { getDefaultSettings, MIN_COLUMN_WIDTH } from './columnRules';
import type { AnyColumn, ColumnWidths, SongsTableSettings } from './songsTableTypes';

const CHANGED = 'songs-table-settings-changed';

/** Leaves out invalid entries: another version of the page may have stored something else. */
function readMap<T>(value: unknown, isValid: (entry: unknown) => entry is T): Record<string, T> {
  // Arrays are objects too, and their indexes would otherwise become keys.
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return {};
  const entries = Object.entries(value).filter((entry): entry is [string, T] => isValid(entry[1]));
  return Object.fromEntries(entries);
}

const isBoolean = (value: unknown) => typeof value === 'boolean';
const isWidth = (value: unknown): value is number =>
  typeof value === 'number' && Number.isFinite(value) && value > 0;

const readSongsTableSettings = (storageKey: string): SongsTableSettings =>
  readStored(storageKey, value => {
    // Anything but an object becomes an empty record here, so both maps below are read from
    // `undefined` and come out empty.
    const record = readMap(value, (entry): entry is unknown => entry !== null);
    return { visibility: readMap(record.visibility, isBoolean), widths: readMap(record.widths, isWidth) };
  });

function writeSongsTableSettings(storageKey: string, settings: SongsTableSettings): void {
  // `setItem` throws when the storage is full or blocked. The event is then left out too, as the
  // others would find nothing new to read.
  try {
    localStorage.setItem(storageKey, JSON.stringify(settings));
  } catch {
    return; // The table continues with the settings in memory.
  }
  // The browser sends `storage` events only to other windows, so tables in this one need an event
  // of their own.
  dispatchEvent(new CustomEvent(CHANGED, { detail: { storageKey } }));
}

/** Returns `current` itself if nothing changes: a table also gets the event that it has fired, and would re-render. */
const overlay = (current: SongsTableSettings, changes: Partial<SongsTableSettings>) =>
  reuseEqual(current, {
    visibility: { ...current.visibility, ...changes.visibility },
    widths: { ...current.widths, ...changes.widths },
  });

/**
 * Raises narrow widths and drops fractions: 37.6 becomes 50 and 120.4 becomes 120.
 */
const toWidth = (pixels: number) => Math.max(MIN_COLUMN_WIDTH, Math.round(pixels));

/** The user's choice of columns and widths, the same in every table and window with this key. */
export function useSongsTableSettings(columns: readonly AnyColumn[], storageKey: string) {
  const [settings, setSettings] = useState(() =>
    overlay(getDefaultSettings(columns), readSongsTableSettings(storageKey)),
  );
  // Includes changes that haven't been rendered yet.
  const latest = useRef(settings);

  const show = useCallback((changes: Partial<SongsTableSettings>) => {
    // Updating the ref at once lets two changes before the next render build on each other instead
    // of the second undoing the first.
    latest.current = overlay(latest.current, changes);
    setSettings(latest.current);
  }, []);
  const save = useCallback(
    (changes: Partial<SongsTableSettings>) => {
      show(changes);
      // `show` must run first, because this writes the merged settings from the ref, not just the
      // changes.
      writeSongsTableSettings(storageKey, latest.current);
    },
    [show, storageKey],
  );

  useEffect(() => {
    const stop = new AbortController();
    // When a window clears its whole storage, the event's key is null. That matches no table, so
    // the settings in memory stay.
    const follow = (key: unknown) => key === storageKey && show(readSongsTableSettings(storageKey));
    addEventListener('storage', event => follow(event.key), { signal: stop.signal });
    addEventListener(CHANGED, event => follow(event instanceof CustomEvent && event.detail?.storageKey), {
      signal: stop.signal,
    });
    return () => stop.abort();
  }, [show, storageKey]);

  // A column without an entry counts as shown, so its first toggle stores false and the next one
  // true.
  const toggleColumn = useCallback(
    (key: string) => save({ visibility: { [key]: latest.current.visibility[key] === false } }),
    [save],
  );
  const setColumnWidths = useCallback(
    (widths: ColumnWidths) =>
      save({
        widths: Object.fromEntries(Object.entries(widths).map(([key, pixels]) => [key, toWidth(pixels)])),
      }),
    [save],
  );
  const setColumnWidth = useCallback(
    (key: string, pixels: number) => setColumnWidths({ [key]: pixels }),
    [setColumnWidths],
  );
  return { ...settings, toggleColumn, setColumnWidth, setColumnWidths };
}
