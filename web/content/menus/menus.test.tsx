// @vitest-environment happy-dom
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { useLocation } from 'react-router';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { normalizePlaylist, normalizePremadePlaylist } from '../../core/playlists/playlistRecords';
import { hasRunningJobs } from '../../core/requests/progress';
import type { RootState } from '../../core/store/rootState';
import { normalizeSchedule } from '../../core/schedules/scheduleRecords';
import { normalizePremadeStation, normalizeStation } from '../../core/stations/stationRecords';
import { refuse, type Answers } from '../../core/store/testStore';
import type { Zone } from '../../core/zones/zoneTypes';
import { ItemMenuButton } from '../../kit/menus/itemMenus';
import { registerItemMenus, type MenuSubject } from '../../kit/menus/registeredMenus';
import { anna, draw } from '../../library/rows/rowTesting';
import { startTexts } from '../../texts/language';
import { PlaylistActionsMenu } from './PlaylistActionsMenu';
import { ScheduleActionsMenu } from './ScheduleActionsMenu';
import { StationActionsMenu } from './StationActionsMenu';

// The tests find entries by their English labels, so the texts have to be ready before anything is
// drawn.
startTexts();
// Each kind of item maps to a function that loads its menu asynchronously. Pre-made items share
// the component of the normal ones.
registerItemMenus({
  STATION: async () => StationActionsMenu,
  'PREMADE-STATION': async () => StationActionsMenu,
  PLAYLIST: async () => PlaylistActionsMenu,
  PREMADE_PLAYLIST: async () => PlaylistActionsMenu,
  SCHEDULE: async () => ScheduleActionsMenu,
});

// Several tests provoke failures on purpose, and their logs would clutter the output.
beforeEach(() => void vi.spyOn(console, 'error').mockReturnValue());
// One test changes the browser address, which would otherwise carry over to the next.
afterEach(() => history.replaceState(null, '', '/'));

/**
 * The given fields are spread last, so they can override the defaults too.
 */
const zone = (id: string, lists: Partial<Zone> = {}): Zone => ({
  _id: id,
  id,
  name: id,
  active: true,
  isStreaming: false,
  ...lists,
});
/**
 * Bar allows one item of each kind. This makes it the zone that the "Disable in zone" tests find,
 * and the one where "Slow Tide" can be removed.
 */
const bar = zone('Bar', {
  locationName: 'Old Town',
  authorizedPlaylists: ['p1'],
  authorizedStations: ['s1'],
  authorizedSchedules: ['c1'],
});
/**
 * Allows no playlists, so "Morning (1)" can still be added here.
 */
const terrace = zone('Terrace', { authorizedPlaylists: [] });

/**
 * The name already carries a number, which the test of numbered copies builds on.
 */
const morning = normalizePlaylist({ _id: 'p1', name: 'Morning (1)' });
/**
 * Private, so even a user with the right to share gets no share entry.
 */
const evening = normalizePlaylist({ _id: 'p4', name: 'Private Evening', visibility: 'private' });
/**
 * Ends up among the shared playlists in openMenu, so it counts as not the user's own.
 */
const foreign = normalizePlaylist({ _id: 'p2', name: 'House Favourites' });
const premade = normalizePremadePlaylist({ _id: 'pp', name: 'Counter Classics' });
/**
 * The library's copy of the pre-made playlist "pa" below, under an id of its own.
 */
const kept = { ...normalizePlaylist({ _id: 'p3', name: 'All Aglow' }), preMadeOriginId: 'pa' };
const aglow = normalizePremadePlaylist({ _id: 'pa', name: 'All Aglow' });
const tide = normalizeStation({ _id: 's1', name: 'Slow Tide' });
/**
 * This copy of "ps" is marked as created by a user, so its menu offers editing and removal.
 */
const copied = normalizeStation({
  _id: 's2',
  name: 'Our Winter',
  preMadeOriginId: 'ps',
  userCreated: true,
});
/**
 * Also a copy of a pre-made station, but without the userCreated mark. It counts as the brand's,
 * so the menu of "pl" has neither an add nor an edit entry.
 */
const headOffices = normalizeStation({ _id: 's3', name: 'Low Season', preMadeOriginId: 'pl' });
const lowSeason = normalizePremadeStation({ _id: 'pl', name: 'Low Season' });
const iceRink = normalizePremadeStation({ _id: 'ps', name: 'Ice Rink' });
/**
 * Has no copy in the library, unlike the two pre-made stations above.
 */
const frost = normalizePremadeStation({ _id: 'pf', name: 'First Frost' });
const week = normalizeSchedule({ _id: 'c1', name: 'Shop Week' });

type Setting = {
  /**
   * Fields given here are laid over those of anna. Null means signed out, and leaving it out means
   * anna herself.
   */
  user?: Partial<User> | null;
  zoneId?: string;
  answers?: Answers;
  /**
   * A slice given here replaces the whole default slice in openMenu and is not merged with it.
   */
  state?: { [K in keyof RootState]?: Partial<RootState[K]> };
};

/**
 * Shows the router's path in the page. An output element has the role "status", which is how place
 * finds it.
 */
const Place = () => <output>{useLocation().pathname}</output>;
const place = () => screen.getByRole('status').textContent;

/**
 * Draws the button of an item with a filled library and two zones, then opens its menu. The
 * answers passed in come last, so a test can override the default replies for the zones.
 */
async function openMenu(item: MenuSubject, { user = {}, zoneId, answers, state }: Setting = {}) {
  const page = draw(
    <>
      <ItemMenuButton item={item} zoneId={zoneId} />
      <Place />
    </>,
    {
      auth: { user: user && { ...anna, ...user } },
      zones: { zones: [bar, terrace], currentZone: bar, loading: false },
      yourLibrary: {
        myPlaylists: [morning, kept],
        mySharedPlaylists: [foreign],
        myStations: [tide, copied, headOffices],
        loads: { mySharedPlaylists: { result: 'answered' } },
      },
      ...state,
    },
    { 'GET /zones/Bar': bar, 'GET /zones/Terrace': terrace, 'PATCH /zones/:id': {}, ...answers },
    '/playlist/p1',
  );
  // The menu component loads asynchronously, so the click is wrapped in an async act that lets the
  // loading finish. getByRole throws if there is more than one button, so the page must hold only
  // this one.
  await act(async () => fireEvent.click(screen.getByRole('button')));
  return page;
}

const readMenu = () => screen.getAllByRole('menuitem').map(({ textContent }) => textContent);
/**
 * Fails if the text appears more than once, so a press can't hit the wrong element unnoticed.
 */
const press = (name: string) => act(async () => fireEvent.click(screen.getByText(name)));

/** Submenus open on hover. */
async function enter(...submenus: string[]) {
  // Names go from the outer submenu to the inner one, since each is only found once the one before
  // it has opened.
  for (const name of submenus) fireEvent.mouseEnter(await screen.findByText(name));
}

/**
 * The empty list removes the rights to create and share, yet the table below still expects edit
 * and delete for the user's own playlist.
 */
const locationAdmin: Partial<User> = { role: 'location-admin', permissions: [] };
const sharer: Partial<User> = { role: 'location-admin', permissions: ['playlist:share'] };
const brandAdmin: Partial<User> = { role: 'brand-admin', isBrandAdmin: true };
const OWN_PLAYLIST = [
  'Edit details',
  'Duplicate playlist',
  'Create station from playlist',
  'Delete playlist',
];
/**
 * Copies of pre-made stations lack the middle entry, so their rows spell the list out.
 */
const OWN_STATION = ['Edit details', 'Duplicate station', 'Remove from Your Library'];

// Each row gives the complete menu in order. On a zone's page a single entry replaces the "Zones"
// submenu: "Add to zone" on Terrace, which lacks the playlist, and "Remove from current zone" on
// Bar, which has the station. The last row keeps "Zones" in spite of its zoneId, because that user
// may not edit zones.
it.each([
  { who: 'a user', item: morning, entries: [...OWN_PLAYLIST, 'Share to locations', 'Zones', 'Add to queue'] },
  {
    who: 'a brand admin',
    user: brandAdmin,
    item: morning,
    entries: [...OWN_PLAYLIST, 'Share to locations', 'Add to queue'],
  },
  {
    who: 'a location admin without rights',
    user: locationAdmin,
    item: morning,
    entries: ['Edit details', 'Delete playlist', 'Zones', 'Add to queue'],
  },
  {
    who: 'a location admin who may only share',
    user: sharer,
    item: morning,
    entries: ['Edit details', 'Delete playlist', 'Share to locations', 'Zones', 'Add to queue'],
  },
  {
    who: 'a location admin who may only share',
    user: sharer,
    item: evening,
    entries: ['Edit details', 'Delete playlist', 'Zones', 'Add to queue'],
  },
  {
    who: 'a location admin without rights',
    user: locationAdmin,
    item: foreign,
    entries: ['Duplicate playlist', 'Zones', 'Add to Your Library', 'Add to queue'],
  },
  { who: 'a user', item: premade, entries: ['Add to Your Library', 'Add to queue'] },
  { who: 'a user with a copy of it', item: aglow, entries: ['Add to Your Library', 'Add to queue'] },
  {
    who: "a user on a zone's page",
    item: morning,
    zoneId: 'Terrace',
    entries: [...OWN_PLAYLIST, 'Share to locations', 'Add to zone', 'Add to queue'],
  },
  { who: 'a user', item: tide, entries: [...OWN_STATION, 'Zones'] },
  { who: 'a brand admin', user: brandAdmin, item: tide, entries: OWN_STATION },
  {
    who: 'a user with a copy of it',
    item: iceRink,
    entries: ['Edit details', 'Remove from Your Library', 'Zones'],
  },
  { who: 'a user whose head office has a copy', item: lowSeason, entries: ['Zones'] },
  { who: 'a user', item: frost, entries: ['Add to Your Library', 'Zones'] },
  {
    who: "a user on a zone's page",
    item: tide,
    zoneId: 'Bar',
    entries: [...OWN_STATION, 'Remove from current zone'],
  },
  {
    who: 'a user',
    item: week,
    entries: ['Edit schedule details', 'Duplicate schedule', 'Delete schedule', 'Zones'],
  },
  {
    who: "a location admin on a zone's page",
    user: locationAdmin,
    item: week,
    zoneId: 'Bar',
    entries: ['Zones'],
  },
])('the menu of "$item.name" for $who: $entries', async ({ item, entries, user, zoneId }) => {
  await openMenu(item, { user, zoneId });
  // Compares the whole list, so an extra entry or a changed order fails as well.
  expect(readMenu()).toEqual(entries);
});

it('does not let the user remove the playing station, even on the card of its pre-made original', async () => {
  // The menu belongs to "ps" while "s2" is playing. The entry is disabled only because the menu
  // compares with the id of the copy.
  await openMenu(iceRink, { state: { player: { mediaToPlay: { type: 'station', id: 's2' } } } });
  const removal = screen.getByRole('menuitem', { name: 'Remove from Your Library' });
  expect(removal.getAttribute('aria-disabled')).toBe('true');
});

// The pre-made "Ice Rink" has to start as its copy "s2". "First Frost" has no copy, so it keeps
// its own id and the pre-made type, even when passed as a normal station.
it.each([
  { item: tide, media: { type: 'station', id: 's1' } },
  { item: iceRink, media: { type: 'station', id: 's2' } },
  // The page of a pre-made station passes the station in this form.
  { item: normalizeStation(frost), media: { type: 'premadeStation', id: 'pf' } },
  { item: premade, media: { type: 'premadePlaylist', id: 'pp' } },
])('"Play on" starts "$item.name" as $media.type $media.id', async ({ item, media }) => {
  // The zones of the table above have no streaming device, and their menus show no "Play on Bar".
  const device = { ...bar, streamingDevice: 'd1' };
  const { sentTo } = await openMenu(item, { state: { zones: { zones: [device], currentZone: device } } });
  await press('Play on Bar');
  // The full list of bodies is compared, so a second request to the zone would fail the test.
  expect(sentTo('PATCH /zones/Bar').map(({ body }) => body)).toEqual([{ mediaToPlay: media }]);
});

it('asks for confirmation with the name of the copy instead of the pre-made station', async () => {
  const { sentTo } = await openMenu(iceRink, { answers: { 'DELETE /stations/s2': {} } });
  await press('Remove from Your Library');
  const question = await screen.findByRole('dialog');
  // "Our Winter" is the copy, while the menu was opened on "Ice Rink".
  within(question).getByText(/remove "Our Winter"/);
  fireEvent.click(within(question).getByRole('button', { name: 'Remove' }));
  // The request must name the copy "s2" and not the pre-made "ps".
  await waitFor(() => expect(sentTo('DELETE /stations/s2')).toHaveLength(1));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
});

it('asks signed-out users to sign in', async () => {
  const { store, requests } = await openMenu(frost, { user: null });
  await press('Add to Your Library');
  expect(store.getState().ui.loginButtonOpen).toBe(true);
  // The guard has to stop the click before anything is sent, not just open the sign-in button.
  expect(requests).toEqual([]);
});

it.each([
  { entry: 'Add to Your Library', item: frost, path: '/stations/from-pre-made' },
  { entry: 'Duplicate playlist', item: morning, path: '/playlists' },
  { entry: 'Create station from playlist', item: morning, path: '/stations/from-playlist' },
])('"$entry" creates one item, even if it is clicked again while the request is pending', async setting => {
  const { entry, item, path } = setting;
  let answer = () => {};
  // The promise runs its function at once, so answer is the real resolver from here on. The POST
  // stays pending until it is called.
  const held = new Promise(resolve => (answer = () => resolve({ _id: 'new' })));
  const { sentTo } = await openMenu(item, {
    answers: { 'GET /playlists/p1': morning, 'GET /stations': [], [`POST ${path}`]: () => held },
  });
  await press(entry);
  // Opens the menu again, so that the second press falls within the pending request.
  await act(async () => fireEvent.click(screen.getByRole('button')));
  await press(entry);
  answer();
  await screen.findByText(/^(Added|Playlist duplicated|Station created)/);
  // The second press must join the first run instead of sending its own POST.
  expect(sentTo(`POST ${path}`)).toHaveLength(1);
});

it('numbers the copy of a playlist', async () => {
  // The library holds the numbers 1 and 3. The copy has to continue after the highest one, so it
  // gets 4 and does not fill the gap at 2.
  const { sentTo } = await openMenu(morning, {
    state: {
      yourLibrary: { myPlaylists: [morning, { ...morning, id: 'p3', name: 'Morning (3)' }] },
    },
    answers: {
      'GET /playlists/p1': { ...morning, tracks: ['t1'], description: '<b>Soft</b>' },
      'POST /playlists': { _id: 'p4' },
    },
  });
  await press('Duplicate playlist');
  const [copy] = sentTo('POST /playlists');
  expect(copy?.body).toMatchObject({
    name: 'Morning (4)',
    addPermissions: true,
    tracks: ['t1'],
    description: '<b>Soft</b>',
  });
  // toMatchObject ignores extra fields, so the absence of these three needs its own check.
  for (const field of ['id', '_id', 'metrics']) expect(copy?.body).not.toHaveProperty(field);
  screen.getByText('Playlist duplicated');
});

// Both rows create the copy. They differ only in whether the service accepts the second request
// with the remaining settings.
it.each([
  { answer: { _id: 's3' }, failures: 0 },
  { answer: refuse(500), failures: 1 },
])('copies all settings of a station, and keeps the copy if some fail ($failures)', async given => {
  vi.spyOn(console, 'error').mockReturnValue();
  const sound = { instrumentalOnly: true, playlist: 'p1' };
  const { sentTo } = await openMenu(tide, {
    answers: {
      'GET /stations/s1': { ...tide, ...sound },
      'POST /stations': { _id: 's3' },
      'PATCH /stations/s3': given.answer,
    },
  });
  await press('Duplicate station');
  // toEqual makes sure that the second request carries these two fields and no others.
  expect(sentTo('PATCH /stations/s3')[0]?.body).toEqual(sound);
  // Expected in both rows, because a failed second request does not undo the copy.
  screen.getByText('Station duplicated');
  // The count also covers the row with no failure, where getByText would throw.
  expect(screen.queryAllByText('Failed to update station')).toHaveLength(given.failures);
});

it('replaces the previous message', async () => {
  await openMenu(tide, { answers: { 'GET /stations/s1': tide, 'POST /stations': { _id: 's3' } } });
  await press('Duplicate station');
  screen.getByText('Station duplicated');
  await act(async () => fireEvent.click(screen.getByRole('button')));
  // Bar allows "Slow Tide", so it is listed among the zones where the station can be disabled.
  await enter('Zones', 'Disable in zone');
  await screen.findByText('Bar');
  await press('Bar');
  await screen.findByText('Station removed from zone');
  // The toast of the copy must give way to the newer message instead of staying beside it.
  expect(screen.queryByText('Station duplicated')).toBeNull();
});

it('allows an item before it becomes the default source, which only shows if the service accepts it', async () => {
  const patches: unknown[] = [];
  let isRefused = true;
  const { store } = await openMenu(morning, {
    answers: {
      'PATCH /zones/Terrace': ({ body }: { body: object }) => {
        patches.push(body);
        // Refuses only the change of the source. The request that allows the playlist succeeds in
        // both rounds, so the test can tell the two steps apart.
        return 'mediaToPlay' in body && isRefused ? refuse(500) : {};
      },
    },
  });
  // Index 1 is Terrace, the second zone that openMenu puts in the store.
  const source = () => store.getState().zones.zones[1]?.mediaToPlay;
  const makeDefault = async () => {
    await enter('Zones', 'Make default source');
    await screen.findByText('Terrace');
    await press('Terrace');
  };
  await makeDefault();
  // The order matters: the playlist is allowed first and becomes the source after that.
  expect(patches).toEqual([{ authorizedPlaylists: ['p1'] }, { mediaToPlay: { type: 'playlist', id: 'p1' } }]);
  // A source set before the reply would show up here, as the service has refused it.
  expect(source()).toBeUndefined();
  screen.getByText('Something went wrong, please try again later.');

  isRefused = false;
  // The second round repeats the same clicks with a service that accepts the change.
  await act(async () => fireEvent.click(screen.getByRole('button')));
  await makeDefault();
  expect(source()).toEqual({ type: 'playlist', id: 'p1' });
});

it('shows success, and lets the user leave the page, only after all zones have been changed', async () => {
  // A placeholder until the PATCH handler runs and puts the resolver of its promise here.
  let answer = (_reply: unknown) => {};
  await openMenu(week, {
    answers: { 'PATCH /zones/Bar': () => new Promise(resolve => (answer = resolve)) },
  });
  await enter('Zones', 'Disable in zone');
  await screen.findByText('Disable in all zones');
  // Only Bar allows this schedule, so one held reply is enough to keep the whole job open.
  await press('Disable in all zones');
  expect(screen.queryByText('Schedule removed from all zones')).toBeNull();
  // Checked while the reply is still pending: the running job is what stands for not letting the
  // user leave.
  expect(hasRunningJobs()).toBe(true);
  await act(async () => answer({}));
  expect(hasRunningJobs()).toBe(false);
  screen.getByText('Schedule removed from all zones');
});

/**
 * The refusal names the zones that use the item, which the dialog then lists as links.
 */
const inUse = refuse(409, { code: 'IN_USE', zones: [{ id: 'Bar', name: 'Bar' }] });
const answerYes = (name: string) => act(async () => fireEvent.click(screen.getByRole('button', { name })));

it('replaces a playlist that is in use, deletes it and leaves its page', async () => {
  // Puts the browser address on the same path that openMenu gives to the router.
  history.replaceState(null, '', '/playlist/p1');
  // Models the service: deletion is refused until the replacement has been made, then it succeeds.
  let isUsed = true;
  const { requests } = await openMenu(morning, {
    answers: {
      'DELETE /playlists/p1': () => (isUsed ? inUse : {}),
      'POST /media/replace': () => {
        isUsed = false;
      },
      'GET /playlists': [morning],
      'GET /stations': [tide],
    },
    state: {
      locations: {
        locations: Array(2)
          .fill({ location_name: '' })
          .map((place, id) => ({ ...place, id })),
      },
    },
  });
  await press('Delete playlist');
  await answerYes('Delete');
  const confirm = await screen.findByRole<HTMLButtonElement>('button', { name: 'Confirm' });
  // The link joins the zone's name with its location name and leads to the page of the zone.
  expect(screen.getByRole('link', { name: 'Bar (Old Town)' }).getAttribute('href')).toBe('/zone/Bar');
  // Nothing has been chosen yet, and without a replacement there is nothing to confirm.
  expect(confirm.disabled).toBe(true);

  // The list of the select opens on mouse down, so a click event alone would not do.
  await act(async () => fireEvent.mouseDown(screen.getByRole('combobox')));
  // The playlist must not be offered as its own replacement.
  expect(screen.queryAllByText('Morning (1)')).toEqual([]);
  await press('Slow Tide');
  await act(async () => fireEvent.click(confirm));
  // Reads and their order are left out. What remains is the refused deletion, the replacement by a
  // station, and the deletion that is sent again without another question.
  expect(requests.filter(({ method }) => method !== 'GET').map(({ path, body }) => [path, body])).toEqual([
    ['/playlists/p1', undefined],
    ['/media/replace', { fromId: 'p1', toId: 's1', fromType: 'playlist', toType: 'station' }],
    ['/playlists/p1', undefined],
  ]);
  // The page of a deleted playlist can't stay open, so the user lands on the start page.
  await waitFor(() => expect(place()).toBe('/'));
});

// A 404 means that the schedule is already gone, so it has to be cleaned up just like after a
// successful deletion.
it.each([
  { outcome: 'deletes it', answer: {} },
  { outcome: 'finds that another user has deleted it', answer: refuse(404) },
])('removes a schedule from the recent searches if its menu $outcome', async ({ answer }) => {
  // The schedule starts out in the search history, so the empty list at the end proves that it was
  // removed.
  const { store } = await openMenu(week, {
    answers: { 'DELETE /calendars/c1': answer },
    state: { searchHistory: { items: [week] } },
  });
  await press('Delete schedule');
  await answerYes('Delete');
  expect(store.getState().searchHistory.items).toEqual([]);
});
