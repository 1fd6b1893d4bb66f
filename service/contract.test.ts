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
