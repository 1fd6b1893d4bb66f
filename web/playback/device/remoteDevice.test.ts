// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { playlistActions } from '../../core/playlists/playlistSlice';
import { refreshTimeslots } from '../../core/schedules/scheduleOperations';
import { type Answers, createTestStore, refuse } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import { forgetDeviceStatus } from '../../core/zones/deviceStatus';
import { currentZoneChosen } from '../../core/zones/zonesActions';
import type { DeviceStatus, Zone } from '../../core/zones/zoneTypes';
import { arePlaybackControlsLocked, selectLockReason } from '../controls/controlSelectors';
import { syncAfterOutage } from '../start/useOfflineZone';
import { createDevicePoll } from './deviceSync';
import { playerActions } from '../state/playerActions';
import { initialState } from '../state/playerStateRules';
import { playerSlice } from '../state/playerSlice';
import { endRemoteCommandGuards, startRemoteCommandGuard } from './commandGuard';

/**
 * The `brand` decides what the page may do with the device. In these tests a dudezid takes pause,
 * resume and volume commands and reports its status, while a devodozu gets nothing but
 * `refresh_content`.
 */
const zoneWith = (brand: string): Zone => ({
  _id: 'd1',
  id: 'd1',
  name: 'Bar',
  active: true,
  online: true,
  isStreaming: true,
  mediaToPlay: { type: 'station', id: 's1' },
  device: { brand },
});

/**
 * Builds a page that already controls a device and is playing, so a test needs no takeover first.
 * The default answers let a start succeed; a test passes its own `answers`, which replace the
 * defaults of the same route.
 */
function openDevice(answers: Answers = {}, brand = 'dudezid') {
  const zone = zoneWith(brand);
  const page = createTestStore({
    answers: {
      'POST /zones/:id/command': { success: true },
      'GET /zones/:id': { ...zone, playing: { title: 'On the device' } },
      'PATCH /zones/:id': zone,
      'PATCH /playlists/:id': { _id: 'p1', tracks: [] },
      'GET /next': [{ _id: 't1' }],
      ...answers,
    },
    state: {
      zones: { zones: [zone], currentZone: zone },
      player: { ...initialState, playing: true, remoteDeviceMode: true, duration: 200 },
    },
    playerReducer: playerSlice.reducer,
  });
  const commands = () => page.sentTo('POST /zones/:id/command').map(({ body }) => body);
  // `player` is a function because the store replaces its state object on each change; a value
  // read once would go stale.
  return { ...page, commands, player: () => page.store.getState().player };
}

beforeEach(() => {
  for (const name of ['error', 'warn'] as const) vi.spyOn(console, name).mockImplementation(() => {});
  vi.spyOn(toasts, 'showDeviceCommandError').mockImplementation(() => {});
  vi.spyOn(toasts, 'showDeviceCommandSuccess').mockImplementation(() => {});
  vi.spyOn(toasts, 'showWarningToast').mockImplementation(() => {});
  // Guards and the last device status are kept outside the store, so a new store doesn't reset
  // them. A guard left over from the previous test would make this one ignore reports that
  // contradict an old command.
  endRemoteCommandGuards();
  forgetDeviceStatus('d1');
});
afterEach(() => vi.restoreAllMocks());

it('shows a pause at once, and undoes it if the device refuses', async () => {
  const { store, player } = openDevice({ 'POST /zones/:id/command': { success: false } });
  const pause = store.dispatch(playerActions.setPause());
  // Read before the await: the pause must be visible in the same tick as the click, while the
  // refusal can't have arrived yet.
  expect(player().playing).toBe(false);
  await pause;
  expect(player().playing).toBe(true);
  expect(toasts.showDeviceCommandError).toHaveBeenCalledOnce();
});

// Volumes are sent in percent, so 0.5 goes out as 50 and is accepted, while 0.9 goes out as 90 and
// is refused. The rollback must lead to 0.5, the last accepted volume.
it('after a refused volume the previous one is shown, and the next report of the device counts at once', async () => {
  const { store, player } = openDevice({
    'POST /zones/:id/command': ({ body }) => ({ success: !JSON.stringify(body).includes('90') }),
    'GET /zones/:id/device-status': () => statusAt(10),
  });
  await store.dispatch(playerActions.setVolume({ volume: 0.5 }));
  await store.dispatch(playerActions.setVolume({ volume: 0.9 }));
  expect(player().volume).toBe(0.5);
  await store.dispatch(createDevicePoll('d1')(() => true));
  // The status reports 70, shown as 0.7. No time passes between the refusal and this poll, so a
  // guard left by the refused command would show here as 0.5.
  expect(player().volume).toBe(0.7);
});

it('after a refused unmute the device is still shown as muted, and its volume is remembered', async () => {
  const { store, player, commands } = openDevice({ 'POST /zones/:id/command': { success: false } });
  // The `apply` actions change only the state of the page: the list of commands below holds
  // nothing from these two lines.
  store.dispatch(playerActions.applyVolume({ volume: 0.456 }));
  store.dispatch(playerActions.applyToggleMute());
  await store.dispatch(playerActions.toggleMute());
  // 0.456 is 45.6 percent and is sent as the whole number 46. The remembered volume stays at the
  // exact 0.456, so rounding doesn't creep into it when the unmute is undone.
  expect(commands()).toEqual([{ type: 'set_volume', params: { volume: 46 } }]);
  expect(player()).toMatchObject({ muted: true, volume: 0, lastNonZeroVolume: 0.456 });
});

it('a device stays paused if the user pauses while other music is starting', async () => {
  const { store, player, commands } = openDevice();
  // Not awaited, so that the pause falls into the running start. Its command goes out before the
  // refresh, and the start must then leave out its usual `resume`.
  const begun = store.dispatch(playerActions.startPlayingContext(start));
  await store.dispatch(playerActions.setPause());
  await begun;
  // The second pause is needed because the device may start the new music by itself.
  expect(commands().map(command => (command as { type: string }).type)).toEqual(['pause', refresh, 'pause']);
  expect(player().playing).toBe(false);
});

it('after a zone with a device, the page has its own volume again, even if it was muted', () => {
  const { store, player } = openDevice();
  const { setRemoteDeviceMode, applyVolume, applyToggleMute } = playerActions;
  // `openDevice` begins in device mode. Leaving it first makes the next volume and the mute belong
  // to the page itself.
  store.dispatch(setRemoteDeviceMode(false));
  store.dispatch(applyVolume({ volume: 0.3 }));
  store.dispatch(applyToggleMute());
  store.dispatch(setRemoteDeviceMode(true));
  // This is the volume of the device. It must replace neither the page's mute nor the 0.3 that the
  // last line expects after unmuting.
  store.dispatch(applyVolume({ volume: 1 }));
  store.dispatch(setRemoteDeviceMode(false));
  expect(player()).toMatchObject({ muted: true, volume: 0 });
  store.dispatch(applyToggleMute());
  expect(player().volume).toBe(0.3);
});

it('sends no commands that the device does not support, and none while it is offline', async () => {
  const devodozu = openDevice({}, 'devodozu');
  await devodozu.store.dispatch(playerActions.setPause());
  await devodozu.store.dispatch(playerActions.nextTrack());
  // An unsupported command must leave no trace: the player goes on playing, and Next doesn't leave
  // it loading.
  expect(devodozu.player()).toMatchObject({ playing: true, loading: false });
  const offline = openDevice();
  offline.store.dispatch(playerActions.setRemoteDeviceOnlineForZone({ zoneId: 'd1', online: false }));
  await offline.store.dispatch(playerActions.setVolume({ volume: 0.1 }));
  // Both lists of commands must be empty, so the array holds just the volume of the offline
  // player, still the initial 0.5 and not the 0.1 asked for.
  expect([...devodozu.commands(), ...offline.commands(), offline.player().volume]).toEqual([0.5]);
});

/**
 * Tests further up use this as well. That works because their callbacks run after the whole module
 * has been evaluated.
 */
const start = { mediaToPlay: { type: 'playlist', id: 'p1' } as const, index: 2 };
/**
 * Has to stay above the tables of `it.each`, which read it while the module loads; below them it
 * would throw a ReferenceError.
 */
const refresh = 'refresh_content';

// The rows show where a start ends. If the zone's new media can't be saved, no command follows. If
// the refresh is refused, `resume` isn't sent. The success toast appears just for the devodozu,
// which gets no `resume`.
it.each([
  { brand: 'dudezid', answers: {}, sent: [refresh, 'resume'], succeeded: 0, failed: 0 },
  { brand: 'devodozu', answers: {}, sent: [refresh], succeeded: 1, failed: 0 },
  { brand: 'devodozu', answers: { 'PATCH /zones/:id': refuse(500) }, sent: [], succeeded: 0, failed: 1 },
  {
    brand: 'dudezid',
    answers: { 'POST /zones/:id/command': { success: false } },
    sent: [refresh],
    succeeded: 0,
    failed: 1,
  },
])('starting a playlist on a $brand sends $sent', async ({ brand, answers, sent, succeeded, failed }) => {
  const { store, player, commands, sentTo } = openDevice(answers, brand);
  await store.dispatch(playerActions.startPlayingContext(start));
  // Holds for each row, also for the one where saving the zone fails.
  expect(sentTo('PATCH /playlists/:id')[0]?.body).toEqual({ index: 2 });
  expect(commands()).toEqual(sent.map(type => ({ type, params: {} })));
  expect(toasts.showDeviceCommandSuccess).toHaveBeenCalledTimes(succeeded);
  expect(toasts.showDeviceCommandError).toHaveBeenCalledTimes(failed);
  expect(player()).toMatchObject({ playing: true, loading: false });
  // This title comes from the answer to `GET /zones/:id`, so finding it proves that the zone's
  // record was read during the start.
  expect(player().currentTrack?.title).toBe(failed ? undefined : 'On the device');
});

// The user clicks track b, which the page knows at index 1. In the moved list index 1 is track a,
// so b is heard only if index 2 has been saved before the first command.
it.each([
  { what: 'at its known position', list: { tracks: ['a', 'b', 'c'] }, heard: 'b' },
  { what: 'that another computer has moved', list: { tracks: ['c', 'a', 'b'] }, heard: 'b' },
  { what: 'of a shuffled playlist', list: { tracks: ['a', 'b', 'c'], shuffle: true }, heard: 'any' },
  { what: 'that another computer has removed', list: { tracks: ['a', 'c'] }, heard: undefined },
])('after a click on a track $what, the device plays: $heard', async ({ list, heard }) => {
  // Plays the part of the service's record: a PATCH changes it, and the device reads it when a
  // command arrives.
  const playlist = { _id: 'p1', index: 0, shuffle: false, ...list };
  let onDevice: string | undefined;
  const { store } = openDevice({
    'PATCH /playlists/:id': async ({ body }) => {
      // The delay exposes a command that doesn't wait for the save: the device would still find
      // index 0 and play the first track.
      await new Promise(resolve => setTimeout(resolve, 5));
      return Object.assign(playlist, body);
    },
    'POST /zones/:id/command': () => {
      // `??=` keeps what the first command made the device play, so a later command can't hide a
      // wrong start. Without a command it stays undefined, as expected for the removed track.
      onDevice ??= playlist.shuffle ? 'any' : playlist.tracks[playlist.index];
      return { success: true };
    },
  });
  const track = normalizeTrack({ id: 'b' });
  await store.dispatch(playerActions.startPlayingContext({ ...start, track, index: 1 }));
  expect(onDevice).toBe(heard);
  // The start may not switch shuffle off to get the clicked track played; the user is warned
  // instead.
  expect(playlist.shuffle).toBe(list.shuffle ?? false);
  expect(toasts.showWarningToast).toHaveBeenCalledTimes(heard === 'b' ? 0 : 1);
});

// In the refuse(500) row above, other media couldn't be saved and no command followed. Here the
// zone already has station s1, and a 403 for it stops neither the refresh nor the resume.
it.each([
  { answer: 'accepts', patch: {} },
  { answer: 'refuses', patch: refuse(403) },
])(
  'a device starts the media again that its zone already has, even if the service $answer them',
  async ({ patch }) => {
    const { store, commands, sentTo } = openDevice({ 'PATCH /zones/:id': patch });
    const { mediaToPlay } = zoneWith('dudezid');
    await store.dispatch(playerActions.startPlayingContext({ mediaToPlay }));
    expect(sentTo('PATCH /zones/:id').map(({ body }) => body)).toEqual([{ mediaToPlay }]);
    expect(commands()).toMatchObject([{ type: refresh }, { type: 'resume' }]);
  },
);

it('the index of a shuffled playlist is saved once, even if the response is empty', async () => {
  const { store, sentTo } = openDevice({ 'PATCH /playlists/:id': undefined });
  const playlist = normalizePlaylist({ id: 'p1', shuffle: true, tracks: ['a', 'b', 'c'] });
  // With the playlist in the store, the page knows about the shuffle before it saves. The empty
  // response couldn't tell it.
  store.dispatch(playlistActions.setPlaylist({ playlist }));
  const track = normalizeTrack({ id: 'b' });
  await store.dispatch(playerActions.startPlayingContext({ ...start, track, index: 1 }));
  // The clicked index 1 means nothing in a shuffled list, so 0 is sent. An empty response must not
  // lead to a second save.
  expect(sentTo('PATCH /playlists/:id').map(({ body }) => body)).toEqual([{ index: 0 }]);
  expect(toasts.showWarningToast).toHaveBeenCalledOnce();
});

it('a device gets another start before it has confirmed the first', async () => {
  const heard: unknown[] = [];
  let index: unknown;
  const { store } = openDevice({
    'PATCH /playlists/:id': ({ body }) => {
      ({ index } = body as { index: number });
      return { _id: 'p1', tracks: ['a', 'b', 'c'] };
    },
    'POST /zones/:id/command': () => {
      heard.push(index);
      // Never settles, so the first start stays unconfirmed. The second has to reach the device
      // without waiting for it.
      return new Promise(() => {});
    },
  });
  for (const place of [1, 2]) {
    // Awaiting the start would hang the test, because its command gets no answer. `waitFor`
    // instead repeats its check until the device has heard the command with this index.
    void store.dispatch(playerActions.startPlayingContext({ ...start, index: place }));
    await vi.waitFor(() => expect(heard.at(-1)).toBe(place));
  }
});

it('a device whose schedule is between two slots is shown as paused, and the user is told', async () => {
  const { store, player, sentTo } = openDevice({ 'GET /timeslots/calendar/:id': [] });
  // Loads an empty calendar into the store first, which is how the start can tell that no slot is
  // running now.
  await store.dispatch(refreshTimeslots('c1'));
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'schedule', id: 'c1' } }));
  expect(player().playing).toBe(false);
  expect(toasts.showWarningToast).toHaveBeenCalledOnce();
  // With nothing to play, no next tracks are requested either.
  expect(sentTo('GET /next')).toEqual([]);
});

it('after an outage nothing is sent again for a zone with a device', async () => {
  let answer: object = zoneWith('dudezid');
  // A function, so that each request gets the current `answer`: first a success, then the 503 of
  // the outage.
  const { store, requests } = openDevice({ 'PATCH /zones/:id': () => answer });
  await store.dispatch(playerActions.startPlayingContext(start));
  answer = refuse(503);
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's2' } }));
  const settle = () => new Promise(resolve => setTimeout(resolve, 10));
  // Lets requests that have already begun reach the list before it is counted; otherwise they
  // would look like requests of the sync.
  await settle();
  const count = requests.length;
  void store.dispatch(syncAfterOutage());
  await settle();
  expect(requests.slice(count)).toEqual([]);
  // Another start ends the pending retries.
  answer = zoneWith('dudezid');
  await store.dispatch(playerActions.startPlayingContext(start));
});

it('a device is shown as playing before it has reported its track', async () => {
  const { store, player } = openDevice({ 'GET /zones/:id': zoneWith('dudezid') });
  // `openDevice` starts with a playing player. After this pause, `playing: true` can only come
  // from the start.
  store.dispatch(playerActions.applyPause());
  await store.dispatch(playerActions.startPlayingContext(start));
  expect(player()).toMatchObject({ playing: true, currentTrack: null });
});

it('a list of tracks does not start on a device, and the player stays as it is', async () => {
  const { store, player, requests } = openDevice();
  const before = player();
  await store.dispatch(playerActions.startPlayingContext({ songs: [] }));
  // Compares the object itself, not its content: even a loading flag that was set and cleared
  // again would have produced a new object.
  expect(player()).toBe(before);
  expect(requests).toEqual([]);
  expect(toasts.showWarningToast).toHaveBeenCalledOnce();
});

/**
 * A report with the position in milliseconds and the volume in percent: `statusAt(10)` is shown as
 * 10 seconds at 0.7. The `fields` replace whole top-level entries, so a test that passes `playing`
 * also drops the metadata.
 */
const statusAt = (seconds: number, fields: DeviceStatus = {}): DeviceStatus => ({
  online: true,
  state: 'playing',
  playing: {
    title: 'Tide',
    source: 'dudezid',
    metadata: { title: 'Tide', duration: 200, durationMs: 200_000, positionMs: seconds * 1000, volume: 70 },
  },
  ...fields,
});

it('shows what the device reports, except small differences of position and changes of track', async () => {
  let status = statusAt(10);
  const { store, player } = openDevice({ 'GET /zones/:id/device-status': () => status });
  const poll = createDevicePoll('d1');
  const ask = async (next: DeviceStatus) => {
    status = next;
    // Without this, a poll that follows so quickly could take the kept status instead of
    // requesting the next one.
    forgetDeviceStatus('d1');
    await store.dispatch(poll(() => true));
    return player();
  };
  expect(await ask(statusAt(10))).toMatchObject({ currentTime: 10, volume: 0.7, playing: true });
  // Differences are measured from the shown position. At 10, a report of 10.3 is ignored, which
  // avoids small jumps, while 10.5 in the next line is applied.
  expect((await ask(statusAt(10.3))).currentTime).toBe(10);
  expect((await ask(statusAt(10.5))).currentTime).toBe(10.5);
  // During a change of track the reported position 0 isn't applied; the old one stays until the
  // device is playing again.
  expect(await ask(statusAt(0, { state: 'transitioning' }))).toMatchObject({
    currentTime: 10.5,
    remoteDeviceTransitioning: true,
  });
  // A device reports no track between two slots of a schedule.
  expect((await ask({ online: true, state: 'stopped' })).playing).toBe(false);
  expect((await ask(statusAt(10))).playing).toBe(true);
  // Acts as if the user had just pressed play: the report of a pause in the next line contradicts
  // that and is taken as late.
  startRemoteCommandGuard('playing');
  expect((await ask(statusAt(20, { state: 'paused' }))).playing).toBe(true);
  // Being offline outweighs both the guard and the reported state 'playing'.
  expect(await ask(statusAt(21, { online: false }))).toMatchObject({
    playing: false,
    remoteDeviceOnlineByZoneId: { d1: false },
  });
});

it('a paused device plays after Next, unless it refuses', async () => {
  let success = true;
  const { store, player } = openDevice({ 'POST /zones/:id/command': () => ({ success }) });
  await store.dispatch(playerActions.setPause());
  await store.dispatch(playerActions.nextTrack());
  expect(player().playing).toBe(true);
  await store.dispatch(playerActions.setPause());
  // Changed after the second pause, so that Next alone is refused. The player must then return to
  // paused and end the transition it had begun to show.
  success = false;
  await store.dispatch(playerActions.nextTrack());
  expect(player()).toMatchObject({ playing: false, remoteDeviceTransitioning: false });
});

it('changes by another computer are shown as soon as the device has followed the last command from here', async () => {
  // Replaces just the clock of `performance`. Timers stay real, so the answers of the test store
  // still arrive without the test moving them on.
  vi.useFakeTimers({ toFake: ['performance'] });
  onTestFinished(() => void vi.useRealTimers());
  endRemoteCommandGuards();
  let status = statusAt(10);
  const { store, player } = openDevice({ 'GET /zones/:id/device-status': () => status });
  const poll = createDevicePoll('d1');
  const ask = async (next: DeviceStatus) => {
    status = next;
    // Makes the kept status old enough to be requested again, and moves on the clock of the guards
    // too.
    vi.advanceTimersByTime(1_500);
    await store.dispatch(poll(() => true));
    return player().playing;
  };
  expect(await ask(statusAt(10))).toBe(true);
  await store.dispatch(playerActions.setPause());
  // The device still reports the state from before the command, so the pause stays. Its first
  // 'paused' report, in the next line, confirms the command; after that 'playing' is news from
  // elsewhere and is shown.
  expect(await ask(statusAt(10))).toBe(false);
  expect(await ask(statusAt(10, { state: 'paused' }))).toBe(false);
  expect(await ask(statusAt(11))).toBe(true);
  await store.dispatch(playerActions.setPause());
  // The pause was never confirmed, but the new title shows that the device has moved on, so its
  // 'playing' counts at once.
  expect(await ask(statusAt(0, { playing: { title: 'Skipped to', source: 'dudezid' } }))).toBe(true);
});

it('a device that the service does not know is offline, whatever the record of its zone says', async () => {
  const { store, player } = openDevice({ 'GET /zones/:id/device-status': refuse(404) });
  await store.dispatch(createDevicePoll('d1')(() => true));
  // The zone's record still says `online: true`; the 404 of the status request has to win.
  expect(selectLockReason(store.getState())).toBe('offline');
  expect(player().playing).toBe(false);
});

it('a device that is offline does not disable the buttons of the next zone', async () => {
  const { store } = openDevice({
    'GET /zones/:id/device-status': { online: false, playing: { source: 'dudezid' } },
  });
  await store.dispatch(createDevicePoll('d1')(() => true));
  expect(arePlaybackControlsLocked(store.getState())).toBe(true);
  const next = { ...zoneWith('dudezid'), id: 'd2', playing: { title: 'Next door', source: 'dudezid' } };
  store.dispatch(currentZoneChosen(next));
  // Not awaited: the buttons must be usable as soon as the next zone is chosen, before its music
  // has loaded.
  void store.dispatch(playerActions.initializePlayerFromZone(next));
  expect(arePlaybackControlsLocked(store.getState())).toBe(false);
});

it('requests the status of the device again after a start, and shows its new track', async () => {
  let title = 'Before';
  const { store, player } = openDevice({
    'GET /zones/:id/device-status': () => ({ ...statusAt(10), playing: { title, source: 'dudezid' } }),
    'GET /zones/:id': () => ({ ...zoneWith('dudezid'), playing: { title } }),
  });
  const poll = createDevicePoll('d1');
  await store.dispatch(poll(() => true));
  title = 'After';
  await store.dispatch(playerActions.startPlayingContext(start));
  // No time passes and nothing is forgotten by hand since the first poll. Were its status still in
  // use, the title would go back to 'Before'.
  await store.dispatch(poll(() => true));
  expect(player().currentTrack?.title).toBe('After');
});

// A 404 counts as offline at once and ends the polling. A 502 may pass, so the state stays unknown
// after two failures and becomes offline with the third, while polling goes on.
it.each([
  { status: 404, goesOn: false, shown: false, times: 1 },
  { status: 502, goesOn: true, shown: undefined, times: 2 },
  { status: 502, goesOn: true, shown: false, times: 3 },
])(
  'a device whose status failed $times times with $status is online: $shown',
  async ({ status, ...then }) => {
    const { store, player, sentTo } = openDevice({ 'GET /zones/:id/device-status': refuse(status) });
    const poll = createDevicePoll('d1');
    for (let time = 0; time < then.times; time += 1)
      expect(await store.dispatch(poll(() => true))).toBe(then.goesOn);
    expect(player().remoteDeviceOnlineByZoneId.d1).toBe(then.shown);
    expect(player().currentTrack?.title).toBe('On the device');
    // Until the device has reported its state or counts as offline, each poll also loads the zone's record.
    if (then.goesOn) await store.dispatch(poll(() => true));
    // With 404 the single poll loads the record once. Two 502s and the extra poll make three
    // loads. After three 502s the device counts as offline, so the fourth poll adds none.
    expect(sentTo('GET /zones/:id')).toHaveLength(Math.min(then.times + 1, status === 404 ? 1 : 3));
  },
);
