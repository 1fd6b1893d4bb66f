/*
 * Tests the service over HTTP, as a page would use it. One service runs for all tests and is reset
 * before each, so they can change its data freely. The cases for each subject come from their own
 * modules and get a shared client; the tests written out here cover permissions, invalid requests
 * and access from other origins. Most tests use that client, but those that need raw bodies or
 * headers call `fetch` themselves.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { accountCases } from './contract/account';
import { billingCases, extraCases, locationCases } from './contract/business';
import { TestedService } from './contract/client';
import { NEW_PLAYLIST, NEW_ZONE } from './contract/helpers';
import { playlistCases } from './contract/playlists';
import { scheduleCases } from './contract/schedules';
import { searchCases } from './contract/search';
import { stationCases } from './contract/stations';
import { trackCases } from './contract/tracks';
import { playbackCases, zoneCases } from './contract/zones';
import { startService, type RunningService } from './main';

/**
 * Both are set only in `beforeAll`, after the tests have been registered, so tests may read them
 * only inside their callbacks.
 */
let running: RunningService;
let service: TestedService;
beforeAll(async () => {
  // With port 0, the system chooses a free port, so addresses have to be built from
  // `running.origin`.
  running = await startService({ port: 0 });
  service = new TestedService(running);
});
afterAll(() => running.stop());
// The promise is returned, so a test starts only after the reset is done.
beforeEach(() => service.control('POST', '/reset'));

/**
 * The keys become the names of the test groups. Each value maps the name of a test to a function
 * that gets the client.
 */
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
  // The arrow function delays reading `service` until the test runs. Passing it directly would
  // give undefined.
  it.each(Object.entries(cases))('%s', (_, check) => check(service));
});

const SUGGESTION = { prompt: 'Calm jazz for a quiet afternoon' };

// `right` is the one permission that the request needs; null means that it has to work without
// any. The last two rows use the same paths as rows above, which shows that the permission depends
// on the changed fields.
it.each([
  { right: 'zone:edit', method: 'PATCH', path: '/zones/:zone', body: { name: 'Bar' } },
  { right: 'zone:create', method: 'POST', path: '/zones/0', body: NEW_ZONE },
  { right: 'playlist:create', method: 'POST', path: '/playlists', body: NEW_PLAYLIST },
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
])('$method $path with $body: location admins need the permission $right', async row => {
  const user = await service.as('location-admin');
  const { id } = await user.get('/user/me');
  // Takes the first zone and the first playlist that this user gets, so the start data has to give
  // a location admin at least one of each.
  const [[zone], [playlist]] = [await user.get('/zones'), await user.get('/playlists')];
  // A path without a placeholder, such as "/zones/0", stays as it is.
  const path = row.path.replace(':zone', zone.id).replace(':playlist', playlist.id);
  // The user stays signed in while the permissions change, so the service has to apply the current
  // ones to each request.
  const answerWith = async (permissions: string[]) => {
    await service.change('users', id, { permissions });
    return (await user.ask(row.method, path, row.body)).status;
  };
  expect(await answerWith([])).toBe(row.right ? 403 : 200);
  // Giving only this permission shows that it is enough on its own. The refused request before it
  // must not have changed anything that this one needs.
  if (row.right) expect(await answerWith([row.right])).toBe(200);
});

describe('invalid requests', () => {
  // `names` is a text that the message has to contain, so that it points to the fault. The status
  // is 400 unless a row gives another. Bodies are strings, because a client that encodes objects
  // couldn't send invalid JSON.
  it.each([
    { fault: 'an unknown path', method: 'GET', path: '/nothing', status: 404, names: '/nothing' },
    { fault: 'a malformed path', method: 'GET', path: '/zones/%E0%A4%A', names: '%E0%A4%A' },
    { fault: 'an unknown query name', method: 'GET', path: '/zones?limit=5', names: '"limit" is unknown' },
    {
      fault: 'a limit that is too high',
      method: 'GET',
      path: '/pre-mades/stations?limit=41',
      names: '"limit"',
    },
    { fault: 'invalid JSON', method: 'POST', path: '/playlists', body: '{"name":', names: 'JSON' },
    { fault: 'a body that is no object', method: 'POST', path: '/playlists', body: '[1]', names: 'JSON' },
    {
      fault: 'a missing field',
      method: 'POST',
      path: '/set-password',
      body: '{"password":"x"}',
      names: '"old',
    },
    {
      fault: 'an unknown field',
      method: 'PATCH',
      path: '/calendars/c1',
      body: '{"title":"x"}',
      names: '"title"',
    },
    {
      fault: 'a nested value of the wrong type',
      method: 'PATCH',
      path: '/locations/l1',
      body: '{"company_address":{"city":null}}',
      names: '"company_address"',
    },
    {
      fault: 'fields that are not allowed together',
      method: 'PATCH',
      path: '/zones/z1',
      body: '{"name":"Bar","description":"","authorizedStations":[]}',
      names: '"authorizedStations" is unknown',
    },
  ])('are refused: $fault', async ({ method, path, body, names, status = 400 }) => {
    const session = await service.control('POST', '/session', { user: 'location' });
    const headers = { Authorization: `Bearer ${session.token}`, 'Content-Type': 'application/json' };
    // The GET rows have no body, which `fetch` requires for that method.
    const answer = await fetch(`${running.origin}/api${path}`, { method, body, headers });
    const { message } = await answer.json();
    // The message has to contain two words in a row and end with a full stop, so a bare code
    // fails. Comparing both values at once shows the message too when the status is wrong.
    expect([answer.status, message]).toEqual([status, expect.stringMatching(/\w+ \w+.*\.$/)]);
    expect(message).toContain(names);
  });

  it('accepts requests from pages of any origin', async () => {
    // Like a browser's preflight, this request has no token, so the service has to answer it
    // without a session.
    const preflight = await fetch(`${running.origin}/api/user/me`, { method: 'OPTIONS' });
    expect(preflight.headers.get('Access-Control-Allow-Origin')).toBe('*');
    // Browsers send a custom header to another origin only if the preflight's answer lists it.
    expect(preflight.headers.get('Access-Control-Allow-Headers')).toContain('X-App-Version');
  });
});
