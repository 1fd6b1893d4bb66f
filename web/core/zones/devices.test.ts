// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { type Answers, createTestStore, noAnswer, refuse } from '../store/testStore';
import { getZoneDeviceCapabilities, getZoneDeviceKind } from './deviceCapabilities';
import { toRemoteCrossfade } from './deviceRules';
import { fetchDeviceStatus, invalidateDeviceStatus } from './deviceStatus';
import { trackFromDevicePlaying } from './deviceTracks';
import { mergeDeviceStatus, withStreamingState } from './zoneRules';
import type { Zone, ZonePlaying } from './zoneTypes';

const MINUTE_MS = 60_000;
/**
 * A fixed time, passed to the rules as their current time and used as the start of the fake clock.
 * The results don't depend on when the tests run.
 */
const now = Date.parse('2026-03-01T12:00:00Z');
const minutesAgo = (minutes: number) => new Date(now - minutes * MINUTE_MS).toISOString();

const plainZone: Zone = { _id: 'z', id: 'z', name: '', active: true, isStreaming: false };

describe('a zone', () => {
  // The first four cases lie just before and after the age at which a start no longer counts:
  // between 29 and 31 minutes for `web`, between 89 and 91 for `sonos`. The others show that being
  // offline or paused outweighs a recent start, that a transition still counts as streaming, and
  // that an unreadable date doesn't.
  it.each([
    { started: minutesAgo(29), source: 'web', isStreaming: true },
    { started: minutesAgo(31), source: 'web', isStreaming: false },
    { started: minutesAgo(89), source: 'sonos', isStreaming: true },
    { started: minutesAgo(91), source: 'sonos', isStreaming: false },
    { started: minutesAgo(1), source: 'web', online: false, isStreaming: false },
    { started: minutesAgo(1), source: 'dudezid', metadata: { state: 'paused' }, isStreaming: false },
    { started: minutesAgo(1), source: 'dudezid', metadata: { state: 'transitioning' }, isStreaming: true },
    { started: 'yesterday', source: 'web', isStreaming: false },
  ])(
    'of $source started $started, online $online, $metadata: streaming $isStreaming',
    ({ isStreaming, online, ...playing }) => {
      // `online` belongs to the zone and not to `playing`, so it is split off above.
      expect(withStreamingState({ online, playing }, now).isStreaming).toBe(isStreaming);
    },
  );

  it('shows what its device reports, and drops the details of the former track', () => {
    const metadata = { durationMs: 1000, state: 'playing' };
    const zone: Zone = {
      ...plainZone,
      playing: { track: 'a', title: 'A', started: minutesAgo(1), metadata },
    };
    const merge = (playing?: ZonePlaying, state = 'playing') =>
      mergeDeviceStatus(zone, { online: true, state, playing }, now);
    // The report only names the same track, so its title, start and metadata are kept.
    expect(merge({ track: 'a' }).playing).toEqual(zone.playing);
    // For another track, the old `durationMs` must go, or it would be taken for the length of the
    // new one. The start time stays, as the report has none.
    expect(merge({ track: 'b', title: 'B' }).playing).toEqual({
      track: 'b',
      title: 'B',
      started: minutesAgo(1),
      metadata: { state: 'playing' },
    });
    // During a transition the former track stays, although the report already names the next one.
    expect(merge({ track: 'b' }, 'transitioning')).toMatchObject({ online: true, playing: zone.playing });
    expect(merge({ track: 'a' }).isStreaming).toBe(true);
    expect(merge(undefined, 'stopped').isStreaming).toBe(false);
  });
});

// The first case has a `durationMs`, so its metadata isn't a track: the title comes from
// `playing`, and 2500 ms become 2.5 s. In the second, the id in the metadata wins over `track`.
// The third has no title but an artwork, which is enough for a track, and `track` replaces the
// title in its id.
it.each([
  {
    name: 'a live device without ids',
    playing: { title: 'Song', started: 'T', metadata: { durationMs: 2500 } },
    track: { id: 'device:Song:T', title: 'Song', duration: 2.5, file: '' },
  },
  {
    name: 'a track that this page has reported',
    playing: {
      track: 'x',
      metadata: { id: 't', title: 'Song (Instrumental)', url: 'u', date: 1999, duration: 7 },
    },
    track: { id: 't', file: 'u', releaseYear: 1999, duration: 7, isInstrumental: true },
  },
  {
    name: 'an incomplete track',
    playing: { started: 'T', artistName: 'Band', metadata: { positionMs: 1, artwork: 'c' } },
    track: { id: 'device:track:T', title: '', artistName: 'Band', coverImage: 'c' },
  },
])('shows $name', ({ playing, track }) => {
  expect(trackFromDevicePlaying(playing)).toMatchObject(track);
});

// The cases follow the order of the checks: a known brand in any case, then the source, then live
// progress. If none of them decides, the device is a `devodozu`, which can't pause.
it.each([
  { brand: 'DUDEZID', kind: 'dudezid', canPause: true },
  { brand: 'other', kind: 'devodozu', canPause: false },
  { brand: 'other', source: 'dudezid', kind: 'dudezid', canPause: true },
  { brand: 'other', hasLiveProgress: true, kind: 'dudezid', canPause: true },
])(
  'a device of brand $brand, source $source, live $hasLiveProgress is a $kind',
  ({ brand, source, hasLiveProgress, kind, canPause }) => {
    const zone: Zone = { ...plainZone, device: { brand }, playing: { source } };
    expect(getZoneDeviceKind(zone, hasLiveProgress)).toBe(kind);
    expect(getZoneDeviceCapabilities(zone, hasLiveProgress)?.commands.includes('pause')).toBe(canPause);
  },
);

// Too short a value isn't raised to the minimum of 3 but replaced by the default of 6, as is a
// missing one. Too long a value is cut to 12, and 3.6 is rounded to 4.
it.each([
  { seconds: 2, sent: 6 },
  { seconds: undefined, sent: 6 },
  { seconds: 20, sent: 12 },
  { seconds: 3.6, sent: 4 },
])('sends a crossfade of $seconds s as $sent s', ({ seconds, sent }) => {
  expect(toRemoteCrossfade({ enabled: true, crossFadeDuration: seconds })).toEqual({
    enabled: true,
    durationS: sent,
  });
});

describe('the status of a device', () => {
  let zoneId = '';
  beforeEach(() => {
    // Only the clocks are faked. Real timers and promises keep running, so requests can finish
    // without advancing the time.
    vi.useFakeTimers({ toFake: ['Date', 'performance'], now });
    // A new id for each test, because the module remembers the status of zones.
    zoneId = `zone-${Math.random()}`;
    // Vitest runs the returned function after each test.
    return () => vi.useRealTimers();
  });

  // Turns a failure into a value, so that loops and `Promise.all` go on after it.
  const ask = async () => {
    try {
      return await fetchDeviceStatus(zoneId);
    } catch {
      return 'failed';
    }
  };
  // Returns a function and not a number, because the requests are counted later.
  const open = (answer: Answers[string]) => {
    const { sentTo } = createTestStore({ answers: { 'GET /zones/:id/device-status': answer } });
    return () => sentTo('GET /zones/:id/device-status').length;
  };

  it('is requested once for several components, and again after a command', async () => {
    let state = 'playing';
    const countRequests = open(() => ({ state }));
    await Promise.all([ask(), ask()]);
    // The response is 1000 ms old, less than the 1200 ms for which it is shared, so no request
    // follows.
    vi.advanceTimersByTime(1000);
    await ask();
    expect(countRequests()).toBe(1);
    // Now it is 1300 ms old, so the next call needs a request.
    vi.advanceTimersByTime(300);
    // The computer's clock may be corrected meanwhile.
    vi.setSystemTime(now - MINUTE_MS);
    // This request is outdated before its response arrives. `early` therefore discards it and
    // shares the one request of the two later calls: one before, one discarded and one shared make
    // three.
    const early = ask();
    invalidateDeviceStatus(zoneId);
    state = 'paused';
    const paused = { state: 'paused' };
    expect(await Promise.all([early, ask(), ask()])).toEqual([paused, paused, paused]);
    expect(countRequests()).toBe(3);
  });

  // A 404 blocks all further requests without a time limit. The other failures need three in a
  // row, then the fourth and fifth call are answered without a request. The pause lasts exactly
  // one minute, so the call after it is sent.
  it.each([
    { failure: refuse(404), name: 'no live device', requests: 1, afterMinute: 1 },
    { failure: refuse(502), name: 'an unreachable device', requests: 3, afterMinute: 4 },
    { failure: noAnswer, name: 'no network', requests: 3, afterMinute: 4 },
  ])(
    'with $name is requested $requests times at first, and $afterMinute times a minute later',
    async ({ failure, requests, afterMinute }) => {
      const countRequests = open(failure);
      for (let time = 0; time < 5; time += 1) expect(await ask()).toBe('failed');
      expect(countRequests()).toBe(requests);
      vi.advanceTimersByTime(MINUTE_MS);
      await ask();
      expect(countRequests()).toBe(afterMinute);
    },
  );

  it('stays the same while only single requests fail', async () => {
    let asked = 0;
    // Only the first request succeeds.
    open(() => ((asked += 1) === 1 ? { state: 'playing' } : refuse(502)));
    const seen = [];
    for (let time = 0; time < 4; time += 1) {
      seen.push(await ask());
      // Longer than a response is shared, so each round sends a request. The first two failures
      // are covered by the last known status, the third is not.
      vi.advanceTimersByTime(2_000);
    }
    expect(seen).toEqual([{ state: 'playing' }, { state: 'playing' }, { state: 'playing' }, 'failed']);
  });

  it.each([
    { failure: refuse(502), name: 'an unreachable device', requests: 4 },
    { failure: noAnswer, name: 'no network', requests: 4 },
    { failure: refuse(404), name: 'no live device', requests: 1 },
  ])('with $name was requested $requests times after the network is back', async ({ failure, requests }) => {
    const countRequests = open(failure);
    for (let time = 0; time < 4; time += 1) await ask();
    // Ends the pause after three failures, so the next call sends the fourth request. A 404 stays
    // final, because a working network doesn't give the zone a live device.
    dispatchEvent(new Event('online'));
    await ask();
    expect(countRequests()).toBe(requests);
  });
});
