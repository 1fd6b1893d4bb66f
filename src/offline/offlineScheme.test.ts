/*
 * Tests how offline files are served to the page, against a real store in a temporary folder. The
 * setup writes scrambled tracks, a plain image and one manifest entry, which the tests then share
 * and only read. Requests go straight to the handler, without Electron, and the checks cover byte
 * ranges, refusals and content types.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { readItemRef } from './ids';
import { handleOfflineRequest, inferMimeTypeFromData } from './offlineScheme';
import { OfflineStore } from './OfflineStore';
import { xorBuffer } from './scramble';

/**
 * 34 bytes repeated 20,000 times make 680,000 bytes, so the range that starts at 300,000 lies well
 * inside.
 */
const sound = Buffer.from('ID3 a sound longer than one chunk '.repeat(20_000));
const total = sound.length;
let folder: string;
let store: OfflineStore;

beforeAll(() => {
  folder = mkdtempSync(path.join(os.tmpdir(), 'orvalia-scheme-'));
  // The constructor makes the track and image folders, so it has to run before the files are
  // written.
  store = new OfflineStore(folder);
  writeFileSync(path.join(store.tracksPath, 't1'), xorBuffer(sound));
  writeFileSync(path.join(store.tracksPath, 'known'), xorBuffer(sound));
  writeFileSync(path.join(store.tracksPath, 'empty'), '');
  writeFileSync(path.join(store.imagesPath, 'i1'), 'picture');
  const item = readItemRef('station', 's1');
  // The path ends in `.M4A`, the query in `.mp3`, and the data starts with `ID3`. Only a lookup
  // that takes the path's extension, ignores its case and prefers it to the data gives
  // `audio/mp4`.
  const track = { id: 'known', file: 'https://example.com/x.M4A?sig=1.mp3', localFile: '' };
  if (!item) return;
  store.finishEntry(item, {
    status: 'downloaded',
    metadata: {},
    tracks: [track],
    failedTracks: [],
    totalTracks: 1,
    downloadedTracksCount: 1,
    downloadProgress: 100,
  });
});
afterAll(() => rmSync(folder, { recursive: true, force: true }));

async function ask(url: string, range?: string) {
  const request = new Request(`orvalia-offline://${url}`, { headers: range ? { range } : {} });
  const response = await handleOfflineRequest(store, request);
  return { response, body: Buffer.from(await response.arrayBuffer()) };
}

// `end` is inclusive, as in the HTTP header. `Bytes=-10` asks for the last ten bytes, 679,990 to
// 679,999. An end beyond the file is cut to its last byte, and a request for several ranges gets
// the whole file with status 200.
it.each([
  { range: undefined, status: 200, start: 0, end: total - 1 },
  { range: 'bytes=100-199', status: 206, start: 100, end: 199 },
  { range: 'bytes=300000-', status: 206, start: 300_000, end: total - 1 },
  { range: 'Bytes=-10', status: 206, start: total - 10, end: total - 1 },
  { range: `bytes=5-${total + 50}`, status: 206, start: 5, end: total - 1 },
  { range: 'bytes=0-1,5-6', status: 200, start: 0, end: total - 1 },
])('returns the range "$range"', async ({ range, status, start, end }) => {
  const { response, body } = await ask('tracks/t1', range);
  expect(response.status).toBe(status);
  expect(response.headers.get('content-type')).toBe('audio/mpeg');
  expect(response.headers.get('content-length')).toBe(String(end - start + 1));
  expect(response.headers.get('content-range')).toBe(
    status === 206 ? `bytes ${start}-${end}/${total}` : null,
  );
  // `subarray` excludes its end, hence the `+ 1`. Equality with the plain sound also shows that a
  // part from the middle is unscrambled correctly.
  expect(body.equals(sound.subarray(start, end + 1))).toBe(true);
});

// `%2F` and `%5C` stay encoded when the URL is parsed, so the handler itself has to refuse them.
it.each([
  { url: 'tracks/..%2F..%2Fvictim', status: 403 },
  { url: 'tracks/a%5Cb', status: 403 },
  { url: 'other/t1', status: 403 },
  { url: 'tracks/missing', status: 404 },
  { url: 'tracks/t1', range: `bytes=${total + 5}-`, status: 416 },
  { url: 'tracks/t1', range: 'bytes=9-3', status: 416 },
  { url: 'tracks/empty', status: 200 },
])('returns $status and no content for $url ($range)', async ({ url, range, status }) => {
  const { response, body } = await ask(url, range);
  expect(response.status).toBe(status);
  expect(body).toHaveLength(0);
  if (status === 416) expect(response.headers.get('content-range')).toBe(`bytes */${total}`);
});

it('finds the content type in the URL that a track was downloaded from', async () => {
  expect((await ask('tracks/known')).response.headers.get('content-type')).toBe('audio/mp4');
  // Images ignore the range: the whole file comes back with status 200.
  const { response, body } = await ask('images/i1', 'bytes=0-1');
  expect([response.status, response.headers.get('content-type'), String(body)]).toEqual([
    200,
    'image/jpeg',
    'picture',
  ]);
});

// `RIFF` alone isn't enough: bytes 8 to 11 must be `WAVE`. The lone `ID3` is too short to be
// judged.
it.each([
  { start: '\xff\xfb9012345678', type: 'audio/mpeg' },
  { start: '1234ftyp9012', type: 'audio/mp4' },
  { start: 'RIFF5678WAVE', type: 'audio/wav' },
  { start: 'RIFF5678AVI ', type: undefined },
  { start: 'OggS56789012', type: 'audio/ogg' },
  { start: 'ID3', type: undefined },
])('a file that starts with $start has the type $type', ({ start, type }) => {
  // `latin1` turns each character into one byte. In UTF-8, `\xff` would become two, and the MPEG
  // case would fail.
  expect(inferMimeTypeFromData(Buffer.from(start, 'latin1'))).toBe(type);
});
