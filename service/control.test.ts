/*
 * Drives a running service over HTTP and checks its control interface: rules that alter responses,
 * the request log, and resets that rebuild the data. One service is started for the whole run and
 * shared by the tests, while a reset and a fresh sign-in before each test keep them independent.
 * Control calls go through `service`, ordinary API calls through `user`, and plain `fetch` is used
 * where a test needs the raw status, headers or timing. The last block checks the generated sound
 * files and their byte ranges.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { TestedService, type Client } from './contract/client';
import { NEW_PLAYLIST, sampleOf } from './contract/helpers';
import { startService, type RunningService } from './main';

/**
 * These three are shared by all tests. `running` and `service` are set once, but `user` is
 * replaced before each test and again by tests that reset the service themselves.
 */
let running: RunningService;
let service: TestedService;
let user: Client;
beforeAll(async () => {
  // Port 0 lets the operating system pick a free port, so addresses must be built from
  // `running.origin` or the settings and cannot be written down in advance.
  running = await startService({ port: 0 });
  service = new TestedService(running);
});
afterAll(() => running.stop());
beforeEach(async () => {
  // The reset has to come before the sign-in, because it ends all sessions: a user signed in
  // earlier would get 401 from then on.
  await service.control('POST', '/reset');
  user = await service.as('location');
});

const rule = (fields: Record<string, unknown>) => service.control('POST', '/rules', fields);
/**
 * Lets go of the response that waits under this name. The name must equal the `hold` field of the
 * rule that caught the request.
 */
const release = (hold: string) => service.control('POST', '/release', { hold });
const findTrack = async () => (await user.get(sampleOf(1)))[0];

/** Runs the test for all kinds of responses that rules can change. */
const eachKind = it.each([
  { kind: 'the API', path: '/user/me', find: async () => `${running.origin}/api/user/me` },
  { kind: 'sound', path: '/audio/:id.wav', find: async () => (await findTrack()).file },
  {
    kind: 'covers',
    path: '/covers/:id',
    find: async () => `${running.settings.ASSET_BASE_URL}/covers/waves-1`,
  },
]);
/**
 * Uses `fetch` directly so that error statuses and dropped connections reach the test unchanged.
 * The same headers go to each kind of address, but only the sound answers the range of 2,000 bytes
 * with 206; the API and the covers answer 200.
 */
const ask = (address: string) =>
  fetch(address, { headers: { Authorization: `Bearer ${user.session?.token}`, Range: 'bytes=0-1999' } });

describe('rules', () => {
  eachKind('hold the responses of $kind until they are released', async ({ path, find }) => {
    const address = await find();
    // The newest rule applies first, so the rules are added in reverse: "first" is added last and
    // catches the first request. With `times: 1` it is then used up, and the second request falls
    // to "second".
    for (const hold of ['third', 'second', 'first']) await rule({ path, hold, times: 1 });
    const arrived: string[] = [];
    const answers: Promise<unknown>[] = [];
    for (const name of ['first', 'second', 'third']) {
      // The number is read before sending, so that the poll below can tell when exactly this
      // request has been logged. The control calls themselves do not raise it.
      const { last } = await service.control('GET', '/requests');
      const answer = ask(address).then(response => response.arrayBuffer());
      // The name is noted only after the whole body has been read, so `arrived` shows the order in
      // which the answers finished, not the order of sending.
      answers.push(answer.then(() => arrived.push(name)));
      // Without this wait, the three requests could overtake each other on their separate
      // connections and be caught by the wrong rules.
      await expect.poll(async () => (await service.control('GET', '/requests')).last).toBe(last + 1);
    }
    // All three requests are in the log by now, yet none may have been answered.
    expect(arrived).toEqual([]);
    // The order differs from both the order of sending and the order in which the rules were
    // added, so neither of these can produce the expected result by accident.
    for (const name of ['second', 'third', 'first']) await release(name);
    await Promise.all(answers);
    expect(arrived).toEqual(['second', 'third', 'first']);
  });

  eachKind(
    'change the responses of $kind as often as "times" says, the newest rule first',
    async ({ path, find }) => {
      const address = await find();
      await rule({
        path,
        status: 503,
        body: { message: 'Later' },
        headers: { 'Retry-After': '7' },
        times: 2,
      });
      // Added last, so it answers first. It covers one request and the older rule two, which
      // leaves the fourth request with the normal response.
      await rule({ path, status: 429, times: 1 });
      // The `await` inside each element makes the requests run one after another. Sent together,
      // they could use up the rules in any order.
      const answers = [await ask(address), await ask(address), await ask(address), await ask(address)];
      expect(answers.map(answer => answer.status)).toEqual([
        429,
        503,
        503,
        path === '/audio/:id.wav' ? 206 : 200,
      ]);
      // Index 1 is the first answer with 503. Its body and its additional header must both come
      // from the rule.
      expect([answers[1]?.headers.get('Retry-After'), await answers[1]?.json()]).toEqual([
        '7',
        { message: 'Later' },
      ]);
    },
  );

  eachKind('drop the connection for $kind', async ({ path, find }) => {
    const address = await find();
    await rule({ path, drop: true, times: 1 });
    // `fetch` rejects only when no response arrives, so this tells a dropped connection from an
    // error status. The rule is used up afterwards, and the next request must succeed.
    await expect(ask(address)).rejects.toThrow();
    expect((await ask(address)).ok).toBe(true);
  });

  eachKind('delay and slow down the responses of $kind', async ({ path, find }) => {
    const address = await find();
    // Measured before the rule exists, to derive a speed that takes equally long for each kind,
    // whatever the size of its body.
    const size = (await (await ask(address)).arrayBuffer()).byteLength;
    // Sending `size` bytes at five times `size` per second takes about 200 ms. A body of 2,000
    // bytes, for example, is sent at 10,000 bytes per second. With the delay of 100 ms, the whole
    // answer needs about 300 ms.
    await rule({ path, delayMs: 100, bytesPerSecond: size * 5 });
    const start = performance.now();
    const answer = await ask(address);
    // `fetch` resolves as soon as the headers are there, so this covers the delay but not the slow
    // body, which is read afterwards.
    const delay = performance.now() - start;
    expect((await answer.arrayBuffer()).byteLength).toBe(size);
    const all = performance.now() - start;
    // The lower bounds are a little below the nominal 100 ms and 300 ms, to allow for inexact
    // timers and for body data that is sent early. The upper bound is wide, because a busy machine
    // may take longer.
    expect(delay).toBeGreaterThan(95);
    expect(all).toBeGreaterThan(240);
    expect(all).toBeLessThan(2000);
  });

  it('with ":id" do not apply to lists such as "/playlists/shared"', async () => {
    // The pattern would also fit "/playlists/shared" if ":id" stood for any text. The request for
    // "p1" then shows that the rule does work for an id.
    await rule({ method: 'GET', path: '/playlists/:id', status: 500 });
    await user.get('/playlists/shared');
    expect((await user.ask('GET', '/playlists/p1')).status).toBe(500);
    // Unlike ":id", the star also covers deeper paths such as "/playlists/p1/tracks".
    await rule({ path: '/playlists/*', status: 418 });
    expect((await user.ask('GET', '/playlists/p1/tracks')).status).toBe(418);
    await service.control('DELETE', '/rules');
    // No playlist "p1" exists, so 404 is the normal answer. This proves that the 500 above came
    // from the rule and that deleting the rules removed it.
    expect((await user.ask('GET', '/playlists/p1')).status).toBe(404);
  });

  it('execute a held request at once, but not one that gets another response', async () => {
    // A rule with a status replaces the execution of the request, so this playlist must not be
    // created. A rule with `hold` keeps back only the answer.
    await rule({ method: 'POST', path: '/playlists', status: 500, times: 1 });
    await user.ask('POST', '/playlists', { ...NEW_PLAYLIST, name: 'Never made' });
    await rule({ method: 'POST', path: '/playlists', hold: 'later', times: 1 });
    // Not awaited here, because the promise stays pending until the release below. Awaiting it at
    // this point would block the test.
    const made = user.post('/playlists', { ...NEW_PLAYLIST, name: 'Made at once' });
    // The new playlist must show up in the list while the answer to its creation is still held.
    await expect
      .poll(async () => (await user.get('/playlists')).map(({ name }: { name: string }) => name))
      .toContain('Made at once');
    expect((await user.get('/playlists')).some(({ name }: { name: string }) => name === 'Never made')).toBe(
      false,
    );
    await release('later');
    expect((await made).name).toBe('Made at once');
  });
});

it('logs all requests in the order of their arrival', async () => {
  // Earlier requests, such as the sign-in, are already in the log. Numbers are therefore compared
  // relative to `last`, which also serves as the cursor for `after`.
  const { last } = await service.control('GET', '/requests');
  await user.get('/tracks?limit=50&isRandom=true&noArtistRepetition=true&genres[]=pop');
  await user.ask('POST', '/playlists/gone/removeTrack', { sourceId: 'x' });
  await fetch(`${running.settings.ASSET_BASE_URL}/covers/waves-1`);
  // `toMatchObject` ignores additional properties, such as the other query parameters, but arrays
  // must have the same length. Exactly three entries are therefore expected: API calls, failed
  // calls and files share one sequence of numbers.
  expect(await service.control('GET', `/requests?after=${last}`)).toMatchObject({
    last: last + 3,
    requests: [
      {
        n: last + 1,
        method: 'GET',
        path: '/tracks',
        query: { limit: '50', 'genres[]': ['pop'] },
        user: 'location',
      },
      {
        n: last + 2,
        method: 'POST',
        path: '/playlists/gone/removeTrack',
        body: { sourceId: 'x' },
        status: 404,
      },
      { n: last + 3, path: '/covers/waves-1', status: 200 },
    ],
  });
});

describe('a reset', () => {
  const collections = [
    'users',
    'zones',
    'tracks',
    'playlists',
    'stations',
    'premadeStations',
    'plays',
    'events',
  ];
  /** Compared as text, because comparing all records of the large world takes many times as long. */
  const read = async () => JSON.stringify(await Promise.all(collections.map(name => service.records(name))));

  it.each(['demo', 'empty', 'large'])('creates equal data for the same seed: "%s"', async world => {
    // `now` is fixed along with the seed, because times derived from the current clock would
    // differ between the two resets.
    const options = { world, seed: 7, now: '2025-01-31T09:00:00.000Z' };
    await service.control('POST', '/reset', options);
    const first = await read();
    await service.control('POST', '/reset', options);
    // Comparing with `===` first means that a failure reports only `false`, instead of a
    // difference between two very long texts.
    expect((await read()) === first).toBe(true);
  });

  it.each([
    { world: 'demo', bound: 300 },
    { world: 'large', bound: 3000 },
  ])('takes little CPU time: "$world"', async ({ world, bound }) => {
    // The fastest of three runs is compared with the bound, since a single run can be slowed by
    // garbage collection or by code that is not yet optimized.
    const times: number[] = [];
    for (let i = 0; i < 3; i++) {
      // CPU time, because the machine may be busy with other work.
      const start = process.cpuUsage();
      // `process.cpuUsage` covers only the current process, so the bound is meaningful as long as
      // the service runs in the same process as the test. The client's share of the work is
      // counted too.
      await service.control('POST', '/reset', { world });
      // The result is in microseconds, hence the division by 1,000 below: 180,000 for user and
      // 20,000 for system make 200 ms. This `user` is local and hides the signed-in client.
      const { user, system } = process.cpuUsage(start);
      times.push((user + system) / 1000);
    }
    expect(Math.min(...times)).toBeLessThan(bound);
  });

  it('can leave out optional fields and show changes late', async () => {
    // Read before the reset, when `owner` is still an object. The sparse answers below give only
    // its id in the same place, and the name must be the same after the reset.
    const { name, owner } = (await user.get('/playlists'))[0];
    await service.control('POST', '/reset', { answers: 'sparse' });
    // The reset has ended the previous session, so a new client is needed for the requests below.
    user = await service.as('location');
    const [playlist] = await user.get('/playlists');
    expect(playlist).toMatchObject({ name, owner: owner._id });
    // Sparse records have `_id` but no `id`, which is why the path below is built from `_id`.
    expect(playlist).not.toHaveProperty('id');

    const path = `/playlists/${playlist._id}`;
    const headers = { Authorization: `Bearer ${user.session?.token}`, 'Content-Type': 'application/json' };
    const rename = { method: 'PATCH', headers, body: '{"name":"Late"}' };
    // Sent with plain `fetch` to look at the raw body: in this mode a successful change is
    // answered with an empty text, which would fail to parse as JSON.
    expect(await (await fetch(`${running.origin}/api${path}`, rename)).text()).toBe('');
    // Directly after the change, the list must still show the old name. The new one appears only
    // after a while, so the next check has to poll.
    expect((await user.get('/playlists'))[0].name).toBe(name);
    await expect.poll(async () => (await user.get('/playlists'))[0].name).toBe('Late');

    // Only changes show late in lists. A playlist that has just been created can be read by its id
    // at once.
    const { _id } = await user.post('/playlists', NEW_PLAYLIST);
    expect(await user.get(`/playlists/${_id}`)).toMatchObject({ _id });
    expect((await fetch(running.origin, { method: 'HEAD' })).status).toBe(405);
  });

  it('ends all sessions, and sets the lifetime of new tokens', async () => {
    await service.control('POST', '/reset', { accessSeconds: 1 });
    // `user` still holds the token from before the reset, which must be refused now.
    expect((await user.ask('GET', '/user/me')).status).toBe(401);
    const short = await service.as('location');
    // Shows that the short-lived token works at first. Otherwise the 401 below could also come
    // from a token that was never valid.
    await short.get('/user/me');
    await expect.poll(async () => (await short.ask('GET', '/user/me')).status).toBe(401);
  });
});

describe('the sound of a track', () => {
  it("has the track's duration, and supports range requests", async () => {
    const { id, file } = await findTrack();
    // A short, known duration makes the size of the file predictable. It must be set before the
    // file is fetched.
    await service.change('tracks', id, { duration: 2 });
    const whole = new Uint8Array(await (await fetch(file)).arrayBuffer());
    // A WAV header of 44 bytes, then 2 seconds of 22,050 samples with 2 bytes each: 88,244 bytes
    // in all.
    expect(whole.length).toBe(44 + 2 * 22_050 * 2);
    // `to` is exclusive, as in `slice`, while the end in both HTTP headers is inclusive, hence the
    // `to - 1` below. "bytes=-99" asks for the last 99 bytes, so it must give "bytes
    // 88145-88243/88244".
    for (const [range, from, to] of [
      ['bytes=1001-3000', 1001, 3001],
      ['bytes=80000-', 80_000, whole.length],
      ['bytes=-99', whole.length - 99, whole.length],
    ] as const) {
      const answer = await fetch(file, { headers: { Range: range } });
      expect([answer.status, answer.headers.get('Content-Range')]).toEqual([
        206,
        `bytes ${from}-${to - 1}/${whole.length}`,
      ]);
      // Compares the content with the same part of the whole file, because correct headers alone
      // would not reveal a shift by one byte.
      expect(new Uint8Array(await answer.arrayBuffer())).toEqual(whole.slice(from, to));
    }
    // The range starts beyond the 88,244 bytes of the file, so there is nothing to send and the
    // service must answer 416.
    expect((await fetch(file, { headers: { Range: 'bytes=9000000-' } })).status).toBe(416);
  });
});
