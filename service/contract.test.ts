import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { accountCases } from './contract/account';
import { billingCases, extraCases, locationCases } from './contract/business';
import { Visit } from './contract/client';
import { playlistCases } from './contract/playlists';
import { scheduleCases } from './contract/schedules';
import { searchCases } from './contract/search';
import { stationCases } from './contract/stations';
import { trackCases } from './contract/tracks';
import { playbackCases, zoneCases } from './contract/zones';
import { startService, type RunningService } from './main';

let service: RunningService;
let visit: Visit;
beforeAll(async () => {
  service = await startService({ port: 0 });
  visit = new Visit(service);
});
afterAll(() => service.stop());
beforeEach(() => visit.control('POST', '/reset'));

const subjects = {
  'session and account': accountCases,
  'zones and devices': zoneCases,
  'playback and history': playbackCases,
  tracks: trackCases,
  playlists: playlistCases,
  stations: stationCases,
  schedules: scheduleCases,
  'search, pre-made content, enumerations': searchCases,
  'locations and rights': locationCases,
  'billing and resellers': billingCases,
  'alerts, guide, offline copies': extraCases,
};

describe.each(Object.entries(subjects))('%s', (_, cases) => {
  it.each(Object.entries(cases))('%s', (_, check) => check(visit));
});

const SUGGESTION = { prompt: 'Calm jazz for a quiet afternoon' };
const IMPORT = { playlistUrl: 'https://www.deezer.com/playlist/1', playlistName: 'Mine' };

it.each([
  { right: 'zone:edit', method: 'PATCH', path: '/zones/:zone', body: { name: 'Bar' } },
  { right: 'zone:create', method: 'POST', path: '/zones/0', body: { name: 'Bar' } },
  { right: 'playlist:create', method: 'POST', path: '/playlists', body: { name: 'Mine' } },
  { right: 'playlist:create', method: 'POST', path: '/playlists/import', body: IMPORT },
  { right: 'playlist:edit', method: 'PATCH', path: '/playlists/:playlist', body: { shuffle: true } },
  {
    right: 'playlist:explicit:override',
    method: 'PATCH',
    path: '/playlists/:playlist',
    body: { skipExplicit: true },
  },
  { right: 'ai:station-suggest', method: 'POST', path: '/stations/suggest', body: SUGGESTION },
  { right: null, method: 'PATCH', path: '/playlists/:playlist', body: { index: 1 } },
  { right: null, method: 'PATCH', path: '/zones/:zone', body: { authorizedStations: [] } },
])('$method $path with $body asks a location admin for the right $right', async row => {
  const user = await visit.as('location-admin');
  const { id } = await user.get('/user/me');
  const [[zone], [playlist]] = [await user.get('/zones'), await user.get('/playlists')];
  const path = row.path.replace(':zone', zone.id).replace(':playlist', playlist.id);
  const answerWith = async (permissions: string[]) => {
    await visit.change('users', id, { permissions });
    return (await user.ask(row.method, path, row.body)).status;
  };
  expect(await answerWith([])).toBe(row.right ? 403 : 200);
  if (row.right) expect(await answerWith([row.right])).toBe(200);
});

describe('requests that fit no row', () => {
  it.each([
    { name: 'an unknown path', method: 'GET', path: '/nothing', body: undefined, status: 404 },
    { name: 'a body that is no JSON', method: 'POST', path: '/playlists', body: '{"name":', status: 400 },
    { name: 'a body that is no record', method: 'POST', path: '/playlists', body: '[1]', status: 400 },
    {
      name: 'a value of the wrong kind',
      method: 'POST',
      path: '/playlists',
      body: '{"name":5}',
      status: 400,
    },
    { name: 'a half address', method: 'GET', path: '/zones/%E0%A4%A', body: undefined, status: 400 },
  ])('answers $name with $status and a sentence', async ({ method, path, body, status }) => {
    const session = await visit.control('POST', '/session', { user: 'location' });
    const headers = { Authorization: `Bearer ${session.token}` };
    const answer = await fetch(`${service.origin}/api${path}`, { method, body, headers });
    expect([answer.status, await answer.json()]).toEqual([
      status,
      { message: expect.stringMatching(/\w+ \w+.*\.$/) },
    ]);
  });

  it('lets pages of any origin ask', async () => {
    const preflight = await fetch(`${service.origin}/api/user/me`, { method: 'OPTIONS' });
    expect(preflight.headers.get('Access-Control-Allow-Origin')).toBe('*');
    expect(preflight.headers.get('Access-Control-Allow-Headers')).toContain('X-App-Version');
  });
});
