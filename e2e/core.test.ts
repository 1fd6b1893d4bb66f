/*
 * Tests sessions and audio against the local service. The session tests write sessions to
 * localStorage, load the page and then judge it by two records: the requests that the service has
 * received and the sessions that are stored afterwards. The audio test changes the duration of a
 * track's record and plays the file that the service then names.
 */
import { expect } from 'vitest';
import { test, until, type App } from './harness';

const store = (app: App, sessions: Record<string, unknown>) =>
  app.page.evaluate(entries => {
    for (const [key, session] of Object.entries(entries)) localStorage.setItem(key, JSON.stringify(session));
  }, sessions);

/**
 * A missing key gives null, as the text 'null' is parsed in its place.
 */
const stored = async (app: App, key: string) =>
  JSON.parse((await app.page.evaluate(name => localStorage.getItem(name), key)) ?? 'null');

/**
 * Duplicates collapse, so a result with one entry means that all matching requests carried the
 * same header. A request without the header adds undefined.
 */
const bearersOf = async (app: App, pattern: RegExp) => [
  ...new Set((await app.service.requests(pattern)).map(({ headers }) => headers.authorization)),
];

test('refreshes a session that is about to expire once, before all other requests', async ({ app }) => {
  // localStorage belongs to an origin, so a page of the service has to be open before a session
  // can be stored.
  await app.open('/login');
  // The refreshed session also ends soon, but the page must not refresh it again and again.
  await app.service.control('POST', '/reset', { accessSeconds: 120 });
  await store(app, { token: await app.service.session('brand-admin', { accessSeconds: 240 }) });
  await app.page.goto(app.service.origin);
  await app.page.locator('#profile-button').waitFor();
  await until(
    'the frame to ask for its lists',
    async () => (await app.service.requests(/GET \/(onboarding-guide|streaming-devices)$/)).length > 1,
  );

  // Paths that begin with account or geo are left out, so they may come before the renewal; all
  // others have to follow it.
  const [renewal, ...others] = await app.service.requests(/ \/(?!account|geo)/);
  expect(renewal).toMatchObject({ method: 'POST', path: '/v1/token' });
  expect(renewal?.headers).not.toHaveProperty('authorization');
  expect(others.filter(({ path }) => path === '/v1/token')).toEqual([]);
  const { token } = await stored(app, 'token');
  // A request sent with the old session would add a second bearer to this list.
  expect(await bearersOf(app, /GET \/(?!covers|audio)/)).toEqual([`Bearer ${token}`]);
});

test("a super admin who impersonates a customer impersonates the next one with the admin's own session", async ({
  app,
}) => {
  await app.open('/login');
  const admin = await app.service.session('super-admin');
  const customer = await app.service.session('reseller', { accessSeconds: 120 });
  // The customer's session is the one in use, and the admin's is only kept beside it. A request
  // with the session in use would therefore show the wrong bearer below.
  await store(app, { admin_token: admin, impersonation_token: customer, token: customer });
  await app.page.goto(app.service.origin);
  await app.page.locator('#profile-button').click();
  await app.page.getByText('Users Management').hover();
  await app.page.getByText('Salt & Lantern').click();
  await until(
    'the next customer',
    async () => (await app.service.requests(/POST \/impersonate$/)).length > 0,
  );
  await until('their session', async () => (await stored(app, 'token')).token !== customer.token);

  expect(await bearersOf(app, /POST \/impersonate$/)).toEqual([`Bearer ${admin.token}`]);
  // Repeated, because the page is being reloaded for the next customer.
  expect(await until('the own session', () => stored(app, 'admin_token'))).toEqual(admin);
});

test('can seek in a track, which has the duration of its record', async ({ app }) => {
  await app.open('/login');
  type Track = { id: string; duration: number; file: string };
  const [track] = await app.service.records<Track>('tracks');
  if (!track) throw new Error('The world has no tracks');

  const play = (address: string) =>
    app.page.evaluate(async src => {
      const audio = new Audio(src);
      const next = (event: string) =>
        new Promise(resolve => audio.addEventListener(event, resolve, { once: true }));
      // Both listeners are in place before the browser can send an event, because nothing is
      // awaited between creating the audio and this line.
      await Promise.all([next('durationchange'), audio.play()]);
      const middle = audio.duration / 2;
      const began = performance.now();
      audio.currentTime = middle;
      await next('seeked');
      const seekMs = performance.now() - began;
      await next('timeupdate');
      audio.pause();
      // After a seek to the middle, such as 20 s of 40 s, a jump back to the start would make this
      // false.
      return { duration: audio.duration, seekMs, isPlaying: audio.currentTime >= middle };
    }, address);

  const fileOf = async () => {
    const session = await app.service.session('location');
    return app.page.evaluate(
      async ({ id, token }) => {
        const answer = await fetch(`/api/track/${id}`, { headers: { Authorization: `Bearer ${token}` } });
        return (await answer.json()).url as string;
      },
      { id: track.id, token: session.token ?? '' },
    );
  };
  // The first round keeps the record's duration and the second sets 40 s. The file's address is
  // asked for after each change, so the audio has to follow the record to within 0.2 s.
  for (const duration of [track.duration, 40]) {
    await app.service.change('tracks', track.id, { duration });
    const played = await play(await fileOf());
    expect(Math.abs(played.duration - duration)).toBeLessThan(0.2);
    expect(played.isPlaying).toBe(true);
    expect(played.seekMs).toBeLessThan(500);
  }
});
