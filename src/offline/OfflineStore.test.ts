/*
 * Checks what the store keeps on disk by creating another store on the same folder, which has to
 * read everything again and tidies up as it starts. Many tests therefore create a first store just
 * to make the folder, then place or damage files by hand and look at what the next store makes of
 * them. Writing to `.ov_cache` by hand only works after that first store. The last test covers the
 * scrambling of files on its own.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { OfflineEntry } from '../bridgeTypes';
import { readItemRef } from './ids';
import { OfflineStore } from './OfflineStore';
import { createXorTransform, xorBuffer } from './scramble';

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(path.join(os.tmpdir(), 'orvalia-store-'));
});
// Restores the clock here too, so that a test that fails halfway doesn't leave a faked one to the
// next.
afterEach(() => {
  vi.useRealTimers();
  rmSync(folder, { recursive: true, force: true });
});

const inStore = (...names: string[]) => path.join(folder, '.ov_cache', ...names);

/**
 * Lists the track `a`, but doesn't create its file. Tests that need the file call `addSound`.
 */
const entry: OfflineEntry = {
  status: 'downloaded',
  metadata: { id: 'p1', coverImage: 'https://example.com/cover.jpg' },
  tracks: [{ id: 'a', file: 'https://example.com/a.mp3', localFile: 'orvalia-offline://tracks/a' }],
  failedTracks: [],
  totalTracks: 1,
  downloadedTracksCount: 1,
  downloadProgress: 100,
};

function saveEntry(store: OfflineStore) {
  const item = readItemRef('playlist', 'p1');
  if (item) store.finishEntry(item, entry);
}

/**
 * Without this file, a store that starts would list `a` as missing and the entry would no longer
 * equal the saved one.
 */
const addSound = () => writeFileSync(inStore('.t', 'a'), 'sound');

it('reads its own manifests, and those of earlier versions in plain text', () => {
  saveEntry(new OfflineStore(folder));
  addSound();
  const manifests = { playlists: { p1: entry }, stations: {} };
  expect(new OfflineStore(folder).getManifests()).toEqual(manifests);
  // Has neither metadata nor failed tracks, and the manifests below have no stations. Reading has
  // to fill in all three.
  const old = { status: 'downloaded', tracks: entry.tracks };
  writeFileSync(inStore('.mf.dat'), JSON.stringify({ playlists: { p1: entry, old } }));
  expect(new OfflineStore(folder).getManifests()).toMatchObject({
    playlists: { p1: entry, old: { ...old, metadata: {}, failedTracks: [] } },
    stations: {},
  });
});

// Covers data that can't be decoded after the prefix, JSON that is cut off, and valid JSON that
// isn't an object.
it.each(['v1:???', '{"playlists":', 'null'])('renames manifests that it cannot read: %s', text => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  new OfflineStore(folder);
  writeFileSync(inStore('.mf.dat'), text);
  // No entry lists this file. It must still survive as long as the unreadable manifests are kept,
  // as they might name it.
  writeFileSync(inStore('.t', 'only-there'), 'sound');
  const store = new OfflineStore(folder);
  saveEntry(store);
  expect(report).toHaveBeenCalledWith('Error reading manifests:', expect.any(Error));
  const kept = () => readdirSync(inStore()).filter(name => name.includes('.unreadable'));
  expect(kept().map(name => readFileSync(inStore(name), 'utf8'))).toEqual([text]);
  // The current manifests are readable again at this start. The file stays only because the
  // renamed manifests are still there.
  new OfflineStore(folder);
  expect(readdirSync(inStore('.t'))).toEqual(['only-there']);

  // A second unreadable file doesn't replace the first one. Both are deleted after 30 days.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 5 });
  writeFileSync(inStore('.mf.dat'), text);
  saveEntry(new OfflineStore(folder));
  expect(kept()).toHaveLength(2);
  vi.setSystemTime(Date.now() + 31 * 24 * 60 * 60 * 1000);
  new OfflineStore(folder);
  // After 31 days the renamed manifests are gone, and with them the reason to keep the unlisted
  // file.
  expect([...kept(), ...readdirSync(inStore('.t'))]).toEqual([]);
});

it('starts without manifests if it cannot create its folder', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // A file has the name of the folder, so the folder can't be created. The constructor must not
  // throw.
  writeFileSync(inStore(), 'a file in the way');
  expect(new OfflineStore(folder).getManifests()).toEqual({ playlists: {}, stations: {} });
});

it('lists a track as missing if its file was deleted, and changes the hash of the copy', () => {
  const store = new OfflineStore(folder);
  const item = readItemRef('playlist', 'p1');
  const there = { id: 'b', file: '', localFile: '' };
  const metadata = { ...entry.metadata, mediaHash: 'h' };
  if (item) store.finishEntry(item, { ...entry, metadata, tracks: [...entry.tracks, there] });
  // `b` gets a file and `a` doesn't, so only `a` moves to the failed tracks. The hash must then
  // differ from `h`.
  writeFileSync(inStore('.t', 'b'), 'sound');
  expect(new OfflineStore(folder).getManifests().playlists.p1).toMatchObject({
    metadata: { mediaHash: expect.not.stringMatching(/^h$/) },
    tracks: [there],
    failedTracks: [{ trackId: 'a' }],
  });
});

it('deletes unused files when it starts', () => {
  saveEntry(new OfflineStore(folder));
  // `a.tmp` has to go although `a` is in use, since it is only the rest of an unfinished transfer.
  for (const name of ['a', 'a.tmp', 'left-over']) writeFileSync(inStore('.t', name), 'sound');
  new OfflineStore(folder);
  expect(readdirSync(inStore('.t'))).toEqual(['a']);
});

it('keeps changes in memory if it cannot write them, and retries later', () => {
  // Faked before the store is created, so that its retry timer runs on the faked clock as well.
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const store = new OfflineStore(folder);
  // Without the folder each write fails, while the store goes on working with what it has in
  // memory.
  rmSync(inStore(), { recursive: true });
  saveEntry(store);
  expect(store.getManifests().playlists).toEqual({ p1: entry });
  for (const id of ['t1', 't2']) store.enqueuePlayedTrack(id, 'anna');
  // Removes one play from the front of the queue, so `t2` is left to be written later.
  store.clearPlayedTracksQueue('anna', 1);
  new OfflineStore(folder); // makes the folder again
  addSound();
  // Within these 30 seconds the retry must have written both the manifests and the queue.
  vi.advanceTimersByTime(30_000);
  vi.useRealTimers();
  expect(new OfflineStore(folder).getManifests().playlists).toEqual({ p1: entry });
  expect(new OfflineStore(folder).getPlayedTracksQueue('anna')).toEqual(['t2']);
});

it('stores the tracks that each user has played offline', () => {
  new OfflineStore(folder);
  // Earlier versions only saved the track's id.
  writeFileSync(inStore('.pld.dat'), '["t0"]');
  const store = new OfflineStore(folder);
  // The empty and the missing id are ignored. Playing `t1` twice counts twice.
  for (const id of ['t1', '', undefined, 't2', 't1']) store.enqueuePlayedTrack(id, 'anna');
  store.enqueuePlayedTrack('t3', 'ben');
  const plays = () => ['anna', 'ben'].map(user => new OfflineStore(folder).getPlayedTracksQueue(user));
  // The old entry `t0` has no user, so it appears in the queue of both users.
  expect(plays()).toEqual([
    ['t0', 't1', 't2', 't1'],
    ['t0', 't3'],
  ]);
  // Removes `t0`, `t1` and `t2` from the front, which leaves the second `t1`. As `t0` is a shared
  // entry, it disappears for `ben` too.
  store.clearPlayedTracksQueue('anna', 3);
  expect(plays()).toEqual([['t1'], ['t3']]);
});

it('the device id depends on the user and the installation', () => {
  const id = new OfflineStore(folder).buildDeviceId('user-1');
  expect(id).toMatch(/^[0-9a-f]{64}$/);
  // A second store on the same folder must arrive at the same id, so what the id depends on has to
  // outlast a restart.
  const store = new OfflineStore(folder);
  expect(store.buildDeviceId('user-1')).toBe(id);
  expect(store.buildDeviceId('user-2')).not.toBe(id);
  expect(store.buildDeviceId(undefined)).toBeNull();
});

it('scrambles a stream in the same way as the whole file, from any position', async () => {
  // The bytes repeat every 251 positions, so the chunks below start with different values and a
  // shift would show up.
  const bytes = Buffer.from(Array.from({ length: 200_000 }, (_, i) => i % 251));
  const whole = Buffer.from(xorBuffer(bytes));
  // Starts at byte 100, as if the first 100 bytes were already there. The result must equal the
  // whole scrambled file from that position on.
  const stream = createXorTransform(100);
  // Writes six chunks, five of 33,333 bytes and a last one of 33,235. The position has to carry on
  // from one chunk to the next.
  for (let i = 100; i < bytes.length; i += 33_333) stream.write(bytes.subarray(i, i + 33_333));
  stream.end();
  expect(Buffer.concat(await stream.toArray()).equals(whole.subarray(100))).toBe(true);
  expect(Buffer.from(xorBuffer(whole)).equals(bytes)).toBe(true);
  // Without this check, a transform that changes nothing would pass the two comparisons above.
  expect(whole.equals(bytes)).toBe(false);
});
