/*
 * Checks the import rules with tables of cases: which job counts as active, how counts become
 * progress, which links are accepted and how a finished import is summarized. Each row holds the
 * input and the expected answer, and `it.each` turns it into a test with the row's values in the
 * title. Rows don't depend on each other, so a new case is just a new row.
 */
import { expect, it } from 'vitest';
import type { ImportCounts, ImportJobStatus, PlaylistImportJob } from '../../core/playlists/playlistTypes';
import { findActiveImportJob, getImportJobProgress } from './importJobs';
import { findLinkFault } from './importLinks';
import { summarizeImport } from './summarizeImport';

/**
 * The status doubles as the id, so a test can tell which job was picked as long as a list has no
 * status twice.
 */
const job = (status: ImportJobStatus, result?: ImportCounts): PlaylistImportJob => ({
  _id: status,
  id: status,
  source: 'spotify',
  status,
  result,
});

it.each([
  { jobs: ['done', 'processing', 'pending'], active: 'processing' },
  { jobs: ['rate_limited'], active: 'rate_limited' },
  { jobs: ['done', 'failed'], active: undefined },
] as const)('finds the active job of $jobs: $active', ({ jobs, active }) => {
  expect(findActiveImportJob(jobs.map(status => job(status)))?.id).toBe(active);
});

// Progress adds both track counts and stops at the total: 60 + 5 becomes 50 of 50. A done job is
// complete even if only 30 + 10 of 120 tracks were counted. 1 of 8 is 12.5 percent, which becomes
// 13.
it.each([
  { what: 'null without a result', status: 'processing', result: undefined, progress: null },
  { what: 'null without a total', status: 'done', result: { total: 0, internalTracks: 4 }, progress: null },
  {
    what: 'complete when the job is done',
    status: 'done',
    result: { total: 120, internalTracks: 30, externalTracks: 10 },
    progress: { fetched: 120, total: 120, percent: 100 },
  },
  {
    what: 'not more than the total',
    status: 'processing',
    result: { total: 50, internalTracks: 60, externalTracks: 5 },
    progress: { fetched: 50, total: 50, percent: 100 },
  },
  {
    what: 'zero at first',
    status: 'processing',
    result: { total: 50 },
    progress: { fetched: 0, total: 50, percent: 0 },
  },
  {
    what: 'rounded to whole percent',
    status: 'processing',
    result: { total: 8, externalTracks: 1 },
    progress: { fetched: 1, total: 8, percent: 13 },
  },
] as const)('progress is $what', ({ status, result, progress }) => {
  expect(getImportJobProgress(job(status, result))).toEqual(progress);
});

const spotify = 'https://open.spotify.com/playlist/';

// Letter case matters in the editorial prefix only, so `37I9DQZabc` passes. After a Spotify id
// only a query may follow; Deezer links may also end in a slash or a fragment.
it.each([
  ['spotify', ` ${spotify}4Xb9Kq?si=1 `, null],
  ['spotify', `${spotify}37I9DQZabc`, null],
  ['spotify', `${spotify}37i9dQZabc`, 'spotifyImportCuratedPlaylistFormError'],
  ['spotify', `${spotify}4Xb9Kq/`, 'spotifyUrlInvalid'],
  ['spotify', `${spotify}4Xb9Kq#x`, 'spotifyUrlInvalid'],
  ['spotify', 'javascript:alert(1)//open.spotify.com/playlist/1', 'spotifyUrlInvalid'],
  ['spotify', ' ', 'spotifyUrlRequired'],
  ['deezer', 'https://www.deezer.com/playlist/123', null],
  ['deezer', 'HTTP://deezer.com/fr/playlist/123?x#y', null],
  ['deezer', 'https://link.deezer.com/s/30abC/', null],
  ['deezer', 'https://www.deezer.com/playlist/abc', 'deezerUrlInvalid'],
  ['deezer', 'https://deezer.com.example/playlist/123', 'deezerUrlInvalid'],
] as const)('%s link "%s": %s', (source, link, fault) => {
  expect(findLinkFault(source, link)).toBe(fault);
});

// 14 of 20 is exactly the 70 percent a success needs; 13 of 20 is 65. Without external tracks the
// rest is queued: 8 - 5 = 3. A total of 0 is replaced by the sum, 3 + 1 = 4.
it.each([
  [
    { internalTracks: 14, externalTracks: 6, total: 20 },
    { queued: 6, percent: 70, isSuccess: true },
  ],
  [
    { internalTracks: 13, externalTracks: 7, total: 20 },
    { percent: 65, isSuccess: false },
  ],
  [
    { internalTracks: 5, total: 8 },
    { queued: 3, percent: 63 },
  ],
  [
    { internalTracks: 3, externalTracks: 1, total: 0 },
    { total: 4, percent: 75 },
  ],
  [{}, { ready: 0, queued: 0, total: 0, percent: 100, isSuccess: true }],
])('summarizes the import of %o as %o', (counts, summary) => {
  // Compares only the fields a row names, so rows can leave out what they don't test.
  expect(summarizeImport(counts)).toMatchObject(summary);
});
