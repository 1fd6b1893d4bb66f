import type { UnknownAction } from '@reduxjs/toolkit';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import type { PlayerState } from '../../playback/state/playerTypes';
import type { User } from '../auth/authTypes';
import { playerApi } from '../playback/playerApi';
import { hasRunningJobs } from '../requests/progress';
import { TIMEOUT_MS } from '../service/timeouts';
import { stationsApi } from '../stations/stationsApi';
import { registerPlayer } from '../store/playerPort';
import { contentCreated, itemGone } from '../store/serviceEvents';
import { type Answers, createTestStore, refuse } from '../store/testStore';
import { normalizeTrack } from '../tracks/trackRecords';
import * as lists from './authorizationOperations';
import { changeZone, STALE_LIST_MS } from './changeZone';
import { updateZoneFromDeviceStatus } from './zonesActions';
import { zonesApi } from './zonesApi';
import { deleteZone, fetchUserZones, fetchZoneById, openUserZones, setCurrentZone } from './zonesOperations';
import { selectAuthorizedZoneIdsByObject } from './zonesSelectors';
import type { Zone } from './zoneTypes';

const zone = (id: string, fields: Partial<Zone> = {}): Zone => ({
  _id: id,
  id,
  name: id,
  active: true,
  isStreaming: false,
  authorizedStations: [],
  authorizedPlaylists: [],
  authorizedSchedules: [],
  ...fields,
});

const brandAdmin: User = { _id: 'u', email: '', role: 'brand-admin', isBrandAdmin: true };

/** A service that stores its zones, and a page that has loaded them. */
async function openPage(served: Zone[], answers: Answers = {}, user: User | null = null) {
  const find = (path: string) => served.find(({ id }) => path === `/zones/${id}`);
  const page = createTestStore({
    state: { auth: { user } },
    answers: {
      'GET /zones': () => served,
      'GET /zones/:id': ({ path }) => find(path),
      'PATCH /zones/:id': ({ path, body }) => Object.assign(find(path) ?? {}, body),
      'GET /locations': [],
      'GET /streaming-devices': [],
      ...answers,
    },
  });
  await page.store.dispatch(fetchUserZones());
  const shown = () => page.store.getState().zones;
  return { ...page, served, shown };
}

const holdLibrary = (playlists: string[]): Answers => ({
  'GET /playlists': playlists.map(id => ({ _id: id, id })),
  'GET /stations': [],
  'GET /calendars': [],
});

const settle = () => new Promise(resolve => setTimeout(resolve, 10));

describe('the lists of what a zone may play', () => {
  it('contain all of several quick edits', async () => {
    const { store, served, shown } = await openPage([zone('z', { authorizedStations: ['old', 'kept'] })]);
    const edits = [
      store.dispatch(lists.removeAuthorizedStation({ zoneId: 'z', stationId: 'old' })),
      store.dispatch(lists.addAuthorizedStation({ zoneId: 'z', stationId: 'new' })),
      store.dispatch(lists.addAuthorizedStation({ zoneId: 'z', stationId: 'newer' })),
      store.dispatch(lists.authorizeContentInAllZones({ type: 'station', contentId: 'made' })),
    ];
    expect(shown().zones[0]?.authorizedStations).toEqual(['old', 'kept', 'new', 'newer']);
    await Promise.all(edits);
    await settle();
    for (const each of [served[0], shown().zones[0], shown().currentZone]) {
      expect(each?.authorizedStations).toEqual(['kept', 'new', 'newer', 'made']);
    }
  });

  it('only lose the item whose request has failed', async () => {
    const { store, shown, sentTo } = await openPage([zone('z', { authorizedPlaylists: ['held'] })], {
      'PATCH /zones/:id': refuse(500),
    });
    const add = (playlistId: string) =>
      store.dispatch(lists.addAuthorizedPlaylist({ zoneId: 'z', playlistId }));
    const outcomes = await Promise.all([add('held'), add('new')]);
    expect(outcomes.map(({ meta }) => meta.requestStatus)).toEqual(['rejected', 'rejected']);
    expect(shown().zones[0]?.authorizedPlaylists).toEqual(['held']);
    expect(sentTo('PATCH /zones/:id').map(({ body }) => body)).toEqual([
      { authorizedPlaylists: ['held'] },
      { authorizedPlaylists: ['held', 'new'] },
    ]);
  });

  it('ignore a reload that is older than an edit', async () => {
    const served = [zone('z', { authorizedStations: ['a', 'b'] })];
    const held: (() => void)[] = [];
    let isSlow = false;
    const { store, shown } = await openPage(served, {
      'GET /zones': async () => {
        const now = structuredClone(served);
        if (isSlow) await new Promise<void>(release => held.push(release));
        return now;
      },
    });
    isSlow = true;
    const reload = store.dispatch(fetchUserZones());
    await vi.waitFor(() => expect(held).toHaveLength(1));
    isSlow = false;
    await store.dispatch(lists.removeAuthorizedStation({ zoneId: 'z', stationId: 'a' }));
    held[0]?.();
    await reload;
    expect(shown().zones[0]?.authorizedStations).toEqual(['b']);
  });

  it('ignore a record that is older than an edit', async () => {
    const served = [zone('z', { authorizedStations: ['a', 'b', 'c'] })];
    const held: (() => void)[] = [];
    const { store, sentTo } = await openPage(served, {
      'GET /zones/:id': async () => {
        const now = structuredClone(served[0]);
        if (held.length === 0) await new Promise<void>(release => held.push(release));
        return now;
      },
    });
    const remove = (stationId: string) =>
      store.dispatch(lists.removeAuthorizedStation({ zoneId: 'z', stationId }));
    const load = store.dispatch(fetchZoneById('z'));
    await vi.waitFor(() => expect(held).toHaveLength(1));
    await remove('a');
    held[0]?.();
    await load;
    await remove('b');
    expect(sentTo('PATCH /zones/:id').at(-1)?.body).toEqual({ authorizedStations: ['c'] });
  });

  it("get new content on the creator's zones", async () => {
    const zones = () => [zone('a'), zone('b', { authorizedPlaylists: ['p'] }), zone('c')];
    const admin = await openPage(zones(), {}, brandAdmin);
    admin.store.dispatch(contentCreated({ type: 'playlist', id: 'p' }));
    // The response to a new playlist may lack its id.
    admin.store.dispatch(contentCreated({ type: 'playlist', id: '' }));
    await settle();
    expect(admin.sentTo('PATCH /zones/:id').map(({ path }) => path)).toEqual(['/zones/a', '/zones/c']);
    // All these changes cause a single reload, after a delay.
    await vi.waitFor(() => expect(admin.sentTo('GET /zones')).toHaveLength(2), 3_000);

    const shop = await openPage(zones());
    shop.store.dispatch(contentCreated({ type: 'playlist', id: 'p' }));
    await settle();
    expect(shop.sentTo('PATCH /zones/:id').map(({ path }) => path)).toEqual(['/zones/a']);
  });

  it('get new content after an outage, but only where it is missing', async () => {
    const outage = [refuse(503)];
    const { store, served, sentTo } = await openPage(
      [zone('a'), zone('b')],
      { 'PATCH /zones/b': ({ body }) => outage.pop() ?? Object.assign(served[1] ?? {}, body) },
      brandAdmin,
    );
    store.dispatch(contentCreated({ type: 'playlist', id: 'p' }));
    await vi.waitFor(() => expect(served[1]?.authorizedPlaylists).toEqual(['p']), 3_000);
    expect(sentTo('GET /zones/:id').map(({ path }) => path)).toEqual(['/zones/a', '/zones/b', '/zones/b']);
  });

  it('can be edited while other zones are still being saved', async () => {
    let release = () => {};
    const { store, served } = await openPage(
      [zone('slow'), zone('z')],
      { 'PATCH /zones/slow': () => new Promise<object>(answer => (release = () => answer({}))) },
      brandAdmin,
    );
    store.dispatch(contentCreated({ type: 'station', id: 'made' }));
    await store.dispatch(lists.addAuthorizedStation({ zoneId: 'z', stationId: 'added' }));
    expect(served[1]?.authorizedStations).toContain('added');
    release();
  });

  it('keep the changes of other users', async () => {
    const { store, served } = await openPage([zone('z', { authorizedStations: ['old', 'shown'] })]);
    served[0] = zone('z', { authorizedStations: ['old', 'shown', "head office's"] });
    await store.dispatch(lists.addAuthorizedStation({ zoneId: 'z', stationId: 'added' }));
    await settle();
    served[0].authorizedStations = ["head office's", 'added', 'later'];
    const chosen = { zoneId: 'z', stationIds: ['shown', 'added', "head office's", 'chosen'] };
    await store.dispatch(lists.updateAuthorizedStations(chosen));
    expect(served[0].authorizedStations).toEqual(["head office's", 'added', 'later', 'chosen']);
  });

  it('contain a new copy at once, without a request', async () => {
    const { store, shown, sentTo } = await openPage([zone('a'), zone('b')], {
      'POST /stations/from-pre-made': { _id: 'copy' },
    });
    await stationsApi.addStationToLibrary('made');
    expect(shown().zones.map(each => each.authorizedStations)).toEqual([['copy'], ['copy']]);
    expect(shown().currentZone?.authorizedStations).toEqual(['copy']);
    await settle();
    expect(sentTo('PATCH /zones/:id')).toEqual([]);
    expect(store.getState().zones.loading).toBe(false);
  });

  it('are not saved if they are unknown', async () => {
    const lacking = { authorizedStations: undefined, authorizedPlaylists: undefined };
    const { store, served, shown, sentTo } = await openPage(
      [zone('a', { authorizedPlaylists: ['held'] }), zone('b', lacking)],
      { 'GET /zones/:id': lacking, ...holdLibrary(['held', 'new']) },
      brandAdmin,
    );
    await store.dispatch(lists.syncBrandAdminZoneAuthorizations());
    expect(sentTo('PATCH /zones/:id')).toEqual([]);

    store.dispatch(contentCreated({ type: 'playlist', id: 'new' }));
    await settle();
    const byHand = await store.dispatch(lists.addAuthorizedPlaylist({ zoneId: 'b', playlistId: 'new' }));
    expect(byHand.meta.requestStatus).toBe('rejected');
    const sent = sentTo('PATCH /zones/:id').map(({ path, body }) => [path, body]);
    expect(sent).toEqual([['/zones/a', { authorizedPlaylists: ['held', 'new'] }]]);

    served[0] = zone('a', lacking);
    await store.dispatch(fetchUserZones());
    expect(shown().zones.map(each => each.authorizedPlaylists)).toEqual([['held', 'new'], undefined]);
  });

  it("are taken from the list of zones if the zone's record lacks them", async () => {
    const lacking = { authorizedStations: undefined };
    const { store, served, sentTo } = await openPage([zone('z', { authorizedStations: ['old'] })], {
      'GET /zones/:id': lacking,
      'PATCH /zones/:id': {},
    });
    served[0] = zone('z', { authorizedStations: ['old', "another window's"] });
    await new Promise(resolve => setTimeout(resolve, STALE_LIST_MS));
    for (const stationId of ['new', 'newer'])
      await store.dispatch(lists.addAuthorizedStation({ zoneId: 'z', stationId }));
    expect(sentTo('PATCH /zones/:id').at(-1)?.body).toEqual({
      authorizedStations: ['old', "another window's", 'new', 'newer'],
    });
  });

  it('do not get refused content again at the next sign-in', async () => {
    const { store, served } = await openPage(
      [zone('a', { authorizedPlaylists: ['p'] }), zone('b', { authorizedPlaylists: ['p'] })],
      { 'PATCH /zones/b': refuse(500), ...holdLibrary(['p', 'new']) },
      brandAdmin,
    );
    store.dispatch(contentCreated({ type: 'playlist', id: 'new' }));
    await settle();
    await store.dispatch(lists.syncBrandAdminZoneAuthorizations());
    expect(served.map(each => each.authorizedPlaylists)).toEqual([['p', 'new'], ['p']]);
  });

  it('do not get content that is deleted meanwhile', async () => {
    const held: (() => void)[] = [];
    const { store, sentTo } = await openPage(
      [...'abcdefgh'].map(id => zone(id)),
      { 'PATCH /zones/:id': () => new Promise<object>(answer => held.push(() => answer({}))) },
      brandAdmin,
    );
    store.dispatch(contentCreated({ type: 'playlist', id: 'p' }));
    await vi.waitFor(() => expect(held).toHaveLength(4));
    store.dispatch(itemGone({ id: 'p' }));
    for (const answer of held) answer();
    await settle();
    expect(sentTo('GET /zones/:id')).toHaveLength(4);
  });

  it.each([
    { what: 'a new playlist', offer: contentCreated({ type: 'playlist', id: 'new' }) },
    { what: 'the library', offer: lists.syncBrandAdminZoneAuthorizations() },
  ])('count as unfinished work until all zones have $what', async ({ offer }) => {
    let answer = () => {};
    const { store, sentTo } = await openPage(
      [zone('a'), zone('b')],
      {
        'PATCH /zones/b': () => new Promise<object>(resolve => (answer = () => resolve({}))),
        ...holdLibrary(['new']),
      },
      brandAdmin,
    );
    void store.dispatch(offer as UnknownAction);
    await vi.waitFor(() => expect(sentTo('PATCH /zones/:id')).toHaveLength(2));
    await settle();
    expect(hasRunningJobs()).toBe(true);
    answer();
    await vi.waitFor(() => expect(hasRunningJobs()).toBe(false));
  });

  it("get new items of a brand admin's library, but no others", async () => {
    const { store, served, sentTo } = await openPage(
      [
        zone('a', { authorizedStations: ['chosen'] }),
        zone('b', { authorizedStations: ['other'] }),
        zone('empty'),
      ],
      {
        'GET /stations': ['chosen', 'other', 'new'].map(id => ({ _id: id, id })),
        'GET /playlists': [],
        'GET /calendars': [],
      },
      brandAdmin,
    );
    await store.dispatch(lists.syncBrandAdminZoneAuthorizations());
    expect(served.map(each => each.authorizedStations)).toEqual([
      ['chosen', 'new'],
      ['other', 'new'],
      ['chosen', 'other', 'new'],
    ]);
    await store.dispatch(lists.syncBrandAdminZoneAuthorizations());
    expect(sentTo('PATCH /zones/:id')).toHaveLength(3);
  });
});

describe('the current zone', () => {
  it('stays the same after a reload, and the last of two quick selections counts', async () => {
    const initializePlayerFromZone = vi.fn();
    registerPlayer({ initializePlayerFromZone, clearTrack: vi.fn(), setCrossfadeDuration: vi.fn() });
    const released: Record<string, () => void> = {};
    const { store, shown } = await openPage([zone('a'), zone('b'), zone('c')], {
      'GET /zones/:id': async ({ path }) => {
        const id = path.replace('/zones/', '');
        await new Promise<void>(release => (released[id] = release));
        return zone(id);
      },
    });
    const choices = [store.dispatch(setCurrentZone(zone('b'))), store.dispatch(setCurrentZone(zone('c')))];
    await vi.waitFor(() => expect(Object.keys(released)).toHaveLength(2));
    released.c?.();
    await choices[1];
    released.b?.();
    expect((await choices[0])?.meta.requestStatus).toBe('fulfilled');
    expect(initializePlayerFromZone.mock.calls.map(([{ id }]) => id)).toEqual(['c']);
    await store.dispatch(fetchUserZones({ activeZoneId: 'a' }));
    expect(shown().currentZone?.id).toBe('c');
  });

  it.each([
    { service: 'does not respond', answer: () => new Promise(() => {}) },
    { service: 'is unavailable', answer: refuse(503) },
  ])('changes although the service $service', async ({ answer }) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    onTestFinished(() => void vi.useRealTimers());
    const { store, shown } = await openPage([zone('a'), zone('b')], { 'GET /zones/b': answer });
    void store.dispatch(setCurrentZone(zone('b')));
    await vi.advanceTimersByTimeAsync(TIMEOUT_MS.optional);
    expect(shown().currentZone?.id).toBe('b');
  });

  it.each([
    { what: 'the last one after a reload', last: 'c', opened: 'c' },
    { what: 'the one from before an outage', last: 'c', left: 'a', opened: 'a' },
    { what: 'another one if that is gone', last: 'gone', opened: 'a' },
    { what: "the user's first one after a sign-in", last: undefined, opened: 'b' },
  ])('is $what', async ({ last, left = null, opened }) => {
    const { store } = createTestStore({
      state: {
        auth: { user: { ...brandAdmin, zones: ['b', 'c'] } },
        zones: { currentZone: last ? zone(last) : null, leftZoneId: left },
      },
      answers: { 'GET /zones': [zone('a'), zone('b'), zone('c')], 'GET /locations': [] },
    });
    await store.dispatch(openUserZones());
    expect(store.getState().zones.currentZone?.id).toBe(opened);
  });

  it.each([
    { persisted: 'none', state: {} },
    { persisted: 'this one', state: { ownerUserId: 'u', zones: [zone('a')], currentZone: zone('a') } },
  ])('gets into the player after the first request has failed; persisted: $persisted', async ({ state }) => {
    const initializePlayerFromZone = vi.fn();
    registerPlayer({ initializePlayerFromZone, clearTrack: vi.fn(), setCrossfadeDuration: vi.fn() });
    const served = [refuse(503), [zone('a')]];
    const { store } = createTestStore({
      state: { auth: { user: brandAdmin }, zones: state },
      answers: { 'GET /zones': () => served.shift() },
    });
    await store.dispatch(openUserZones());
    await vi.waitFor(() => expect(initializePlayerFromZone).toHaveBeenCalledOnce(), 3_000);
  });

  it('is the chosen one, although its response arrives after the retry for the list is due', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    onTestFinished(() => void vi.useRealTimers());
    const zones = [zone('a'), zone('b')];
    const served = [refuse(503)];
    const { store } = createTestStore({
      state: { auth: { user: brandAdmin }, zones: { ownerUserId: 'u', zones, currentZone: zone('a') } },
      answers: {
        'GET /zones': () => served.shift() ?? zones,
        'GET /zones/:id': () => new Promise(resolve => setTimeout(resolve, 3_000, zone('b'))),
      },
    });
    await store.dispatch(openUserZones());
    void store.dispatch(setCurrentZone(zone('b')));
    await vi.advanceTimersByTimeAsync(10_000);
    expect(store.getState().zones.currentZone?.id).toBe('b');
  });

  const song = { ...normalizeTrack({ id: 'paused' }), queueId: 1 };

  it.each<{ player: Partial<PlayerState>; held?: Partial<Zone>; current: string; takenOver: string[] }>([
    { player: { playing: true }, current: 'b', takenOver: [] },
    { player: { loading: true }, current: 'b', takenOver: [] },
    { player: { currentTrack: song, currentTime: 7 }, current: 'b', takenOver: [] },
    {
      player: { currentTrack: song, currentTime: 7, mediaToPlay: null }, // a list of tracks
      held: { mediaToPlay: { type: 'station', id: 's' } },
      current: 'b',
      takenOver: [],
    },
    { player: { currentTrack: song }, held: { mediaAtService: null }, current: 'b', takenOver: [] },
    { player: { currentTrack: song }, current: 'a', takenOver: ['a'] },
    {
      player: { currentTrack: { ...song, isSubstitute: true }, currentTime: 7 },
      current: 'a',
      takenOver: ['a'],
    },
  ])('changes when the zones are loaded, unless the player is in use: $player', async given => {
    const { player, held, current, takenOver } = given;
    const initializePlayerFromZone = vi.fn();
    registerPlayer({ initializePlayerFromZone, clearTrack: vi.fn(), setCrossfadeDuration: vi.fn() });
    const heard = { metadata: { title: 'Song' } } as Zone['playing'];
    const { store } = createTestStore({
      state: { player, zones: { zones: [zone('b', held)], currentZone: zone('b', held) } },
      answers: {
        'GET /zones': [zone('a', { playing: heard }), zone('b', { mediaToPlay: held?.mediaToPlay })],
        'GET /locations': [],
      },
    });
    await store.dispatch(fetchUserZones({ activeZoneId: 'a', shouldRefresh: true }));
    expect(initializePlayerFromZone.mock.calls.map(([{ id }]) => id)).toEqual(takenOver);
    expect(store.getState().zones.currentZone?.id).toBe(current);
  });
});

type Store = ReturnType<typeof createTestStore>['store'];

const query = { count: 20, zone: 'gone', playNormalized: true, playWithSchedule: false };

it.each([
  { by: 'an edit', notice: () => zonesApi.editZone('gone', {}) },
  {
    by: 'the request before an edit',
    notice: ({ dispatch }: Store) => dispatch(changeZone('gone', () => null)),
  },
  { by: 'selecting it', notice: ({ dispatch }: Store) => dispatch(setCurrentZone(zone('gone'))) },
  { by: 'the request for its next tracks', notice: () => playerApi.fetchNextTracks(query) },
])(
  'the current zone is replaced by the first active one if $by finds out that it was deleted',
  async ({ notice }) => {
    const initializePlayerFromZone = vi.fn();
    registerPlayer({ initializePlayerFromZone, clearTrack: vi.fn(), setCrossfadeDuration: vi.fn() });
    const playing = { metadata: { title: 'Song' } } as Zone['playing'];
    const {
      served,
      shown,
      store: open,
    } = await openPage([zone('gone'), zone('paused', { active: false }), zone('next', { playing })], {
      'GET /zones/gone': refuse(404),
      'PATCH /zones/gone': refuse(404),
      'GET /next': refuse(404),
    });
    served.shift();
    await notice(open).catch(() => {});
    await vi.waitFor(() => expect(shown().currentZone?.id).toBe('next'));

    // At the next sign-in, the user's record may still name the deleted zone.
    const { store } = createTestStore({ answers: { 'GET /zones': served, 'GET /locations': [] } });
    await store.dispatch(fetchUserZones({ activeZoneId: 'gone', shouldRefresh: true }));
    expect(store.getState().zones.currentZone?.id).toBe('next');
    expect(initializePlayerFromZone.mock.calls.map(([{ id }]) => id)).toEqual(['next', 'next']);
  },
);

describe('a reload of the zones', () => {
  it('does not bring back a zone that was deleted meanwhile', async () => {
    const served = [zone('kept'), zone('deleted')];
    const held: (() => void)[] = [];
    let isHeld = false;
    const { store, shown } = await openPage(served, {
      'DELETE /zones/deleted': () => void served.pop(),
      'GET /zones': async () => {
        const now = [...served];
        if (isHeld) await new Promise<void>(release => held.push(release));
        return now;
      },
    });
    isHeld = true;
    const reload = store.dispatch(fetchUserZones());
    await vi.waitFor(() => expect(held).toHaveLength(1));
    isHeld = false;
    await store.dispatch(deleteZone({ zoneId: 'deleted' }));
    held[0]?.();
    await reload;
    expect(shown().zones.map(({ id }) => id)).toEqual(['kept']);
  });

  it('does not replace the response of a newer one', async () => {
    let answerLate: (zones: Zone[]) => void = () => {};
    const lists = [[], new Promise<Zone[]>(resolve => (answerLate = resolve)), [zone('old'), zone('new')]];
    const { store, shown } = await openPage([], { 'GET /zones': () => lists.shift() });
    const late = store.dispatch(fetchUserZones());
    await store.dispatch(fetchUserZones());
    answerLate([zone('old')]);
    await late;
    expect(shown().zones.map(({ id }) => id)).toEqual(['old', 'new']);
  });

  it('removes a zone that another computer has already deleted', async () => {
    const served = [zone('kept'), zone('deleted')];
    const { store, shown } = await openPage(served, { 'DELETE /zones/deleted': refuse(404) });
    served.pop();
    await store.dispatch(deleteZone({ zoneId: 'deleted' })).unwrap();
    await vi.waitFor(() => expect(shown().zones.map(({ id }) => id)).toEqual(['kept']));
  });

  it('keeps all objects if there are no changes', async () => {
    const started = new Date().toISOString();
    const { store, shown } = await openPage([
      zone('a', { authorizedStations: ['s'], playing: { title: 'Song', started, source: 'web' } }),
      zone('b'),
    ]);
    store.dispatch(updateZoneFromDeviceStatus({ zoneId: 'b', status: { online: false } }));
    await settle();
    const before = store.getState();
    const authorized = selectAuthorizedZoneIdsByObject(before);
    await store.dispatch(fetchUserZones());
    await settle();
    expect(shown()).toBe(before.zones);
    expect(shown().zones[1]?.online).toBe(false);

    store.dispatch(updateZoneFromDeviceStatus({ zoneId: 'b', status: { online: true } }));
    expect(shown().zones[0]).toBe(before.zones.zones[0]);
    expect(selectAuthorizedZoneIdsByObject(store.getState()).authorizedZoneIdsByObject).toBe(
      authorized.authorizedZoneIdsByObject,
    );
  });

  it.each([
    { fresh: {}, trouble: true, why: 'it says nothing' },
    { fresh: { isZoneNewlyInactive: false }, trouble: false, why: 'it says so' },
    {
      fresh: { playing: { started: new Date().toISOString() } },
      trouble: undefined,
      why: 'the music is back',
    },
  ])("leaves the zone's issues at $trouble, because $why", async ({ fresh, trouble }) => {
    const { store, served, shown } = await openPage([zone('a', { isZoneNewlyInactive: true })]);
    served.splice(0, 1, zone('a', fresh));
    await store.dispatch(fetchUserZones());
    expect(shown().zones[0]?.isZoneNewlyInactive).toBe(trouble);
  });

  it('is repeated after a failure', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    try {
      let served: unknown = refuse(502);
      const answers = { 'GET /zones': () => served, 'GET /zones/a': zone('a') };
      const { shown, store } = await openPage([], answers, { ...brandAdmin, zones: ['b'] });
      // The user has opened the page of zone "a", which loads the record of this zone.
      await store.dispatch(fetchZoneById('a'));
      served = [zone('a'), zone('b')];
      await vi.advanceTimersByTimeAsync(1_000);
      await vi.waitFor(() => expect(shown().currentZone?.id).toBe('b'));
    } finally {
      vi.useRealTimers();
    }
  });

  it('ignores incomplete media, and reads the ids of whole records', async () => {
    const poor = {
      id: undefined,
      mediaToPlay: { type: null },
      authorizedStations: [{ _id: 's' }, { id: 't' }],
    };
    const { shown } = await openPage([{ ...zone('a'), ...poor } as unknown as Zone]);
    expect(shown().zones[0]).toMatchObject({ id: 'a', authorizedStations: ['s', 't'] });
    expect(shown().zones[0]?.mediaToPlay).toBeUndefined();
  });

  it('includes zones whose device is unknown, and loads the others in one request', async () => {
    const playing = { source: 'devodoZu' };
    const { shown, sentTo } = await openPage(
      [
        zone('a', { streamingDevice: 'gone', playing }),
        zone('b', { streamingDevice: 'd', playing }),
        zone('c', { streamingDevice: 'd', isZoneNewlyInactive: true }),
      ],
      { 'GET /streaming-devices': [{ _id: 'd', id: 'd', serialNumber: 'SN7', brand: 'DevodoZu' }] },
    );
    expect(shown().zones.map(({ source, device }) => [source, device?.id])).toEqual([
      ['devodoZu', undefined],
      ['SN7', 'd'],
      [undefined, 'd'],
    ]);
    expect(shown().zones[2]?.isZoneNewlyInactive).toBe(true);
    expect(sentTo('GET /streaming-devices/:id')).toHaveLength(1);
  });

  it('loads the devices of all zones in one request', async () => {
    const { shown, sentTo } = await openPage([zone('a', { streamingDevice: 'e' })], {
      'GET /streaming-devices': [{ _id: 'e', id: 'e', brand: 'DevodoZu' }],
    });
    expect(shown().zones[0]?.device?.id).toBe('e');
    expect(sentTo('GET /streaming-devices')).toHaveLength(1);
  });
});
