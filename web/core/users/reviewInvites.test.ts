// @vitest-environment happy-dom
import { describe, expect, it, vi } from 'vitest';
import type { User } from '../auth/authTypes';
import type { PlaylistImportJob } from '../playlists/playlistTypes';
import { type Answers, refuse } from '../store/testStore';

const user: User = { id: 'u1', email: 'anna@example.com', first_name: 'Anna', role: 'location' };

/** Loads the module again for each test, because it remembers the invitations that were sent. */
async function loadPage(answers: Answers, key = 'abcdef0123456789') {
  // The sets of sent and running keys, the loads and the registration flag live at module level,
  // so without the reset one test's invitations would block those of the next.
  vi.resetModules();
  const settings = JSON.stringify({ TRUSTPILOT_INTEGRATION_KEY: key });
  document.head.innerHTML = `<script id="settings" type="application/json">${settings}</script>`;
  // happy-dom doesn't load the review platform's script. This setting prevents an error message about that.
  Object.assign(Reflect.get(window, 'happyDOM').settings, { handleDisabledFileLoadingAsSuccess: true });
  const tp = vi.fn();
  // The module only installs its own queue if the page has no `tp` yet, so the calls end up in
  // this mock.
  vi.stubGlobal('tp', tp);
  const invites = await import('./reviewInvites');
  // Imported after the reset as well, so that the test store and the invitations use the same
  // fresh modules.
  const { createTestStore } = await import('../store/testStore');
  const { sentTo, requests } = createTestStore({ answers });
  return { ...invites, tp, requests, sent: () => sentTo('POST /me/trustpilot-invites/:trigger').length };
}

it('invites each user once per trigger', async () => {
  const page = await loadPage({
    'GET /me/trustpilot-invites': { ai_station: true },
    'POST /me/trustpilot-invites/schedule_created': { referenceId: 'r1' },
  });
  // Both calls start before either gets an answer. The first marks its key as running before it
  // awaits anything, so the second stops at once.
  const atOnce = [user, user].map(page.sendScheduleCreatedReviewInvite);
  expect(await Promise.all(atOnce)).toEqual([true, false]);
  // By now the key is no longer running; it is refused because it was remembered as sent.
  expect(await page.sendScheduleCreatedReviewInvite(user)).toBe(false);
  // Refused because of the service's list, where `ai_station` is already true.
  expect(await page.sendAiStationReviewInvite(user)).toBe(false);
  expect(page.sent()).toBe(1);
  expect(page.tp.mock.calls).toEqual([
    ['register', 'abcdef0123456789'],
    [
      'createInvitation',
      {
        recipientEmail: 'anna@example.com',
        recipientName: 'Anna',
        referenceId: 'r1',
        source: 'InvitationScript',
        tags: ['schedule_created'],
      },
    ],
  ]);
});

// A 409 counts as already invited and is remembered, so the second call makes no request. A 500 is
// not remembered, so the second call asks the service again.
it.each([
  { status: 409, requests: 1 },
  { status: 500, requests: 2 },
])('sends $requests requests for two triggers if the first gets a $status', async ({ status, requests }) => {
  const page = await loadPage({
    'GET /me/trustpilot-invites': {},
    'POST /me/trustpilot-invites/:trigger': refuse(status),
  });
  expect(await page.sendAiStationReviewInvite(user)).toBe(false);
  expect(await page.sendAiStationReviewInvite(user)).toBe(false);
  expect(page.sent()).toBe(requests);
  expect(page.tp).not.toHaveBeenCalled();
});

it('sends no second invitation if the list of earlier ones failed to load', async () => {
  const page = await loadPage({
    'GET /me/trustpilot-invites': refuse(500),
    'POST /me/trustpilot-invites/:trigger': {},
  });
  // The failed load is swallowed and the trigger is still posted. The next call is then stopped by
  // the key kept in memory.
  expect(await page.sendAiStationReviewInvite(user)).toBe(true);
  expect(await page.sendAiStationReviewInvite(user)).toBe(false);
  expect(page.sent()).toBe(1);
});

it('sends no invitation while an admin impersonates the user', async () => {
  localStorage.setItem('admin_token', JSON.stringify({ token: 'a' }));
  const page = await loadPage({ 'POST /me/trustpilot-invites/:trigger': {} });
  expect(await page.sendAiStationReviewInvite(user)).toBe(false);
  // Not even the list of earlier invitations is requested, because the check comes before the
  // load.
  expect(page.requests).toEqual([]);
  // A token left behind would make the tests after this one count as impersonation, too.
  localStorage.clear();
});

it('sends no requests if invitations are not configured', async () => {
  // A key of blanks counts as not configured, because it is trimmed first.
  const page = await loadPage({}, ' ');
  expect(await page.sendAiStationReviewInvite(user)).toBe(false);
  expect(page.requests).toEqual([]);
});

describe('conditions', () => {
  const importJob = (result: PlaylistImportJob['result'], status: PlaylistImportJob['status'] = 'done') =>
    ({ id: 'j', _id: 'j', source: 'spotify', status, result }) as const;
  // The limit of 0.8 is inclusive: 8 of 8 + 2 tracks is just enough, and the total of 100 is
  // ignored because both counts are known. 7 of 10 is too low. Without an external count the total
  // is used, so 9 of 10 passes. No tracks or no result gives 0, and a failed job is refused
  // whatever its ratio.
  it.each([
    { job: importJob({ internalTracks: 8, externalTracks: 2, total: 100 }), isInvited: true },
    { job: importJob({ internalTracks: 7, externalTracks: 3 }), isInvited: false },
    { job: importJob({ internalTracks: 9, total: 10 }), isInvited: true },
    { job: importJob({ internalTracks: 0, externalTracks: 0 }), isInvited: false },
    { job: importJob(undefined), isInvited: false },
    { job: importJob({ internalTracks: 9, total: 10 }, 'failed'), isInvited: false },
  ])('an import with $job.result ($job.status) invites: $isInvited', async ({ job, isInvited }) => {
    const page = await loadPage({ 'POST /me/trustpilot-invites/:trigger': {} });
    expect(await page.sendPlaylistImportReviewInvite({ user, job })).toBe(isInvited);
  });

  it('a brand admin is invited after three locations, without the default one', async () => {
    const page = await loadPage({ 'POST /me/trustpilot-invites/:trigger': {} });
    // Two of these count: only an explicit `is_default: true` is left out, so the empty object is
    // a location like others.
    const locations = [{ is_default: true }, { is_default: false }, {}];
    const reach = (invitations: unknown[], isBrandAdmin = true) =>
      page.sendLocationMilestoneReviewInvite({
        user: { ...user, isBrandAdmin },
        locationCount: page.countLocationsWithInvitations(locations, invitations),
      });
    // The calls run one after another. The first reaches only 2 + 0, the second has 2 + 1 but no
    // brand admin, and the third has both. The refused ones leave no key behind that could block
    // the last.
    expect([await reach([]), await reach([{}], false), await reach([{}])]).toEqual([false, false, true]);
  });
});
