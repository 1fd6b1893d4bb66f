/*
 * Runs the real service against a temporary folder with a tiny built page and checks its answers
 * over HTTP. The files are written while this module loads, so they exist before `beforeAll`
 * starts the service that most tests share. Tests that need other options start a second service
 * and stop it themselves. Users created by one test stay in the shared service, so each sign-up
 * test needs an e-mail address that no other test registers.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { startService, type RunningService } from './main';

const folder = mkdtempSync(path.join(tmpdir(), 'orvalia-'));
const pageDir = path.join(folder, 'page');
mkdirSync(pageDir);
// Lies beside `pageDir`, not in it, so that a request with `..` can show whether the service
// leaves the page's folder.
writeFileSync(path.join(folder, 'secret.txt'), 'secret');
writeFileSync(path.join(pageDir, 'start-ab12CD34.js'), 'start()');
writeFileSync(path.join(pageDir, 'sitemap.xml'), '<urlset/>');
// `API_URL` points elsewhere and the policy has no `connect-src`, so the tests can tell what the
// service puts in from what was already in the file.
writeFileSync(
  path.join(pageDir, 'web.html'),
  '<meta http-equiv="Content-Security-Policy" content="script-src *">' +
    '<script id="settings" type="application/json">{"API_URL":"https://far.example/api","CAST_RECEIVER_ID":"c"}</script>',
);

let service: RunningService;
beforeAll(async () => {
  service = await startService({ port: 0, pageDir });
});
// Stopping comes first, because the service reads its files from this folder.
afterAll(() => {
  service.stop();
  rmSync(folder, { recursive: true });
});

/**
 * Asks for HTML as a browser does when it opens a page. Plain `fetch` accepts any type, and the
 * tests use it for scripts and missing files.
 */
const open = (address: string) => fetch(service.origin + address, { headers: { Accept: 'text/html' } });

describe('the built page', () => {
  // The last address decodes to `{"token":"a.b"}`. Its dot must not make the service take it for
  // the name of a missing file.
  it.each(['/', '/playlist/p1', '/impersonate/%7B%22token%22%3A%22a.b%22%7D'])(
    'is returned for %s, with the settings for this service',
    async address => {
      const answer = await open(address);
      const page = await answer.text();
      // `.` matches no line break, so the settings must stay on a single line of the page.
      const settings = JSON.parse(/json">(.*)<\/script>/.exec(page)?.[1] ?? '');
      // The service's own settings win over those in the file, while `CAST_RECEIVER_ID` must
      // survive from the file unless the service sets it too.
      expect(settings).toEqual({ CAST_RECEIVER_ID: 'c', ...service.settings });
      expect([settings.API_URL, answer.headers.get('Cache-Control')]).toEqual([
        `${service.origin}/api`,
        'no-cache',
      ]);
      // The space after the origin ends the match at the port. Without it, an entry for port 30001
      // would also pass for port 3000.
      expect(page).toContain(`connect-src 'self' ${service.origin} `);
      // `frame-ancestors` has to be a header, because browsers ignore it in a `meta` element.
      expect(answer.headers.get('Content-Security-Policy')).toBe("frame-ancestors 'self'");
    },
  );

  it('has files that browsers may cache, and returns 404 for missing ones', async () => {
    const script = await fetch(`${service.origin}/start-ab12CD34.js`);
    // 31536000 seconds are 365 days. Browsers do not ask again in that time, so changed content
    // needs a new file name.
    expect([await script.text(), script.headers.get('Cache-Control')]).toEqual([
      'start()',
      'max-age=31536000, immutable',
    ]);
    // An existing file is returned as it is, even to a request that prefers HTML.
    expect(await (await open('/sitemap.xml')).text()).toBe('<urlset/>');
    // These requests do not ask for HTML, so they must fail instead of receiving the page, which a
    // browser could not run as a script.
    for (const name of ['start-gone0000.js', 'app/linux/latest-linux.yml'])
      expect((await fetch(`${service.origin}/${name}`)).status).toBe(404);
    // With a plain slash, `fetch` would resolve the `..` before sending. `%2f` makes it reach the
    // service.
    expect(await (await open('/..%2fsecret.txt')).text()).not.toContain('secret');
  });

  it('is replaced by instructions if it was not built', async () => {
    const bare = await startService({ port: 0, pageDir: path.join(folder, 'nothing') });
    expect(await (await fetch(bare.origin)).text()).toContain('npm start');
    bare.stop();
  });
});

it('uses the next free port if one is in use', async () => {
  // The shared service still holds this port. The test expects just a higher one, not the very
  // next, because another program may use that.
  const next = await startService({ port: service.port, pageDir });
  expect(next.port).toBeGreaterThan(service.port);
  next.stop();
});

it('supports HTTPS with its own certificate', async () => {
  const safe = await startService({ port: 0, pageDir, tls: true });
  // The global `fetch` has no `rejectUnauthorized` option, which is needed here because no known
  // authority has signed the certificate.
  const { get } = await import('node:https');
  const subject = await new Promise(resolve =>
    get(`${safe.origin}/api/plans`, { rejectUnauthorized: false }, answer => {
      // Discards the body, since an unread response would keep its connection busy.
      answer.resume();
      resolve('getPeerCertificate' in answer.socket && answer.statusCode);
    }),
  );
  // The value is `false` for a socket without TLS and the status code otherwise, so 200 confirms
  // both.
  expect(subject).toBe(200);
  safe.stop();
});

describe('the sign-in form', () => {
  const account = (address: string, body: object) =>
    fetch(`${service.settings.ACCOUNT_ORVALIA_URL}${address}`, {
      method: 'POST',
      body: JSON.stringify(body),
    });
  // Uses the returned token for a request, so each check of the user also proves that the token is
  // accepted.
  const userOf = async (answer: Response) => {
    const { token } = await answer.json();
    return (
      await fetch(`${service.origin}/api/user/me`, { headers: { Authorization: `Bearer ${token}` } })
    ).json();
  };

  it.each(['/signin?embedder=x', '/?embedder=x', '/auth/sso/velmira'])(
    'can be embedded in a frame: %s',
    async address => {
      const page = await fetch(service.settings.ACCOUNT_ORVALIA_URL + address);
      // The header has no value that admits frames of arbitrary other sites, so it must be
      // missing.
      expect(page.headers.get('X-Frame-Options')).toBeNull();
      expect(await page.text()).toContain('Clara Moreau');
    },
  );

  it.each([
    ['WEBSITE_URL', '/', 'Orvalia'],
    ['WEBSITE_URL', '/about', 'About'],
    ['WEBSITE_URL', '/de/ueber-uns', 'Ueber uns'],
    ['HELP_URL', '/hc/en-us', 'Help'],
  ] as const)(
    'has placeholders for pages of the website beside it: %s%s',
    async (setting, address, title) => {
      const page = await (await fetch(service.settings[setting] + address)).text();
      expect(page).toContain(`<h1>${title}</h1>`);
    },
  );

  it('signs users in with a click or with their password', async () => {
    const [{ id, email, password } = { id: '', email: '', password: '' }] = service.users();
    expect(await userOf(await account('/account/sessions', { userId: id }))).toMatchObject({ id });
    expect(await userOf(await account('/account/sessions', { email, password }))).toMatchObject({ id });
    expect((await account('/account/sessions', { email, password: 'wrong' })).status).toBe(403);
  });

  it('creates one user for each e-mail address, who becomes a customer of the reseller that has invited them', async () => {
    const { email } = service.users().find(({ label }) => label === 'Reseller') ?? {};
    const { token } = await (await account('/account/sessions', { email, password: 'orvalia' })).json();
    const asReseller = (path: string, init?: RequestInit) =>
      fetch(`${service.origin}/api${path}`, {
        ...init,
        headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
      });
    // Must precede the sign-up, which is linked to the reseller through the invited e-mail
    // address.
    await asReseller('/invite-brand-admin', { method: 'POST', body: '{"email":"lea@new.example"}' });
    const person = {
      email: 'lea@new.example',
      password: 'quiet sea',
      first_name: 'Lea',
      last_name: 'Brandt',
    };
    const newUser = { ...person, company_name: 'Brandt Books', business_type: 'retail', language: 'de' };
    expect(await userOf(await account('/account/users', newUser))).toMatchObject({
      role: 'location',
      language: 'de',
      zones: [expect.any(String)],
    });
    expect((await account('/account/users', newUser)).status).toBe(409);
    const customers = await (await asReseller('/reseller/users')).json();
    // The new customer is expected at the end of the list, with the one zone that sign-up has
    // added.
    expect(customers.at(-1)).toMatchObject({ email: 'lea@new.example', zonesCount: 1 });
  });

  it('adds an invited user to the brand as a location', async () => {
    const { id } = service.users().find(({ label }) => label === 'Brand admin') ?? {};
    const { token } = await (await account('/account/sessions', { userId: id })).json();
    const asBrand = (path: string, init?: RequestInit) =>
      fetch(`${service.origin}/api${path}`, {
        ...init,
        headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
      });
    await asBrand('/locations/invite', { method: 'POST', body: '{"email":"pia@new.example"}' });
    const person = { email: 'pia@new.example', password: 'quiet sea', first_name: 'Pia', last_name: 'Holm' };
    const newUser = { ...person, company_name: 'Harbour East', business_type: 'retail' };
    // The role differs from the `location` of the previous test, although the sign-up sends no
    // role: the invitation decides.
    expect(await userOf(await account('/account/users', newUser))).toMatchObject({
      role: 'location-admin',
      zones: [expect.any(String)],
    });
    const [locations, { invitations }] = await Promise.all(
      ['/locations', '/locations/invitations'].map(async path => (await asBrand(path)).json()),
    );
    expect(locations.at(-1)).toMatchObject({ location_name: 'Harbour East', email: 'pia@new.example' });
    // A used invitation must no longer be listed as open.
    expect(invitations).not.toContainEqual(expect.objectContaining({ inviteeEmail: 'pia@new.example' }));
  });
});
