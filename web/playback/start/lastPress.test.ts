import { expect, it, onTestFinished, vi } from 'vitest';
import { userLeft } from '../../core/auth/authActions';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { createTestStore, noAnswer, refuse, type FakeRequest } from '../../core/store/testStore';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { startQueueEffects } from '../queue/queueEffects';
import { nextTrack } from '../queue/queueOperations';
import { playerSlice } from '../state/playerSlice';
import { pressPlay, type PlayContext } from './pressPlay';

const SEED = 6;
const ROUNDS = 30;

/** Looks like chance, and is the same in each run. */
function createDice(seed: number) {
  let state = seed;
  const roll = () => (state = (state * 48_271) % 2_147_483_647) / 2_147_483_647;
  return {
    isHit: (chance: number) => roll() < chance,
    pick: <T>(...items: [T, ...T[]]) => items[Math.floor(roll() * items.length)] ?? items[0],
  };
}

const zone: Zone = { _id: 'z1', id: 'z1', name: 'Bar', active: true, isStreaming: false };
const songsOf = (media: string) =>
  Array.from({ length: 30 }, (_, at) => normalizeTrack({ id: `${media} ${at}`, title: media }));
const openPlaylist = normalizePlaylist({ id: 'open', tracks: songsOf('open').map(({ id }) => id) });

/** The service hands out songs of what the zone has when it is asked. On a poor line all that takes its time, or fails. */
function openShop(seed: number) {
  const { isHit, pick } = createDice(seed);
  const world = { media: 's0', isLinePoor: false, failed: '' };
  const copies: { _id: string; preMadeOriginId: string }[] = [];
  let served = 0;
  const pause = () =>
    new Promise(resolve => setTimeout(resolve, world.isLinePoor ? pick(20, 200, 2_000, 4_000) : 20));
  /** One answer after each press. */
  const fails = ({ method, path }: FakeRequest) => {
    const isFailing = world.isLinePoor && !world.failed && !path.includes('stations') && isHit(0.2);
    if (isFailing) world.failed = method;
    return isFailing;
  };
  const onLine = (answer: (body: never) => unknown) => async (request: FakeRequest) => {
    await pause();
    if (fails(request)) return refuse(503);
    const result = answer(request.body as never);
    await pause();
    return fails(request) ? noAnswer() : result;
  };
  const { store, listen } = createTestStore({
    answers: {
      'GET /next': onLine(() => {
        served += 20;
        const songs = songsOf(world.media);
        return [...songs, ...songs].slice(served % 30).slice(0, 20);
      }),
      'GET /zones/:id': onLine(() => ({ ...zone, mediaToPlay: { type: 'station', id: world.media } })),
      'PATCH /zones/:id': onLine((change: { mediaToPlay: MediaContext }) => {
        world.media = change.mediaToPlay.id;
        return zone;
      }),
      'PATCH /playlists/:id': onLine(() => openPlaylist),
      'GET /stations': onLine(() => copies),
      'POST /stations/from-pre-made': onLine(({ preMadeStationId: id }: { preMadeStationId: string }) => {
        copies.push({ _id: `copy of ${id}`, preMadeOriginId: id });
        return copies.at(-1);
      }),
    },
    state: {
      auth: { user: { id: 'u', email: '', role: 'location' } },
      zones: { zones: [zone], currentZone: zone },
      playlist: { playlist: openPlaylist, tracks: songsOf('open') },
    },
    playerReducer: playerSlice.reducer,
  });
  startQueueEffects(listen);
  return { store, world, pick };
}

const PRESSES = {
  station: (id: string) => ({ plays: id, context: { mediaToPlay: { type: 'station', id } } }),
  'ready-made': (id: string) => ({
    plays: `copy of ${id}`,
    context: { mediaToPlay: { type: 'premadeStation', id } },
  }),
  song: () => ({
    plays: 'open',
    context: { mediaToPlay: { type: 'playlist', id: 'open' }, track: songsOf('open')[12] },
  }),
} satisfies Record<string, (id: string) => { plays: string; context: PlayContext }>;

it('what was pressed last is what plays, and nothing falls silent', async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockReturnValue();
  const { store, world, pick } = openShop(SEED);
  const player = () => store.getState().player;
  const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1_000);
  onTestFinished(async () => {
    store.dispatch(userLeft());
    await pass(60);
    vi.useRealTimers();
  });
  const press = (context: PlayContext) => void store.dispatch(pressPlay({ context, isCurrent: false }));
  press(PRESSES.station('s0').context);
  for (let round = 0; round < ROUNDS; round += 1) {
    const story = [`round ${round}`];
    let pressed: string | undefined;
    let isSureOfZone = true;
    world.isLinePoor = true;
    for (let steps = pick(1, 2, 3, 4); steps > 0; steps -= 1) {
      const what = pick('station', 'station', 'ready-made', 'song', 'others', 'next');
      const id = pick('s0', 's1', 's2', 's3');
      story.push(`${what} ${id}`);
      if (what === 'next') {
        void store.dispatch(nextTrack());
      } else if (what === 'others') {
        world.media = id;
        pressed = undefined;
      } else {
        const { plays, context } = PRESSES[what](id);
        pressed = plays;
        // Else it begins also when the zone can't be told, whose next record decides then.
        isSureOfZone = what !== 'song' && store.getState().zones.currentZone?.mediaToPlay?.id !== plays;
        world.failed = '';
        press(context);
        if (what === 'song') expect(player().currentTrack?.id, story.join()).toBe('open 12');
      }
      await pass(pick(0.1, 0.7, 3, 10));
    }
    world.isLinePoor = false;
    await pass(60);
    const isTold = pressed !== undefined && (isSureOfZone || world.failed !== 'PATCH');
    // Of what others have chosen the page learns with a refill.
    for (let ended = isTold ? 2 : 45; ended > 0; ended -= 1) {
      void store.dispatch(nextTrack(player().currentTrack));
      await pass(5);
    }
    const { playing, currentTrack, mediaToPlay } = player();
    const wanted = isTold ? pressed : world.media;
    expect({ playing, song: currentTrack?.title, of: mediaToPlay?.id }, story.join(', ')).toEqual({
      playing: true,
      song: wanted,
      of: wanted,
    });
  }
});
