// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, it, onTestFinished, vi } from 'vitest';
import { userLeft } from '../../core/auth/authActions';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { setServiceUnreachable } from '../../core/service/network';
import {
  createTestStore,
  noAnswer,
  refuse,
  type Answers,
  type FakeRequest,
} from '../../core/store/testStore';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import { currentZoneChosen } from '../../core/zones/zonesActions';
import type { Zone } from '../../core/zones/zoneTypes';
import { playerActions } from '../state/playerActions';
import { playerSlice } from '../state/playerSlice';
import type { PlayerState } from '../state/playerTypes';
import { startQueueEffects } from '../queue/queueEffects';
import { toQueued } from '../queue/queuedTracks';
import { useScheduleSlots } from './useScheduleSlots';

const schedule = { type: 'schedule', id: 'week' } as const;
const zone: Zone = {
  _id: 'z',
  id: 'z',
  name: 'Bar',
  active: true,
  isStreaming: false,
  mediaToPlay: schedule,
};

/**
 * `start` and `end` are "HH:MM" with leading zeros, because `serve` compares them as strings.
 */
type Slot = { music: string; start: string; end: string; playlist?: boolean };

/**
 * `music` serves as the id of the slot and of its media. Either `station` or `playlist` is set,
 * the other is null.
 */
const toSlot = ({ music, start, end, playlist = false }: Slot) => ({
  id: music,
  station: playlist ? null : music,
  playlist: playlist ? music : null,
  days: ['monday'],
  timeSlot: { start: { hour: `${start}:00` }, end: { hour: `${end}:00` } },
});

/**
 * Breakfast and lunch meet at 11:00, so one slot replaces another there. From 14:00 to 18:00 there
 * is a gap in which nothing is planned.
 */
const DAY: Slot[] = [
  { music: 'breakfast', start: '08:00', end: '11:00' },
  { music: 'lunch', start: '11:00', end: '14:00' },
  { music: 'evening', start: '18:00', end: '22:00' },
];

/** A time on a Monday, in UTC. */
const at = (time: string) => new Date(`2026-03-30T${time}Z`);

/**
 * Builds a store with a fake service, starts the queue effects and mounts the hook. `answers` and
 * `player` are spread last, so a test can replace single defaults, for example `mediaToPlay: null`
 * for a page on which nothing has been started yet.
 */
function openShop({
  now,
  slots = DAY,
  answers = {},
  player = {},
  playlists = [],
  zone: currentZone = zone,
}: {
  now: string;
  zone?: Zone;
  slots?: Slot[];
  answers?: Answers;
  player?: Partial<PlayerState>;
  playlists?: Playlist[];
}) {
  // Comes first, so that the store, the effects and the hook get the faked timers and date.
  vi.useFakeTimers({ now: at(now) });
  // Keeps the ids of different responses apart: the first one for breakfast has the tracks 4 to 6,
  // the second one 7 to 9.
  let served = 0;
  const serve = () => {
    const time = new Date().toISOString().slice(11, 16);
    // The end is exclusive: at 11:00 breakfast no longer matches and lunch does.
    const slot = slots.find(({ start, end }) => time >= start && time < end);
    served += 3;
    return slot ? [1, 2, 3].map(n => ({ _id: `${slot.music} ${served + n}` })) : [];
  };
  const service = createTestStore({
    answers: {
      'GET /timeslots/calendar/week': slots.map(toSlot),
      'GET /next': serve,
      'PATCH /playlists/:id': {},
      'PATCH /zones/:id': {},
      'POST /zones/:id/playing': {},
      ...answers,
    },
    state: {
      auth: { user: { email: '', role: 'location', timezone: 'UTC' } },
      zones: { zones: [currentZone], currentZone },
      player: { mediaToPlay: schedule, ...player },
      yourLibrary: { myPlaylists: playlists },
    },
    playerReducer: playerSlice.reducer,
  });
  const { store, listen } = service;
  startQueueEffects(listen);
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  renderHook(useScheduleSlots, { wrapper });
  // Ends pending retries: they would send requests during the next test.
  onTestFinished(async () => {
    store.dispatch(userLeft());
    // Must run before the real timers return, since only the faked clock can bring the remaining
    // timers to their end.
    await vi.advanceTimersByTimeAsync(20_000);
    vi.useRealTimers();
  });
  // Sums up the player by the first word of each track id, without duplicates in the queue.
  // "breakfast 4" followed by "breakfast 5" and "breakfast 6" reads "plays breakfast, then
  // breakfast". "plays nothing" means that the player is on but has no track, which is how waiting
  // for a slot looks.
  const read = () => {
    const { currentTrack, queue, playing } = store.getState().player;
    const names = [...new Set(queue.map(({ id }) => id.split(' ')[0]))];
    return `${playing ? 'plays' : 'paused'} ${currentTrack?.id.split(' ')[0] ?? 'nothing'}, then ${names.join()}`;
  };
  // `act` applies the React updates that the timers cause, and the async variant lets promises
  // settle between timers.
  const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));
  return {
    ...service,
    read,
    pass,
    /** Skips the hours in between, except for the last ten seconds. */
    async goTo(time: string) {
      // Setting the time fires no timers. The ten seconds after it do, so the hook's check every
      // second sees a slot begin if its start lies within them. For 08:00:05 they run from
      // 07:59:55.
      vi.setSystemTime(at(time).getTime() - 10_000);
      await pass(10);
      return read();
    },
    async press(action: Parameters<typeof store.dispatch>[0]) {
      store.dispatch(action);
      await pass(0.1);
      return read();
    },
    // Calls `press` through `this`, so it has to be called on the returned object.
    endTrack() {
      return this.press(playerActions.moveOnFrom(store.getState().player.currentTrack));
    },
  };
}

it('a day plays as planned, and nothing between its slots', async () => {
  const shop = openShop({ now: '07:50:00', player: { mediaToPlay: null } });
  expect(await shop.press(playerActions.startPlayingContext({ mediaToPlay: schedule }))).toBe(
    'plays nothing, then ',
  );
  expect(await shop.goTo('07:59:59')).toBe('plays nothing, then ');
  expect(await shop.goTo('08:00:05')).toBe('plays breakfast, then breakfast');
  await shop.press(playerActions.addTrackToQueue({ track: normalizeTrack({ id: 'wish' }) }));
  // The slot change replaces only what the service has chosen. The current track plays to its end,
  // and the wish keeps its place before the new music.
  expect(await shop.goTo('11:00:05')).toBe('plays breakfast, then wish,lunch');
  await shop.endTrack();
  expect(await shop.endTrack()).toBe('plays lunch, then lunch');
  // Lunch has ended, so its queued tracks are gone, but the current one may finish.
  expect(await shop.goTo('14:00:05')).toBe('plays lunch, then ');
  expect(await shop.endTrack()).toBe('plays nothing, then ');
  expect(await shop.goTo('17:59:59')).toBe('plays nothing, then ');
  expect(await shop.goTo('18:00:05')).toBe('plays evening, then evening');
});

it('a schedule still waits for its next slot after the user has looked at another zone', async () => {
  const shop = openShop({ now: '15:00:00', player: { mediaToPlay: null } });
  // Switches the zone as a user would: first the chosen zone changes, then the player is set up
  // from that zone's record.
  const look = async (chosen: Zone) => {
    shop.store.dispatch(currentZoneChosen(chosen));
    return shop.press(playerActions.initializePlayerFromZone(chosen));
  };
  await look(zone);
  await shop.press(playerActions.resumePlaying());
  const playing = { metadata: { id: 'old', title: 'Old' } };
  expect(await look({ ...zone, id: 'terrace' })).toBe('paused nothing, then ');
  // The record names an old track, but at 15:00 no slot is current, so the player has to wait
  // instead of offering that track.
  expect(await look({ ...zone, playing })).toBe('plays nothing, then ');
  expect(await shop.goTo('18:00:05')).toBe('plays evening, then evening');
});

it('a schedule still waits for its next slot after a start that was refused', async () => {
  const answers = { 'PATCH /zones/:id': refuse(403) };
  const shop = openShop({ now: '15:00:00', player: { mediaToPlay: null }, answers });
  await shop.press(playerActions.startPlayingContext({ mediaToPlay: schedule }));
  // A station has no slots. If it stayed selected after the refusal, the hook would follow no
  // schedule and 18:00 would pass in silence.
  await shop.press(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's' } }));
  expect(await shop.goTo('18:00:05')).toBe('plays evening, then evening');
});

/**
 * Unlike those of `serve`, these ids are the same for each call with the same name, so a test can
 * expect a certain track.
 */
const served = (name: string) => [1, 2, 3].map(n => toQueued(normalizeTrack({ id: `${name} ${n}` })));

it('tracks are requested again if the slot changes before the response', async () => {
  const slow = async () => {
    // Decided when the request arrives, not when it is answered. The breakfast tracks therefore
    // come after 11:00, and `fetchForSlot` has to notice that the plan has changed since it asked.
    const isLate = new Date() < at('11:00:00');
    if (isLate) await new Promise(resolve => setTimeout(resolve, 9_000));
    return served(isLate ? 'breakfast' : 'lunch');
  };
  const shop = openShop({ now: '10:59:54', player: { mediaToPlay: null }, answers: { 'GET /next': slow } });
  await shop.press(playerActions.startPlayingContext({ mediaToPlay: schedule }));
  expect(await shop.goTo('11:00:10')).toBe('plays lunch, then lunch');
});

// Each row reads the queue two or three seconds after one of the times in `LAGS_MS`. With a
// service that lags until 11:00:50, the request after 5 seconds still brings breakfast, and the
// one after 60 seconds brings lunch by 11:01:02.
it.each([
  { until: '11:00:04', seconds: 6 },
  { until: '11:00:50', seconds: 60 },
  { until: '11:04:30', seconds: 300 },
])(
  'if the clock of the service is behind until $until, the tracks of the new slot still arrive',
  async ({ until, seconds }) => {
    const answer = () => served(new Date() < at(until) ? 'breakfast' : 'lunch');
    const shop = openShop({
      now: '10:50:00',
      player: { mediaToPlay: null },
      answers: { 'GET /next': answer },
    });
    await shop.press(playerActions.startPlayingContext({ mediaToPlay: schedule }));
    // These tracks were requested after 11:00 and are marked as lunch although they are breakfast.
    // The mark alone can't reveal that, so only a repeated request helps.
    expect(await shop.goTo('11:00:02')).toBe('plays breakfast, then breakfast');
    await shop.pass(seconds);
    expect(shop.read()).toBe('plays breakfast, then lunch');
  },
);

it('requests for a slot without tracks become less frequent, and the next slot starts in time', async () => {
  const answer = () => (new Date() < at('11:00:00') ? [] : served('lunch'));
  const shop = openShop({ now: '10:00:00', player: { mediaToPlay: null }, answers: { 'GET /next': answer } });
  await shop.press(playerActions.startPlayingContext({ mediaToPlay: schedule }));
  await shop.pass(600);
  // The delays of 5, 10, 20 and then 40 seconds leave room for about 18 attempts in 600 seconds.
  // Without them there would be one every second.
  expect(shop.sentTo('GET /next').length).toBeLessThan(25);
  // A delay of up to 40 seconds may still be running at 11:00. The start of a slot changes the
  // number of open lags, and that makes the check ignore the delay.
  expect(await shop.goTo('11:00:03')).toBe('plays lunch, then lunch');
});

it('a track that the user has chosen also plays between two slots, and then the schedule continues', async () => {
  const songs = [normalizeTrack({ id: 'chosen' })];
  const shop = openShop({ now: '15:00:00', player: { mediaToPlay: null } });
  expect(await shop.press(playerActions.startPlayingContext({ songs, index: 0 }))).toContain('plays chosen,');
  await shop.endTrack();
  expect(await shop.goTo('18:00:05')).toBe('plays evening, then evening');
});

it('after a list of tracks the slot plays that is current by then', async () => {
  const songs = [normalizeTrack({ id: 'chosen' })];
  const shop = openShop({ now: '10:59:00', player: { mediaToPlay: null } });
  await shop.press(playerActions.startPlayingContext({ songs, index: 0 }));
  expect(await shop.goTo('11:00:05')).toContain('plays chosen,');
  // Breakfast tracks may have been queued behind the list at 10:59. They must be gone by now, or
  // the wrong slot would follow.
  expect(await shop.endTrack()).toBe('plays lunch, then lunch');
});

it('a Next that waits for the tracks of a new slot skips none of the music that is chosen meanwhile', async () => {
  // `setTimeout` hands its third argument to `resolve`, so the lunch tracks arrive three seconds
  // after the request.
  const slow = () => new Promise(resolve => setTimeout(resolve, 3_000, served('lunch')));
  const [currentTrack, ...queue] = served('breakfast').map(track => ({ ...track, slotMediaId: 'breakfast' }));
  const player = { playing: true, currentTrack, queue };
  const shop = openShop({ now: '10:59:00', player, answers: { 'GET /next': slow } });
  // Leads to 11:00:01, just after lunch has begun and before its tracks can have arrived.
  await shop.pass(61);
  await shop.press(playerActions.nextTrack());
  const songs = ['first', 'second'].map(id => normalizeTrack({ id }));
  await shop.press(playerActions.startPlayingContext({ songs, index: 0 }));
  await shop.pass(10);
  // "second" here would mean that the waiting Next was carried out late, on the new list.
  expect(shop.read()).toContain('plays first,');
});

it('a slot that has begun during an outage starts as soon as the outage ends', async () => {
  // The flag belongs to the module and not to the store, so it would otherwise last into the next
  // tests.
  onTestFinished(() => setServiceUnreachable(false));
  const shop = openShop({ now: '07:59:00', player: { mediaToPlay: null } });
  await shop.press(playerActions.startPlayingContext({ mediaToPlay: schedule }));
  setServiceUnreachable(true);
  await shop.pass(100);
  setServiceUnreachable(false);
  // By 08:00:40 the delay between attempts has grown to 40 seconds. Two seconds are enough only if
  // the end of the outage cancels it.
  await shop.pass(2);
  expect(shop.read()).toBe('plays breakfast, then breakfast');
});

it('during an outage the music of the previous slot continues', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const [currentTrack, ...queue] = served('breakfast').map(track => ({ ...track, slotMediaId: 'breakfast' }));
  const player = { playing: true, currentTrack, queue };
  const shop = openShop({ now: '10:58:00', player, answers: { 'GET /next': noAnswer } });
  await shop.pass(61);
  await shop.goTo('11:00:10');
  // Both tracks were queued before 11:00. A reload without an answer must leave them in place,
  // since nothing else could play.
  for (const id of ['breakfast 2', 'breakfast 3']) {
    await shop.endTrack();
    expect(shop.store.getState().player.currentTrack?.id).toBe(id);
  }
});

// `paused` gives a track the mark of its slot. `found` stands for a track without a mark, which is
// judged by its start in the zone's record: begun at 10:30, it still belongs to the slot at 10:50,
// but at 12:00 lunch replaces it.
it.each([
  { paused: 'breakfast', now: '10:00:00', plays: 'breakfast' },
  { paused: 'breakfast', now: '12:00:00', plays: 'lunch' },
  { paused: 'breakfast', now: '15:00:00', plays: 'nothing' },
  { found: '10:30:00', now: '10:50:00', plays: 'found' },
  { found: '10:30:00', now: '12:00:00', plays: 'lunch' },
])('a click on Play at $now plays: $plays', async ({ paused, found, now, plays }) => {
  const [track] = served(paused ?? 'found');
  const currentTrack = track && { ...track, slotMediaId: paused };
  const currentZone = { ...zone, playing: { started: found && at(found).toISOString() } };
  const shop = openShop({ now, player: { currentTrack }, zone: currentZone });
  // Longer than a minute, so that the slots have also been polled once before the click.
  await shop.pass(61);
  expect(await shop.press(playerActions.resumePlaying())).toContain(`plays ${plays},`);
});

it.each([
  { shuffle: false, heard: 'each' },
  { shuffle: true, heard: 'each' },
])(
  'a playlist in a slot plays all its tracks before any is repeated, shuffled: $shuffle',
  async ({ shuffle }) => {
    const tracks = Array.from({ length: 45 }, (_, n) => `song${n}`);
    let index = 0;
    const playlist = { id: 'p', _id: 'p', type: 'PLAYLIST', name: '', shuffle, tracks } as Playlist;
    const shop = openShop({
      now: '09:00:00',
      player: { mediaToPlay: null },
      slots: [{ music: 'p', start: '09:00', end: '20:00', playlist: true }],
      playlists: [playlist],
      answers: {
        'GET /next': () => {
          // For a shuffled playlist the service ignores the index. Here three responses contain all tracks.
          const first = shuffle ? (index += 20) % 45 : index;
          // Continues at the beginning after the last track: from index 40 the response has song40
          // to song44, then song0 to song14.
          const order = [...tracks.slice(first), ...tracks.slice(0, first)];
          return order.slice(0, 20).map(id => ({ _id: id, title: id }));
        },
        'PATCH /playlists/p': ({ body }: FakeRequest) => {
          // Assigns to the outer `index`, so the next response starts where the page has saved.
          // Without the parentheses the line would be read as a block.
          ({ index } = body as { index: number });
          return playlist;
        },
      },
    });
    await shop.press(playerActions.startPlayingContext({ mediaToPlay: schedule }));
    const heard = new Set<string>();
    for (let song = 0; song < 45; song += 1) {
      heard.add(shop.store.getState().player.currentTrack?.id ?? '');
      await shop.pass(10);
      await shop.press(playerActions.nextTrack());
    }
    // 45 different ids in 45 steps leave no room for a repeat.
    expect(heard.size).toBe(45);
    // In the shuffled case each response also moves `index`, so it doesn't show what the page has
    // saved.
    if (shuffle) return;
    // When other music starts, the page saves the playlist's index, so that the schedule can continue there later.
    await shop.press(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's' } }));
    // The last of the 45 clicks on Next has led back to song0, so the schedule should continue
    // with song1.
    expect(index).toBe(1);
  },
);

it('the next slot does not cut off the track on a cast speaker', async () => {
  // At 10 of 200 seconds the track is far from its end, so a change of the current track could
  // only come from the new slot.
  const cast = { casting: true, playing: true, currentTime: 10, duration: 200 };
  const [currentTrack] = served('breakfast');
  const shop = openShop({ now: '10:59:00', player: { ...cast, currentTrack } });
  await shop.pass(61);
  expect(await shop.goTo('11:00:10')).toBe('plays breakfast, then lunch');
});
