/*
 * Runs random series of clicks against a fake music service with a slow, failing connection, and
 * checks that the player ends up with the media chosen last. The rounds of a seed share one store,
 * so each starts from what the previous one left behind. `openShop` keeps the service's side in
 * `world`, while the test predicts the outcome in `pressed`, `isOn` and `first` as it dispatches
 * the steps. Then the connection recovers, fake time passes, and the prediction is compared with
 * the player's state.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { userLeft } from '../../core/auth/authActions';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { playerPort } from '../../core/store/playerPort';
import { createTestStore, noAnswer, refuse, type FakeRequest } from '../../core/store/testStore';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import { findPendingChoice } from '../../core/zones/zonesOperations';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { switchZone } from '../../zones/switchZone';
import { resumePlaying, setPause } from '../commands/commandOperations';
import { startQueueEffects } from '../queue/queueEffects';
import { moveOnFrom, nextTrack, playFromQueue } from '../queue/queueOperations';
import { playerSlice } from '../state/playerSlice';
import { pressPlay, type PlayContext } from './pressPlay';
import { initializePlayerFromZone } from './zoneTakeover';

const SEEDS = [1, 2, 17];
const ROUNDS = 30;

/** Random numbers that are the same in each run. */
function createDice(seed: number) {
  // The seed must not be 0, because each following state is a multiple of the one before and would
  // stay 0. The products stay below 2^53, so the arithmetic is exact and a failing seed can be
  // replayed.
  let state = seed;
  const roll = () => (state = (state * 48_271) % 2_147_483_647) / 2_147_483_647;
  return {
    isHit: (chance: number) => roll() < chance,
    pick: <T>(...items: [T, ...T[]]) => items[Math.floor(roll() * items.length)] ?? items[0],
  };
}

const zoneOf = (id: string): Zone => ({ _id: id, id, name: id, active: true, isStreaming: false });
const ZONES = ['z1', 'z2'].map(zoneOf);
/**
 * The title repeats the id of the media, so the final check can tell from the current track alone
 * where it came from.
 */
const songsOf = (media: string) =>
  Array.from({ length: 30 }, (_, at) => normalizeTrack({ id: `${media} ${at}`, title: media }));
const openPlaylist = normalizePlaylist({ id: 'open', tracks: songsOf('open').map(({ id }) => id) });

/** A fake service that returns tracks of a zone's current media. On a poor connection, responses are slow or fail. */
function openShop(seed: number) {
  const { isHit, pick } = createDice(seed);
  // `failed` is empty while a request may still fail. Any other text blocks further failures until
  // the next press of a card or song clears it.
  const world = { media: { z1: 's0', z2: 's0' } as Record<string, string>, isLinePoor: false, failed: '' };
  const copies: { _id: string; preMadeOriginId: string }[] = [];
  let served = 0;
  const pause = () =>
    new Promise(resolve => setTimeout(resolve, world.isLinePoor ? pick(20, 200, 2_000, 4_000) : 20));
  /** At most one request fails after each press. */
  const fails = ({ method, path }: FakeRequest) => {
    // The roll comes last, so requests that can't fail use up no random number. Requests for
    // stations are exempt.
    const isFailing = world.isLinePoor && !world.failed && !path.includes('stations') && isHit(0.2);
    if (isFailing) world.failed = method;
    return isFailing;
  };
  // A request can fail at two points. Before the answer, the service refuses it and `world` stays
  // as it was. After it, the change has been made but the client never hears of it, as when a
  // PATCH sets the media and its response is lost.
  const onLine = (answer: (body: never, zoneId: string) => unknown) => async (request: FakeRequest) => {
    await pause();
    if (fails(request)) return refuse(503);
    // Requests without a `zone` parameter name the zone at the end of the path: `/zones/z1` gives
    // `z1`.
    const zoneId = request.query.get('zone') ?? request.path.split('/').at(-1) ?? '';
    const result = answer(request.body as never, zoneId);
    await pause();
    return fails(request) ? noAnswer() : result;
  };
  const recordOf = (id: string) => ({
    ...zoneOf(id),
    mediaToPlay: { type: 'station', id: world.media[id] },
    playing: { trackId: `${world.media[id]} 0`, metadata: { title: world.media[id] } },
  });
  const { store, listen } = createTestStore({
    answers: {
      'GET /next': onLine((_, id) => {
        // Successive answers start at songs 20, 10 and 0, then 20 again. The doubled list lets an
        // answer run past the end: the first one has songs 20 to 29, then 0 to 9.
        served += 20;
        const songs = songsOf(world.media[id] ?? '');
        return [...songs, ...songs].slice(served % 30).slice(0, 20);
      }),
      'GET /zones': onLine(() => ZONES.map(({ id }) => recordOf(id))),
      'GET /zones/:id': onLine((_, id) => recordOf(id)),
      'PATCH /zones/:id': onLine((change: { mediaToPlay: MediaContext }, id) => {
        world.media[id] = change.mediaToPlay.id;
        return recordOf(id);
      }),
      'PATCH /playlists/:id': onLine(() => openPlaylist),
      'GET /stations': onLine(() => copies),
      'POST /stations/from-pre-made': onLine(({ preMadeStationId: id }: { preMadeStationId: string }) => {
        copies.push({ _id: `copy of ${id}`, preMadeOriginId: id });
        return copies.at(-1);
      }),
      'GET /tracks/previews': onLine(() => ({ previews: [] })),
    },
    state: {
      auth: { user: { id: 'u', email: '', role: 'location' } },
      zones: { zones: ZONES, currentZone: zoneOf('z1'), ownerUserId: 'u' },
      playlist: { playlist: openPlaylist, tracks: songsOf('open') },
    },
    playerReducer: playerSlice.reducer,
  });
  startQueueEffects(listen);
  return { store, world, pick };
}

const STEPS = [
  'station',
  'station',
  'ready-made',
  'song',
  'others',
  'next',
  'card of what plays',
  'preview',
  'entry',
  'pause',
  'play',
  'zone',
] as const;

/**
 * `plays` is the id that the zone's media must have after the press, `context` is what `pressPlay`
 * receives. For a ready-made station the two differ, because its copy is what plays.
 */
const PRESSES = {
  'card of what plays': (_id: string, mediaToPlay: MediaContext) => ({
    plays: mediaToPlay.id,
    context: { mediaToPlay },
  }),
  station: (id: string) => ({ plays: id, context: { mediaToPlay: { type: 'station', id } } }),
  'ready-made': (id: string) => ({
    plays: `copy of ${id}`,
    context: { mediaToPlay: { type: 'premadeStation', id } },
  }),
  song: () => ({
    plays: 'open',
    context: { mediaToPlay: { type: 'playlist', id: 'open' }, track: songsOf('open')[12] },
  }),
} satisfies Record<string, (id: string, playing: MediaContext) => { plays: string; context: PlayContext }>;

it.each(SEEDS)('the music that was clicked last plays, and never stops by itself (%i)', async seed => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockReturnValue();
  const { store, world, pick } = openShop(seed);
  const run = (press: Parameters<typeof store.dispatch>[0]) => void store.dispatch(press);
  // Calls through the port run the real operation on this test's store.
  vi.spyOn(playerPort, 'initializePlayerFromZone').mockImplementation(zone =>
    run(initializePlayerFromZone(zone)),
  );
  const player = () => store.getState().player;
  const zoneId = () => store.getState().zones.currentZone?.id ?? '';
  const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1_000);
  onTestFinished(async () => {
    // Pending retries and responses run out on the fake clock before the real one returns, also
    // when the test fails.
    store.dispatch(userLeft());
    await pass(60);
    vi.useRealTimers();
  });
  /** `isCurrent`: the player already has the media of the card. */
  const press = (context: PlayContext, isCurrent = false) => run(pressPlay({ context, isCurrent }));
  press(PRESSES.station('s0').context);
  for (let round = 0; round < ROUNDS; round += 1) {
    const story = [`round ${round}`];
    /** Id of the media that must play in the end; undefined: the media that the service has for the zone. */
    let pressed: string | undefined;
    // The previous round ended with music playing, so without further steps it must still play.
    let isOn = true;
    /** Id of a preview or an entry of the queue that must play before the zone's media. */
    let first: string | undefined;
    world.isLinePoor = true;
    for (let steps = pick(1, 2, 3, 4, 5); steps > 0; steps -= 1) {
      let what: (typeof STEPS)[number] = pick(...STEPS);
      const id = pick('s0', 's1', 's2', 's3');
      const { currentTrack, loading, mediaToPlay, playing } = player();
      if (!mediaToPlay) continue;
      const isCurrent =
        what === 'card of what plays' ||
        (what === 'station' && mediaToPlay.id === id) ||
        (what === 'preview' && currentTrack?.id === `preview ${id}`);
      // Current media that already plays isn't pressed again: the step becomes a pause.
      if (isCurrent && playing) what = 'pause';
      // While another zone is loading, the queue and previews still belong to the old one.
      if (findPendingChoice() && ['entry', 'preview'].includes(what)) continue;
      story.push(`${what} ${id}`);
      if (what === 'others') {
        // Someone else changes the zone's media at the service, and the player isn't told.
        world.media[zoneId()] = id;
        pressed = undefined;
      } else if (what === 'next') {
        run(nextTrack());
        [isOn, first] = [true, undefined];
      } else if (what === 'play') {
        run(resumePlaying());
        isOn = true;
      } else if (what === 'pause') {
        run(setPause());
        // After a pause, an earlier press need not have reached the service: whatever the service
        // has then counts. `first` stays, because a paused preview must remain the current track.
        [isOn, pressed] = [false, undefined];
      } else if (what === 'zone') {
        // Not empty, so no request fails until a card or song is pressed again.
        world.failed = 'none';
        run(switchZone(zoneOf(zoneId() === 'z1' ? 'z2' : 'z1')));
        [isOn, pressed, first] = [false, undefined, undefined];
      } else if (what === 'entry') {
        // Read before the dispatch, which may change the queue.
        const entry = player().queue[3];
        if (!entry) continue;
        run(playFromQueue(3));
        [isOn, pressed, first] = [true, undefined, entry.id];
      } else if (what === 'preview') {
        const previewTrack = normalizeTrack({ id: `preview ${id}`, file: 'whole' });
        press({ previewTrack });
        [isOn, pressed, first] = [true, undefined, previewTrack.id];
      } else {
        // A new id in each round: only a pre-made station that isn't in the library yet is copied before it plays.
        const { plays, context } = PRESSES[what](what === 'ready-made' ? `${id}/${round}` : id, mediaToPlay);
        // Must be determined before the press changes the state.
        const goesOn = isCurrent && !loading && !findPendingChoice();
        [isOn, pressed, first] = [true, plays, undefined];
        // Resuming doesn't send the media to the service, which may have others for the zone.
        if (goesOn && world.media[zoneId()] !== plays) pressed = undefined;
        world.failed = '';
        press(context, isCurrent);
      }
      // A response can take up to 8 seconds on the poor connection, so the next step often comes
      // while requests are still under way.
      await pass(pick(0.1, 0.7, 3, 10));
    }
    world.isLinePoor = false;
    await pass(60);
    expect(player().playing, story.join()).toBe(isOn);
    if (first) expect(player().currentTrack?.id, story.join()).toBe(first);
    // Even a round that ended paused can now be checked for its media.
    run(resumePlaying());
    // The page notices media from other computers only when it refills the queue: more tracks have to end first.
    for (let ended = pressed ? 2 : 45; ended > 0; ended -= 1) {
      run(moveOnFrom(player().currentTrack));
      await pass(5);
    }
    const { playing, currentTrack, mediaToPlay } = player();
    // Read only now, because a late PATCH may have changed the service's media in the meantime.
    const wanted = pressed ?? world.media[zoneId()];
    expect({ playing, song: currentTrack?.title, of: mediaToPlay?.id }, story.join(', ')).toEqual({
      playing: true,
      song: wanted,
      of: wanted,
    });
  }
});
