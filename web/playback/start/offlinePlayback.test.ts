// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { userLeft } from '../../core/auth/authActions';
import { bannedSongsActions } from '../../core/library/bannedSongsSlice';
import { setServiceUnreachable } from '../../core/service/network';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { playlistActions } from '../../core/playlists/playlistSlice';
import type { TimeSlot } from '../../core/schedules/scheduleTypes';
import { WEEKDAYS } from '../../core/schedules/slotClock';
import { type Answers, createTestStore, noAnswer, refuse } from '../../core/store/testStore';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import type { Track } from '../../core/tracks/trackTypes';
import * as toasts from '../../core/toasts';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { FakeSound } from '../sound/fakeAudio';
import { resetListenedSeconds, tickListenedSeconds } from '../reports/listenedTime';
import { playTrackPreview } from '../previews/previewOperations';
import { toQueued } from '../queue/queuedTracks';
import { startQueueEffects } from '../queue/queueEffects';
import { playerActions } from '../state/playerActions';
import { setInstantPlayback, syncCurrentTrackFromZone } from '../state/playerChanges';
import { playerSlice } from '../state/playerSlice';
import { syncAfterOutage } from './useOfflineZone';

// Tests of the desktop application while the computer is offline.

const zone: Zone = { _id: 'z1', id: 'z1', name: 'Bar', active: true, isStreaming: false };
/**
 * Only the id "rude" gives an explicit track, so the expected lists show by name where the filter
 * for explicit tracks has worked.
 */
const trackOf = (id: string) => normalizeTrack({ id, title: id, isExplicit: id === 'rude' });
/**
 * Builds a download record as the host keeps it. The owner decides who may play it: the tests sign
 * in as u1, so a copy owned by u2 must stay silent. Each copy asks to skip explicit tracks.
 */
const copyOf = (id: string, owner: string, ...tracks: string[]) => ({
  status: 'downloaded',
  metadata: { _id: id, id, _offlineUserId: owner, skipExplicit: true },
  tracks: tracks.map(trackOf),
});

/**
 * Stands in for the host's download manager. For u1 it holds the playlist tracks a, rude, b and
 * the station tracks d, rude, e; c belongs to u2 alone. The expected values below rest on these
 * lists.
 */
const bridge = {
  getManifests: async () => ({
    playlists: { mine: copyOf('mine', 'u1', 'a', 'rude', 'b'), theirs: copyOf('theirs', 'u2', 'c') },
    stations: { s1: copyOf('s1', 'u1', 'd', 'rude', 'e') },
  }),
  enqueuePlayedTrack: vi.fn<(id: string, userId: string) => Promise<true>>(),
};

/**
 * Opens a page with its own store and fake sound, signed in as u1, who has the permission for
 * explicit tracks. Whatever is skipped as explicit is therefore skipped because of the playlist's
 * setting, not the user's rights. Tests pass service answers, the current zone or schedule slots
 * only where they matter.
 */
function openOffline(answers?: Answers, currentZone = zone, slots: TimeSlot[] = []) {
  const sound = new FakeSound();
  const page = createTestStore({
    answers,
    state: {
      auth: { user: { _id: 'u1', email: '', role: 'location', permissions: ['track:explicit:play'] } },
      zones: { zones: [currentZone], currentZone },
      schedule: { slotsById: { week: slots } },
    },
    playerReducer: playerSlice.reducer,
    playerMiddleware: sound.middleware,
  });
  // The queue effects listen to the store, so they must be attached before a test dispatches its
  // first action.
  startQueueEffects(page.listen);
  // Ends pending retries: they would continue during other tests.
  onTestFinished(() => void page.store.dispatch(userLeft()));
  // Starts the media and then moves the fake sound on a little, so that a test can read what was
  // heard straight after awaiting it.
  const start = async (type: 'playlist' | 'station', id: string, index = 0, track?: Track) => {
    await page.store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type, id }, index, track }));
    await sound.pass(0.2);
  };
  // `player` is a function because the state is replaced on every change; a value read once would
  // go stale during a test.
  return { ...page, sound, start, player: () => page.store.getState().player };
}

// Every test begins on the desktop and offline. Tests that need a network spy on `onLine` again
// and return true.
beforeEach(() => {
  vi.stubGlobal('IN_DESKTOP_ENV', true);
  vi.stubGlobal('offlineManager', bridge);
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
});
// This undoes the two stubbed globals only. The value of `onLine` comes from a spy, which
// `beforeEach` sets anew for each test.
afterEach(() => vi.unstubAllGlobals());

// Index 1 of the playlist is the explicit track, so b plays instead, a counts as history, and the
// queue goes round again with a and b. The station keeps its explicit track in the queue, although
// its copy carries the same setting. The copy of u2 gives no sound, history or queue.
it.each([
  { type: 'playlist' as const, id: 'mine', index: 1, heard: 'b', history: ['a'], queue: ['a', 'b'] },
  { type: 'station' as const, id: 's1', index: 0, heard: 'd', history: [], queue: ['rude', 'e'] },
  { type: 'playlist' as const, id: 'theirs', index: 0, heard: undefined, history: [], queue: [] },
])('the $type "$id" plays from the downloads: $heard', async ({ type, id, index, heard, history, queue }) => {
  const { start, player, sound, requests } = openOffline();
  await start(type, id, index);
  expect(Object.keys(sound.heard)).toEqual(heard ? [`orvalia-offline://tracks/${heard}`] : []);
  expect(player().playing).toBe(heard !== undefined);
  expect(player().lastPlayedTracks.map(track => track.id)).toEqual(history);
  expect(player().queue.map(track => track.id)).toEqual(queue);
  // Offline playback must not even try the service.
  expect(requests).toEqual([]);
});

// The clicked row is b. In order, only c may follow, since the banned track between them is
// dropped. Shuffled, a comes back into the queue although it stands before b, while the explicit
// and the banned track stay out.
it.each([
  { shuffle: false, queue: ['c'] },
  { shuffle: true, queue: ['a', 'c'] },
])('plays the clicked row, and no banned track after it (shuffled: $shuffle)', async given => {
  const { store, start, player } = openOffline();
  const tracks = ['rude', 'a', 'b', 'banned', 'c'].map(trackOf);
  const playlist = normalizePlaylist({ id: 'open', shuffle: given.shuffle });
  store.dispatch(playlistActions.setPlaylist({ playlist: { ...playlist, skipExplicit: true } }));
  store.dispatch(playlistActions.setTracks({ tracks }));
  store.dispatch(bannedSongsActions.addSong({ song: { id: 'banned' } }));
  await start('playlist', 'open', 2, tracks[2]);
  expect(player().currentTrack?.id).toBe('b');
  // A shuffled queue has no fixed order, so the ids are sorted before they are compared.
  expect(
    player()
      .queue.map(({ id }) => id)
      .sort(),
  ).toEqual(given.queue);
});

// The requests of the click never settle here, so only the loss of the network can end the wait.
it('plays from disk if the network fails just after the click', async () => {
  const line = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  const silence = () => new Promise(() => {});
  const answers = { 'PATCH /playlists/:id': silence, 'PATCH /zones/:id': silence, 'GET /next': silence };
  const { start, player, requests } = openOffline(answers);
  // Not awaited, because the start hangs on the silent requests until the network goes.
  void start('playlist', 'mine');
  // The failure has to hit a request that is already on its way. Going offline earlier would only
  // test an ordinary offline start.
  await vi.waitFor(() => expect(requests).not.toEqual([]));
  // The getter and the event change together, as in a browser: code may read the one or listen for
  // the other.
  line.mockReturnValue(false);
  dispatchEvent(new Event('offline'));
  // Three seconds is far less than the 30 that `inTime` grants an answer, so a pass shows that the
  // offline event ended the wait, not that limit.
  await vi.waitFor(() => expect(player()).toMatchObject({ playing: true, currentTrack: { id: 'a' } }), 3_000);
});

// Of these songs only d is downloaded, as part of station s1. The step forward passes over y and
// lands on d. The queue still holds z, which has no copy either: tracks are not removed from it in
// advance.
it('skips tracks that are not downloaded when the network has failed', async () => {
  const { store, player } = openOffline();
  await store.dispatch(playerActions.startPlayingContext({ songs: ['x', 'y', 'd', 'z'].map(trackOf) }));
  await store.dispatch(playerActions.nextTrack());
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 'd' }, queue: [{ id: 'z' }] });
});

// Both tracks carry a web address, which can't be reached offline. The preview of d must use the
// copy on disk instead, and x, which has none, must stay silent without a request.
it.each([
  { id: 'd', heard: ['orvalia-offline://tracks/d'] },
  { id: 'x', heard: [] },
])('previews "$id" from disk, or not at all', async ({ id, heard }) => {
  const { store, sound, requests } = openOffline();
  await store.dispatch(playTrackPreview({ ...trackOf(id), file: 'http://sound.test/x' }));
  await sound.pass(0.2);
  expect(Object.keys(sound.heard)).toEqual(heard);
  expect(requests).toEqual([]);
});

// With no downloads and an empty queue, the next track can only come from the service.
it('waits for the network if nothing is downloaded, and then continues', async () => {
  vi.spyOn(bridge, 'getManifests').mockResolvedValue({ playlists: {}, stations: {} } as never);
  const answers = { 'GET /next': [trackOf('f')], 'GET /track/:id': { url: 'http://sound.test/e' } };
  const { store, player } = openOffline(answers, { ...zone, id: 'z3' });
  const mediaToPlay = { type: 'schedule', id: 'hours' } as const;
  const next = () => store.dispatch(playerActions.nextTrack());
  store.dispatch(setInstantPlayback({ currentTrack: toQueued(trackOf('e')), queue: [], mediaToPlay }));
  // Not awaited, because this step lasts until the network is back.
  void next();
  await new Promise(resolve => setTimeout(resolve, 100));
  // While it waits, the player keeps e as its current track and still counts as playing, so the
  // music can go on by itself later.
  expect(player()).toMatchObject({ loading: true, playing: true, currentTrack: { id: 'e' } });
  // A second step while the first one still waits must not keep the music from continuing with f.
  void next();
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  dispatchEvent(new Event('online'));
  await vi.waitFor(() =>
    expect(player()).toMatchObject({ playing: true, loading: false, currentTrack: { id: 'f' } }),
  );
});

// The browser has a network and the songs have addresses of their own, so they can play without
// the service and without downloads.
it('plays files that can be reached while only the service is out', async () => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  const { store, sound, player } = openOffline({ 'GET /y': {} });
  const songs = ['x', 'y', 'z'].map(id => ({ ...trackOf(id), file: `http://sound.test/${id}` }));
  store.dispatch(playlistActions.setPlaylist({ playlist: normalizePlaylist({ id: 'open' }) }));
  store.dispatch(playlistActions.setTracks({ tracks: songs }));
  const mediaToPlay = { type: 'playlist', id: 'open' } as const;
  await store.dispatch(playerActions.startPlayingContext({ songs, mediaToPlay }));
  setServiceUnreachable(true);
  // The flag belongs to the module, not to the store of this test, and would otherwise stay set
  // for later tests.
  onTestFinished(() => setServiceUnreachable(false));
  // The step may go on waiting for the service after the sound has begun, so the test moves on
  // after half a second at the latest.
  await Promise.race([
    store.dispatch(playerActions.nextTrack()),
    new Promise(resolve => setTimeout(resolve, 500)),
  ]);
  await sound.pass(0.2);
  expect(Object.keys(sound.heard)).toEqual(['http://sound.test/y']);
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 'y' } });
  // After y comes the rest of the playlist, z, and then the list from its beginning: x, y.
  expect(player().queue.map(({ id }) => id)).toEqual(['z', 'x', 'y']);
});

// An answer of 503 is no refusal in the sense of `isRefusal`, which covers 400 to 499, so the
// click stays alive while the service fails.
it('plays downloads as soon as an outage is detected, until the clicked station can play', async () => {
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  const { start, player } = openOffline({ 'PATCH /zones/:id': refuse(503), 'GET /next': refuse(503) });
  void start('station', 'not downloaded');
  await new Promise(resolve => setTimeout(resolve, 100));
  // After 100 ms of failing answers nothing plays yet; the downloads step in once the browser
  // reports that the network is gone.
  expect(player().currentTrack).toBeNull();
  onLine.mockReturnValue(false);
  dispatchEvent(new Event('offline'));
  await vi.waitFor(() => expect(player().currentTrack?.isSubstitute).toBe(true), 500);
  // The substitute plays, but the clicked station remains the chosen media, so that it can take
  // over later.
  expect(player()).toMatchObject({ playing: true, mediaToPlay: { id: 'not downloaded' } });
});

it('plays the clicked station after an outage if nothing is downloaded', async () => {
  vi.spyOn(bridge, 'getManifests').mockResolvedValue({ playlists: {}, stations: {} } as never);
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  // Each answer is decided when the request arrives, not when the store is made. That is also why
  // it may read `isOut`, which is declared only on the next line.
  const answer = (good: unknown) => () => (isOut ? refuse(503) : good);
  let isOut = true;
  const { start, player } = openOffline({
    'PATCH /zones/:id': answer({ id: 'z1' }),
    'GET /next': answer([trackOf('f')]),
    'GET /track/:id': { url: 'http://sound.test/f' },
  });
  void start('station', 'clicked');
  // The first round cuts the network, while the service is still out; the second brings both back.
  // The click from before the outage must survive the two changes.
  for (const isOnline of [false, true]) {
    await new Promise(resolve => setTimeout(resolve, 100));
    isOut = !isOnline;
    onLine.mockReturnValue(isOnline);
    dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
  }
  await vi.waitFor(() => expect(player()).toMatchObject({ playing: true, currentTrack: { id: 'f' } }), 3_000);
});

// Neither x nor y has a copy on disk, and their addresses answer with 503, so the player has to
// turn to other downloaded tracks, marked as substitutes.
it('plays downloads if the server of the files is out, too', async () => {
  const { store, player } = openOffline({ 'GET /:id': refuse(503) });
  const songs = ['x', 'y'].map(id => ({ ...trackOf(id), file: `http://sound.test/${id}` }));
  await store.dispatch(playerActions.startPlayingContext({ songs }));
  await store.dispatch(playerActions.nextTrack());
  await vi.waitFor(() => expect(player().currentTrack?.isSubstitute).toBe(true));
});

// Four of the five files are broken and only z can sound. A player that gave up after a fixed,
// smaller number of failures would never reach it.
it('skips damaged files, however many there are in a row', async () => {
  vi.spyOn(toasts, 'showGeneralError').mockImplementation(() => {});
  const ids = ['v', 'w', 'x', 'y', 'z'];
  const playlists = { mine: copyOf('mine', 'u1', ...ids) };
  vi.spyOn(bridge, 'getManifests').mockResolvedValue({ playlists } as never);
  const { start, sound } = openOffline();
  for (const id of ids.slice(0, 4)) sound.files[`orvalia-offline://tracks/${id}`] = { isBroken: true };
  await start('playlist', 'mine');
  await sound.pass(10);
  expect(Object.keys(sound.heard)).toEqual(['orvalia-offline://tracks/z']);
});

// Index 1 is skipped as explicit, so b, the last track, is playing. The next step returns to a and
// leaves b in the queue.
it('starts the downloaded playlist over after its last track', async () => {
  const { start, store, player } = openOffline();
  await start('playlist', 'mine', 1);
  await store.dispatch(playerActions.nextTrack());
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 'a' }, queue: [{ id: 'b' }] });
});

// The browser claims a network, so the player can learn of the trouble only from the sound itself:
// one file never arrives, the other fails. The track has the id of a downloaded one, so the copy
// on disk can replace its web address.
it.each([
  { line: 'dead', file: { delayMs: Infinity } },
  { line: 'broken', file: { isBroken: true } },
])('plays from disk if the connection is $line, although the browser reports a network', async ({ file }) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  const { store, sound, player } = openOffline({ 'GET /x': noAnswer, 'GET /track/:id': noAnswer });
  sound.files = { 'http://sound.test/x': file };
  const songs = [{ ...trackOf('a'), file: 'http://sound.test/x' }];
  await store.dispatch(playerActions.startPlayingContext({ songs }));
  // Gives the player time to notice that the sound doesn't come; a file that never arrives raises
  // no error.
  await sound.pass(8);
  expect(Object.keys(sound.heard)).toEqual(['orvalia-offline://tracks/a']);
  expect(player()).toMatchObject({ playing: true, isStalled: false });
});

// The zone had no media when s1 was chosen offline. If it still has none, the choice is sent once.
// If it has s9 by now, somebody has changed it in the meantime: nothing is sent, and the player
// follows the zone.
it.each([
  { what: 'its old media', now: undefined, told: ['s1'] },
  { what: 'other media by now', now: 's9', told: [] },
])('sends the media that were chosen offline to a zone that has $what: $told', async ({ now, told }) => {
  const media = now && { type: 'station', id: now };
  const { start, store, player, sentTo } = openOffline({
    'GET /zones/:id': { ...zone, mediaToPlay: media },
    'PATCH /zones/:id': { id: 'z1' },
    'GET /next': [trackOf('f'), trackOf('g')],
  });
  await start('station', 's1');
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  await store.dispatch(syncAfterOutage());
  // Only the service names g, so its place at the end of the queue shows that the sync is through.
  // Checking the requests earlier could miss a late one.
  await vi.waitFor(() => expect(player().queue.at(-1)?.id).toBe('g'));
  expect(sentTo('PATCH /zones/:id').map(({ body }) => body)).toEqual(
    told.map(id => ({ mediaToPlay: { type: 'station', id } })),
  );
  expect(player().mediaToPlay?.id).toBe(now ?? 's1');
});

// The last track of s1 is e, reached either by starting at index 2 or from what the zone was
// playing before a restart. The service would offer f, so d as the next track proves that the
// downloaded station goes round.
it.each(['started', 'restored'])(
  'starts over after the last track of a downloaded station that was %s, even if the network is back',
  async origin => {
    const mediaToPlay = { type: 'station', id: 's1' } as const;
    const restored = { ...zone, mediaToPlay, playing: { metadata: { id: 'e', title: 'e' } } };
    const answers = { 'PATCH /zones/:id': { id: 'z1' }, 'GET /next': [trackOf('f')] };
    const { start, store, player } = openOffline(answers);
    if (origin === 'started') await start('station', 's1', 2);
    else await store.dispatch(playerActions.initializePlayerFromZone(restored));
    expect(player()).toMatchObject({ currentTrack: { id: 'e' } });
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
    await store.dispatch(playerActions.nextTrack());
    expect(player().currentTrack).toMatchObject({ id: 'd' });
  },
);

// The zone was last playing a track that is not downloaded, so the player prepares s1 from its
// first track, without starting it. `mediaAtService` is null: the service doesn't know of the
// choice yet and has to be told once the network is back.
it('starts with downloaded tracks after a restart, and sends the chosen media later', async () => {
  const s1 = { type: 'station', id: 's1' } as const;
  const playing = { metadata: { id: 'old', title: 'Named by the service last' } };
  const restored = { ...zone, id: 'z2', playing, mediaToPlay: s1, mediaAtService: null };
  const { store, player, sentTo } = openOffline(
    {
      'GET /zones/:id': { ...zone, id: 'z2', _id: 'z2' },
      'PATCH /zones/:id': { id: 'z2' },
      'GET /next': [trackOf('f')],
      'GET /track/:id': { url: 'http://sound.test/e' },
    },
    restored,
  );
  await store.dispatch(playerActions.initializePlayerFromZone(restored));
  expect(player()).toMatchObject({
    playing: false,
    currentTrack: { id: 'd' },
    queue: [{ id: 'rude' }, { id: 'e' }],
  });
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  await store.dispatch(syncAfterOutage());
  await vi.waitFor(() => expect(sentTo('PATCH /zones/z2')).toMatchObject([{ body: { mediaToPlay: s1 } }]));
});

// The track named by the zone has no copy, so finding d takes a moment, and Play falls into that
// moment.
it('plays a downloaded track after a restart, even if Play was clicked before it was found', async () => {
  const playing = { metadata: { id: 'old', title: 'Not downloaded' } };
  const restored = { ...zone, playing, mediaToPlay: { type: 'station', id: 's1' } as const };
  const { store, player } = openOffline({}, restored);
  // Kept as a promise and awaited only after Play, so that the two overlap.
  const initialized = store.dispatch(playerActions.initializePlayerFromZone(restored));
  await store.dispatch(playerActions.resumePlaying());
  await initialized;
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 'd' } });
});

// A 403 is final, as the service would say the same again. The player therefore gives up s1 and
// takes the zone's own media; the exact queue of f and g shows that no track of s1 is left in it.
it("continues with the zone's own media if the service refuses the chosen ones", async () => {
  const own = { type: 'station', id: 's0' } as const;
  const { start, store, player } = openOffline({
    'PATCH /zones/:id': refuse(403),
    'GET /zones/:id': { ...zone, mediaToPlay: own },
    'GET /next': [trackOf('f'), trackOf('g')],
    'GET /track/:id': { url: 'http://sound.test/e' },
  });
  await start('station', 's1');
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  await store.dispatch(playerActions.nextTrack());
  await vi.waitFor(() => expect(player().queue.at(-1)?.id).toBe('g'));
  expect(player()).toMatchObject({ mediaToPlay: own, queue: [{ id: 'f' }, { id: 'g' }] });
});

// The host refuses the first attempt and takes the second, so it sees the same track and user
// twice, and the play still counts as tracked.
it('has the host store plays, and retries if that fails', async () => {
  const { start, store, player } = openOffline();
  await start('playlist', 'mine');
  // The count of listened seconds is shared by the whole module, so what earlier tests left must
  // go first.
  resetListenedSeconds();
  for (let second = 0; second < 31; second += 1) tickListenedSeconds();
  bridge.enqueuePlayedTrack.mockRejectedValueOnce(new Error('disk full')).mockResolvedValueOnce(true);
  await store.dispatch(playerActions.increaseTime());
  expect(player().wasTracked).toBe(true);
  expect(bridge.enqueuePlayedTrack.mock.calls).toEqual([
    ['a', 'u1'],
    ['a', 'u1'],
  ]);
});

// Offline, asking for recent tracks must neither empty the history built up on this computer nor
// leave the list loading.
it('keeps its history', async () => {
  const { start, store, player } = openOffline();
  await start('playlist', 'mine', 1);
  await store.dispatch(playerActions.getRecentlyPlayedTracks());
  expect(player()).toMatchObject({ lastPlayedTracks: [{ id: 'a' }], loadingRecentlyPlayed: false });
});

/**
 * Start and end are the same and every weekday is listed, so the slot holds whenever the tests are
 * run.
 */
const allDay = (station: string): TimeSlot => ({
  id: station,
  station,
  playlist: null,
  days: [...WEEKDAYS],
  timeSlot: { timezone: '', start: { hour: '00:00:00' }, end: { hour: '00:00:00' } },
});
/**
 * The id is the key under which `openOffline` stores the slots.
 */
const week = { type: 'schedule', id: 'week' } as const;
type Store = ReturnType<typeof openOffline>['store'];

/**
 * All that u1 has downloaded, each id once and sorted for the comparison. The track c is absent
 * because its copy belongs to u2.
 */
const ANYTHING = ['a', 'b', 'd', 'e', 'rude'];

// A downloaded station in the current slot limits the music to its own tracks. If the chosen media
// have no copy, or nothing is chosen, any download may fill in. Between two slots the schedule
// asks for silence, so nothing may play.
describe.each<{ chosen: string; media?: MediaContext; slots?: TimeSlot[]; heard: string[] }>([
  {
    chosen: 'a schedule with a downloaded station',
    media: week,
    slots: [allDay('s1')],
    heard: ['d', 'e', 'rude'],
  },
  { chosen: 'a schedule with another station', media: week, slots: [allDay('s2')], heard: ANYTHING },
  { chosen: 'a schedule between two slots', media: week, heard: [] },
  { chosen: 'a station that is not downloaded', media: { type: 'station', id: 's2' }, heard: ANYTHING },
  { chosen: 'no media yet', heard: ANYTHING },
])('with $chosen', ({ media, slots, heard }) => {
  // The page doesn't know the location, and so not the time zone either.
  const now = { ...zone, locationId: 'l1', mediaToPlay: media };

  // The same music must result whichever way the offline phase begins.
  it.each([
    {
      when: 'after the network has failed',
      // Puts the player in the middle of x, which has no copy, as if the service had started it
      // before the failure.
      begin: ({ dispatch }: Store) =>
        dispatch(syncCurrentTrackFromZone({ current: trackOf('x'), mediaToPlay: media, playing: true })),
    },
    {
      when: 'after a restart',
      begin: ({ dispatch }: Store) => dispatch(playerActions.initializePlayerFromZone(now)),
    },
    {
      when: 'after a click on Play',
      begin: ({ dispatch }: Store) => dispatch(playerActions.startPlayingContext({ mediaToPlay: media })),
    },
  ])(`plays ${heard.join() || 'nothing'} $when`, async ({ begin }) => {
    const { store, player } = openOffline({}, now, slots);
    await begin(store);
    const ids = new Set<string>();
    // There are five downloaded tracks at most, so twelve steps leave room for each to come up,
    // and for a wrong one to show itself.
    for (let track = 0; track < 12; track += 1) {
      await store.dispatch(playerActions.nextTrack());
      // A step may still be loading when its dispatch ends; reading the track too early would
      // record the previous one.
      await vi.waitFor(() => expect(player().loading).toBe(false));
      const { currentTrack } = player();
      // In the silent case there is no current track, and the set stays empty.
      if (currentTrack) ids.add(currentTrack.id);
    }
    expect([...ids].sort()).toEqual(heard);
  });
});

it('the chosen media replace substitutes in the queue when the network is back', async () => {
  const s2 = { type: 'station', id: 's2' } as const;
  const answers = { 'GET /next': [trackOf('f')], 'GET /zones/:id': { ...zone, mediaToPlay: s2 } };
  const { store, player } = openOffline(answers, { ...zone, mediaToPlay: s2 });
  await store.dispatch(playerActions.initializePlayerFromZone({ ...zone, mediaToPlay: s2 }));
  // Station s2 is not downloaded, so all five downloads serve as substitutes: one is the current
  // track and four wait.
  expect(player().queue).toHaveLength(4);
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  store.dispatch(syncAfterOutage());
  // The queue must be exactly f: substitutes that were still waiting give way to the chosen
  // station instead of playing first.
  await vi.waitFor(() => expect(player().queue.map(({ id }) => id)).toEqual(['f']));
});
