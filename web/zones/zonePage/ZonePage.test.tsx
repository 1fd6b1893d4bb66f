// @vitest-environment happy-dom
import { act, screen } from '@testing-library/react';
import { Route, Routes } from 'react-router';
import { beforeEach, expect, it, vi } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { fetchMyStations } from '../../core/library/libraryOperations';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import type { PlaylistVisibility } from '../../core/playlists/playlistTypes';
import { startSession } from '../../core/service/session';
import { refuse, type Answers } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import type { Zone } from '../../core/zones/zoneTypes';
import { setZones } from '../../core/zones/zonesActions';
import { draw, press, rest, startFakeClock, testZone } from '../zoneTesting';
import { ZonePage } from './ZonePage';

// Replaces the toast by a spy that does nothing, so that tests can check whether an error was
// reported.
beforeEach(() => void vi.spyOn(toasts, 'showGeneralError').mockReturnValue());

/**
 * By default, a playlist is already shared with l1, the location of the zone in `open`.
 * `sharedWith` follows the spread, so it holds whatever the normalized record contains.
 */
const playlist = (id: string, visibility: PlaylistVisibility = 'shared', sharedWith = ['l1']) => ({
  ...normalizePlaylist({ _id: id, id, name: id, visibility }),
  sharedWith,
});

/**
 * With `listed: false` the store starts without the zone, so the page has to request it.
 */
type Opening = { zone?: Partial<Zone>; listed?: boolean; answers?: Answers; user?: Partial<User> };

function open({ zone = {}, listed = true, answers, user }: Opening = {}) {
  // Private and Late are allowed at the start. The default user isn't limited to one location, so
  // the page offers Late and Rain but not Private. Values in `zone` come last and override these.
  const shown = testZone('Lobby', { locationId: 'l1', authorizedPlaylists: ['Private', 'Late'], ...zone });
  return draw(
    <Routes>
      <Route path="/zone/:zoneId" element={<ZonePage />} />
    </Routes>,
    {
      path: '/zone/Lobby',
      answers: {
        'GET /zones/:id': shown,
        'PATCH /zones/:id': {},
        'PATCH /playlists/:id/share': {},
        ...answers,
      },
      state: {
        auth: { user: { id: 'u1', email: '', role: 'brand-admin', isBrandAdmin: true, ...user } },
        zones: { zones: listed ? [shown] : [] },
        yourLibrary: {
          myPlaylists: [playlist('Private', 'private'), playlist('Late'), playlist('Rain', 'shared', [])],
          myStationsLoading: false,
          myPlaylistsLoading: false,
          mySchedulesLoading: false,
        },
      },
    },
  );
}

it('updates the status of the zone', async () => {
  // Has to come before `open`, so that the timers of the page and the start time of the track use
  // the fake clock.
  startFakeClock();
  const playing = { started: new Date().toISOString() };
  // The zone in the store has no track, whereas the answer to the list request has one. The status
  // can thus change only through that request.
  open({ answers: { 'GET /zones': [testZone('Lobby', { playing })] } });
  expect(screen.getByText('Offline')).toBeTruthy();
  await act(() => vi.advanceTimersByTimeAsync(1_000));
  expect(screen.getByText('Streaming')).toBeTruthy();
});

/**
 * Ticks an item and saves. The first edit button is that of the playlists, because
 * `AllowedSections` puts filled lists before empty ones.
 */
const tick = async (name: string) => {
  await act(async () => screen.getAllByRole('button', { name: 'Edit' })[0]?.click());
  await press(name, 'checkbox');
  await press('Save');
  // Gives the requests of the save time to finish before the test looks at them.
  await rest(10);
};

// Private isn't on display but has to be in the body that is sent. Rain is the one playlist not
// yet shared with l1, so there is a single share request.
it('keeps allowed playlists that it does not list, and shares new ones with the location', async () => {
  const { sentTo } = open();
  await tick('Rain');
  expect(sentTo('PATCH /zones/Lobby').map(({ body }) => body)).toEqual([
    { authorizedPlaylists: ['Private', 'Late', 'Rain'] },
  ]);
  expect(sentTo('PATCH /playlists/:id/share').map(({ path, body }) => [path, body])).toEqual([
    ['/playlists/Rain/share', { add: ['l1'], remove: [] }],
  ]);
});

it('offers private playlists, too, in an account with one location', () => {
  open({ user: { role: 'location', isBrandAdmin: false } });
  // All three playlists are offered, and two of them, Private and Late, are allowed.
  expect(screen.getByText('2/3')).toBeTruthy();
});

it('restores the selection and shows an error if saving fails', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  open({ answers: { 'PATCH /zones/:id': refuse(500) } });
  await tick('Rain');
  expect(toasts.showGeneralError).toHaveBeenCalled();
  // Late is allowed out of Late and Rain. Had the tick on Rain survived the failed request, this
  // would read 2/2.
  expect(screen.getByText('1/2')).toBeTruthy();
});

it('sends nothing more after another user has signed in', async () => {
  // The session changes while the share request is being answered, which is between the two steps
  // of a save. The first request has gone out by then; the zone's update must not follow.
  const { sentTo } = open({ answers: { 'PATCH /playlists/:id/share': () => startSession('next user') } });
  await tick('Rain');
  expect(sentTo('PATCH /playlists/:id/share')).toHaveLength(1);
  expect(sentTo('PATCH /zones/Lobby')).toEqual([]);
});

it('explains a missing permission, and sends nothing', async () => {
  const { store, requests } = open({
    user: { role: 'location-admin', isBrandAdmin: false, permissions: [] },
  });
  await tick('Rain');
  expect(store.getState().ui.permissionsModalOpen).toBe(true);
  expect(requests.filter(({ method }) => method === 'PATCH')).toEqual([]);
  expect(screen.getByText('1/2')).toBeTruthy();
});

it('loads a zone once if the list lacks it, and still shows it after the next list', async () => {
  const { store, sentTo } = open({ listed: false });
  await rest(10);
  expect(screen.getByRole('heading', { name: 'Lobby' })).toBeTruthy();
  // Puts a list without Lobby into the store, as a later load of the zones would. The page must go
  // on showing the zone that it loaded by itself.
  act(() => void store.dispatch(setZones([testZone('Bar')])));
  await rest(1100);
  expect(screen.getByRole('heading', { name: 'Lobby' })).toBeTruthy();
  // Counted after a wait of more than a second, so a repeated request in that time would make the
  // test fail.
  expect(sentTo('GET /zones/Lobby')).toHaveLength(1);
});

// A missing zone won't appear on a second try, while an unavailable service may recover.
it.each([
  { status: 404, canRetry: false },
  { status: 503, canRetry: true },
])('offers a retry after a $status response: $canRetry', async ({ status, canRetry }) => {
  vi.spyOn(console, 'error').mockReturnValue();
  open({ listed: false, answers: { 'GET /zones/:id': refuse(status) } });
  await rest(10);
  expect(screen.getByText('Page not available')).toBeTruthy();
  // `queryByRole` returns null for a missing button, where `getByRole` would throw and break the
  // case without a retry.
  expect(screen.queryByRole('button', { name: 'Try again' }) !== null).toBe(canRetry);
});

it('offers a retry if a list fails to load', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  let answer: unknown = refuse(500);
  // The answer is a function, so the variable is read at each request: the first gets the refusal,
  // the retry gets the list set below.
  const { store } = open({ answers: { 'GET /stations': () => answer } });
  await act(async () => void (await store.dispatch(fetchMyStations())));
  answer = [{ _id: 'Tide', name: 'Tide' }];
  await press('Try again');
  // Tide is now offered, and the zone doesn't allow any station yet.
  expect(await screen.findByText('0/1')).toBeTruthy();
});
