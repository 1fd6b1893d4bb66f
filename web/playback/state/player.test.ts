// @vitest-environment happy-dom
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { logout } from '../../core/auth/sessionOperations';
import { fetchBannedSongs } from '../../core/library/libraryOperations';
import { playlistActions } from '../../core/playlists/playlistSlice';
import { setServiceUnreachable } from '../../core/service/network';
import { writeSession } from '../../core/service/session';
import { playerPort } from '../../core/store/playerPort';
import type { AppDispatch } from '../../core/store/storeTypes';
import { noAnswer, refuse } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import { currentZoneChosen } from '../../core/zones/zonesActions';
import { fetchUserZones, setCurrentZone } from '../../core/zones/zonesOperations';
import type { Zone } from '../../core/zones/zoneTypes';
import {
  createPlayer,
  fileOf,
  many,
  openPlaylist,
  playlist,
  tracksOf,
  trackOf,
  wait,
  zone,
} from '../playerTesting';
import { selectLockReason } from '../controls/controlSelectors';
import { playMediaOnZones } from '../playTo/playMediaOnZones';
import { toQueued } from '../queue/queuedTracks';
import { reloadQueueOf } from '../queue/refillQueue';
import { pressPlay } from '../start/pressPlay';
import { syncZoneMedia } from '../start/zoneContext';
import { playerActions } from './playerActions';

afterEach(() => vi.restoreAllMocks());

it('the chosen track of the open playlist plays before the service has responded', async () => {
  let release = () => {};
  const held = new Promise<void>(resolve => (release = resolve));
  const { store, player, heard, pass, asked } = createPlayer(
    { 'PATCH /zones/:id': () => held.then(() => ({ id: 'z1' })) },
    { state: openPlaylist },
  );
  const mediaToPlay = { type: 'playlist', id: 'p1' } as const;
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay, index: 3 }));
  await pass(0.2);
  expect(heard()).toEqual(['p4']);
  expect(document.title).toBe('p4 | Ada');
  expect(asked().toSorted()).toEqual(['PATCH /playlists/p1', 'PATCH /zones/z1', 'POST /zones/z1/playing']);
  release();
  await pass(0.1);
  expect(asked().slice(3)).toEqual(['GET /next']);
  expect(player()).toMatchObject({ playing: true, loading: false, currentTrack: { id: 'p4' } });
  expect(player().queue).toHaveLength(20);
});

it('an index behind the end of the open playlist starts it from the beginning', async () => {
  const { store, heard, pass } = createPlayer({}, { state: openPlaylist });
  const mediaToPlay = { type: 'playlist', id: 'p1' } as const;
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay, index: 30 }));
  await pass(0.2);
  expect(heard()).toEqual(['p1']);
});

it('a playlist that continues without the service leaves out banned tracks', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { store, player } = createPlayer(
    { 'GET /next': refuse(503) },
    { state: { ...openPlaylist, bannedSongs: { ids: { p2: true } } } },
  );
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id: 'p1' } }));
  expect(player().queue[0]?.id).toBe('p3');
});

it('a playlist neither starts nor continues with a banned track', async () => {
  const { store, player, heard, pass } = createPlayer(
    { 'GET /next': tracksOf('p2', 'p3', 'p4'), 'GET /banned': { songs: tracksOf('p1', 'p3', 'p4') } },
    { state: { ...openPlaylist, bannedSongs: { ids: { p1: true } } } },
  );
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id: 'p1' } }));
  await pass(0.2);
  expect(heard()).toEqual(['p2']);
  await store.dispatch(fetchBannedSongs({ force: true }));
  // The queue is empty now, so the next tracks are requested at once.
  expect(player()).toMatchObject({ queue: [], isQueuePending: true });
});

it.each([
  { index: 1, queue: ['c'] },
  { index: 2, queue: ['c'] }, // the user has chosen the banned track itself
  { index: 0, queue: ['b', 'c'] },
])('in a list of tracks no banned one follows row $index', async ({ index, queue }) => {
  const { store, player } = createPlayer({}, { state: { bannedSongs: { ids: { no: true } } } });
  const songs = tracksOf('a', 'b', 'no', 'c');
  await store.dispatch(playerActions.startPlayingContext({ songs, index }));
  expect(player().currentTrack?.id).toBe(songs[index]?.id);
  expect(player().queue.map(({ id }) => id)).toEqual(queue);
});

it('Next works in the open playlist while its start is still pending', async () => {
  let release = () => {};
  const held = new Promise<void>(resolve => (release = resolve));
  const { store, player, heard, pass } = createPlayer(
    { 'GET /next': () => held.then(() => tracksOf('p2', 'p3', 'p4')) },
    { state: openPlaylist },
  );
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id: 'p1' } }));
  void store.dispatch(playerActions.nextTrack());
  await pass(0.2);
  expect(heard()).toEqual(['p2']);
  release();
  await pass(0.2);
  expect(heard()).toEqual(['p2']);
  expect(player().queue[0]?.id).toBe('p3');
  expect(player().lastPlayedTracks.map(({ id }) => id)).toEqual(['p1']);
});

it.each([true, false])('media that the service could not save are sent again; playing: %s', async playing => {
  vi.spyOn(console, 'error').mockReturnValue();
  let media = zone.mediaToPlay;
  const answers = [refuse(503)];
  const { store, player, sentTo, pass } = createPlayer(
    {
      'PATCH /zones/:id': ({ body }) => {
        const failure = answers.pop();
        if (!failure) ({ mediaToPlay: media } = body as Pick<Zone, 'mediaToPlay'>);
        return failure ?? {};
      },
      'GET /zones/:id': () => ({ ...zone, mediaToPlay: media }),
      'GET /next': () => tracksOf(...many(`${media?.id} `, 2)),
    },
    { state: openPlaylist },
  );
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id: 'p1' } }));
  if (!playing) store.dispatch(playerActions.applyPause());
  await pass(0.2);
  expect(sentTo('PATCH /zones/:id')).toHaveLength(2);
  expect(player()).toMatchObject({ playing, currentTrack: { id: 'p1' }, mediaToPlay: { id: 'p1' } });
  // The queue no longer has tracks of the zone's former media.
  expect(player().queue.map(({ id }) => id)).toEqual(['p1 1', 'p1 2']);
});

it('a list of tracks plays on when media that were clicked before it are sent again', async () => {
  const mediaToPlay = { type: 'station', id: 's1' } as const;
  const currentZone = { ...zone, mediaToPlay, mediaAtService: zone.mediaToPlay };
  const { store, player, pass } = createPlayer(
    { 'GET /zones/:id': zone },
    { state: { zones: { zones: [currentZone], currentZone } } },
  );
  await store.dispatch(startSongs(3));
  await store.dispatch(syncZoneMedia('z1'));
  await pass(0.1);
  expect(player().queue.slice(0, 3)).toMatchObject([{ id: 't2' }, { id: 't3' }, { id: 'n1' }]);
});

it('a station that is being set on many zones does not replace music that was started later', async () => {
  const { store, sentTo } = createPlayer({}, { state: openPlaylist });
  const change = playMediaOnZones(store.dispatch, ['a', 'b', 'c', 'd', 'z1'], { type: 'station', id: 's1' });
  const mediaToPlay = { type: 'playlist', id: 'p1' } as const;
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay }));
  await change;
  expect(sentTo('PATCH /zones/z1').map(({ body }) => body)).toEqual([{ mediaToPlay }]);
});

it('media that are sent again do not replace a newer start that is still pending', async () => {
  const [older, newer] = ['s1', 's2'].map(id => ({ type: 'station', id }) as const);
  const currentZone = { ...zone, mediaToPlay: older, mediaAtService: zone.mediaToPlay };
  let release = () => {};
  const held = new Promise<void>(resolve => (release = resolve));
  const { store, sentTo, pass } = createPlayer(
    { 'PATCH /zones/:id': () => held.then(() => ({})), 'GET /zones/:id': zone },
    { state: { zones: { zones: [currentZone], currentZone }, player: { mediaToPlay: older } } },
  );
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: newer }));
  void store.dispatch(syncZoneMedia('z1'));
  await pass(0.1);
  release();
  await pass(0.1);
  expect(sentTo('PATCH /zones/:id').map(({ body }) => body)).toEqual([{ mediaToPlay: newer }]);
});

it('the chosen playlist stays although the zone is saved slowly and the index is refused', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  let media = { type: 'station', id: 's0' };
  const { store, player, pass } = createPlayer(
    {
      'PATCH /playlists/:id': refuse(503),
      'PATCH /zones/:id': async ({ body }) => {
        await new Promise(resolve => setTimeout(resolve, 50));
        ({ mediaToPlay: media } = body as { mediaToPlay: typeof media });
        return { id: 'z1' };
      },
      'GET /zones/:id': () => ({ ...zone, mediaToPlay: media }),
      'GET /next': tracksOf('p22'),
    },
    { state: openPlaylist },
  );
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id: 'p1' } }));
  for (let step = 0; step < 10; step += 1) await pass(0.2);
  expect(player()).toMatchObject({ mediaToPlay: { id: 'p1' }, queue: { length: 21 } });
});

it('of two starts the later one plays, whichever response comes last', async () => {
  let release = () => {};
  const held = new Promise<void>(resolve => (release = resolve));
  let asked = 0;
  const { store, player, heard, pass } = createPlayer(
    {
      'GET /next': async () => {
        if (asked++ > 0) return tracksOf('p2', 'p3');
        await held;
        return tracksOf('s1', 's2');
      },
    },
    { state: openPlaylist },
  );
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } }));
  await wait();
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id: 'p1' } }));
  await pass(0.5);
  release();
  await pass(0.5);
  expect(heard()).toEqual(['p1']);
  expect(player()).toMatchObject({ mediaToPlay: { id: 'p1' }, currentTrack: { id: 'p1' }, loading: false });
  expect(player().queue.map(({ id }) => id)).toEqual(['p2', 'p3']);
});

it('a start that fails without a response does not change the media of a later one', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  let fail = () => {};
  const held = new Promise<void>(resolve => (fail = resolve));
  const { store, pass } = createPlayer(
    { 'PATCH /playlists/:id': () => held.then(noAnswer) },
    { state: openPlaylist },
  );
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id: 'p1' } }));
  await wait();
  const station = { type: 'station', id: 's1' } as const;
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: station }));
  fail();
  await pass(0.1);
  expect(store.getState().zones.currentZone?.mediaToPlay).toEqual(station);
});

it('after two clicks on the same media their tracks are requested once, when the zone is saved', async () => {
  let release = () => {};
  const held = new Promise<void>(resolve => (release = resolve));
  const { store, pass, sentTo } = createPlayer({ 'PATCH /zones/:id': () => held.then(() => ({ id: 'z1' })) });
  const start = playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } });
  void store.dispatch(start);
  await wait();
  void store.dispatch(start);
  await pass(0.1);
  expect(sentTo('GET /next')).toHaveLength(0);
  release();
  await pass(0.1);
  expect(sentTo('GET /next')).toHaveLength(1);
});

it('after a change without a response, media are sent even if the record of the zone names them already', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  let served = 's0';
  const { store, player } = createPlayer({
    'PATCH /zones/:id': ({ body }) => {
      served = (body as { mediaToPlay: { id: string } }).mediaToPlay.id;
      return served === 's1' ? noAnswer() : { id: 'z1' };
    },
    'GET /next': () => tracksOf(`${served} 1`, `${served} 2`),
  });
  for (const id of ['s1', 's0']) {
    void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id } }));
    await wait();
  }
  expect(player()).toMatchObject({ mediaToPlay: { id: 's0' }, currentTrack: { id: 's0 1' } });
});

it('a station that was clicked during an outage plays afterwards, even if the zone got other media', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  let isOut = true;
  const { store, player, heard, pass, sound } = createPlayer({
    'GET /next': () => (isOut ? refuse(503) : tracksOf('n1', 'n2')),
    'GET /zones/:id': () => (isOut ? refuse(503) : { ...zone, mediaToPlay: { type: 'station', id: 's9' } }),
    'PATCH /zones/:id': () => (isOut ? refuse(503) : {}),
  });
  sound.files[fileOf('t1')] = { duration: 10 };
  await store.dispatch(startSongs(3));
  await pass(1);
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } }));
  await pass(4);
  expect(heard()).toEqual(['t1']);
  expect(player()).toMatchObject({ playing: true, mediaToPlay: null });
  isOut = false;
  window.dispatchEvent(new Event('online'));
  await pass(8);
  expect(heard()).toEqual(['n1']);
  expect(player()).toMatchObject({ playing: true, mediaToPlay: { id: 's1' } });
});

it('a start that was paused during an outage stays paused, although its tracks were loaded meanwhile', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  let isOut = true;
  const { store, player, heard, pass, sentTo } = createPlayer({
    'PATCH /playlists/:id': () => (isOut ? refuse(503) : playlist),
    'PATCH /zones/:id': () => (isOut ? refuse(503) : {}),
  });
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id: 'p1' } }));
  await pass(0.1);
  void store.dispatch(playerActions.setPause());
  store.dispatch(playlistActions.setPlaylist({ playlist }));
  store.dispatch(playlistActions.setTracks({ tracks: openPlaylist.playlist.tracks }));
  isOut = false;
  window.dispatchEvent(new Event('online'));
  await pass(1);
  expect(heard()).toEqual([]);
  expect(sentTo('POST /zones/:id/playing')).toEqual([]);
  expect(player()).toMatchObject({ playing: false, currentTrack: { id: 'p1' } });
});

it('during an outage a click resumes paused music, although other music was clicked before', async () => {
  const mediaToPlay = { type: 'station', id: 's0' } as const;
  const { store, heard, pass } = createPlayer(
    { 'PATCH /zones/:id': refuse(503), 'GET /next': refuse(503) },
    { state: { player: { mediaToPlay, currentTrack: toQueued(trackOf('t1')) } } },
  );
  const press = (id: string) =>
    void store.dispatch(
      pressPlay({ context: { mediaToPlay: { type: 'station', id } }, isCurrent: id === mediaToPlay.id }),
    );
  press('s1');
  await pass(1);
  expect(heard()).toEqual([]);
  press('s0');
  await pass(1);
  expect(heard()).toEqual(['t1']);
});

it('after a preview a schedule still waits for its slot, and a station that was clicked meanwhile plays', async () => {
  let release = () => {};
  const held = new Promise<void>(resolve => (release = resolve));
  let songs = tracksOf();
  const mediaToPlay = { type: 'schedule', id: 'week' } as const;
  const { store, player, heard, pass, sound } = createPlayer(
    {
      'PATCH /zones/:id': () => held.then(() => ({})),
      'GET /next': () => songs,
    },
    {
      state: {
        player: { playing: true, mediaToPlay },
        zones: { zones: [zone], currentZone: { ...zone, mediaToPlay } },
      },
    },
  );
  sound.files.preview = { duration: 2 };
  const playPreview = async () => {
    store.dispatch(playerActions.setCurrentTrack({ ...trackOf('p'), file: 'preview', isPreview: true }));
    store.dispatch(playerActions.updatePlayingStatus(true));
    await pass(1);
    expect(heard()).toEqual(['preview']);
  };
  await playPreview();
  await pass(2);
  expect(player()).toMatchObject({ playing: true, currentTrack: null });

  await playPreview();
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } }));
  await pass(2);
  songs = tracksOf('n1');
  release();
  await pass(1);
  expect(heard()).toEqual(['n1']);
});

it('a device that another computer has linked plays the clicked station, and the page stops playing', async () => {
  const linked = { ...zone, streamingDevice: 'd1', hasStreamingDevice: true };
  const { store, heard, pass } = createPlayer({ 'PATCH /zones/:id': linked, 'GET /zones/:id': linked });
  await store.dispatch(startSongs(3));
  await pass(1);
  expect(heard()).toEqual(['t1']);
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } }));
  await pass(1);
  expect(heard()).toEqual([]);
});

it('without a zone a click on Play shows a message', async () => {
  const showError = vi.spyOn(toasts, 'showGeneralError').mockImplementation(() => {});
  const { store } = createPlayer({}, { state: { zones: { zones: [], currentZone: null } } });
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } }));
  expect(showError).toHaveBeenCalledOnce();
});

it('the current music gets more tracks as long as a start can not be saved in the zone', async () => {
  const { store, player, pass } = createPlayer({ 'PATCH /zones/:id': refuse(503), 'GET /zones/:id': zone });
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's0' } }));
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } }));
  await store.dispatch(playerActions.playFromQueue(18));
  expect(player()).toMatchObject({ currentTrack: { id: 'n20' }, queue: [] });
  await pass(0.1);
  window.dispatchEvent(new Event('online'));
  await pass(0.1);
  expect(player().queue).not.toEqual([]);
});

it('the chosen station plays after an outage, even if the old music was paused and resumed meanwhile', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  let isOut = true;
  const { store, heard, pass } = createPlayer({
    'GET /next': () => (isOut ? refuse(503) : tracksOf('n1', 'n2')),
  });
  await store.dispatch(startSongs(3));
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } }));
  await pass(1);
  void store.dispatch(playerActions.setPause());
  store.dispatch(playerActions.setTime({ time: 30, shouldSeek: true }));
  await pass(1);
  expect(heard()).toEqual(['t1']);
  isOut = false;
  window.dispatchEvent(new Event('online'));
  await pass(8);
  expect(heard()).toEqual(['n1']);
});

it.each([
  { what: 'a station', media: { type: 'station', id: 's1' } as const, sounds: 't1', follows: 't2' },
  {
    what: 'the open playlist',
    media: { type: 'playlist', id: 'p1' } as const,
    sounds: 'p1',
    follows: 'n1',
  },
])('if the service refuses $what, the current track plays on', async ({ media, sounds, follows }) => {
  const showError = vi.spyOn(toasts, 'showGeneralError').mockImplementation(() => {});
  let isRefused = true;
  const { store, player, heard, pass, sentTo } = createPlayer(
    { 'PATCH /zones/:id': () => (isRefused ? refuse(500) : { id: 'z1' }) },
    { state: openPlaylist },
  );
  await store.dispatch(startSongs(3));
  await pass(50);
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: media }));
  await pass(8);
  expect(heard()).toEqual([sounds]);
  expect(player().queue[0]?.id).toBe(follows);
  expect(player().mediaToPlay).not.toEqual(media);
  expect(showError).toHaveBeenCalledOnce();

  isRefused = false;
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: media }));
  expect(sentTo('PATCH /zones/:id')).toHaveLength(2);
  expect(player().mediaToPlay).toEqual(media);
});

it('continues with media that another computer has chosen for the zone, and shows them', async () => {
  const other = { type: 'playlist', id: 'p9' } as const;
  const { store, player, pass } = createPlayer({
    'GET /zones/:id': { ...zone, mediaToPlay: other },
    'GET /next': () => tracksOf(...many('n', 5)),
  });
  const station = { mediaToPlay: { type: 'station', id: 's1' } } as const;
  await store.dispatch(playerActions.startPlayingContext(station));
  void store.dispatch(playerActions.nextTrack());
  await pass(0.2);
  expect(player()).toMatchObject({ mediaToPlay: other, currentTrack: { id: 'n2' } });
  expect(player().queue).toHaveLength(4);
});

it.each([
  { what: 'plays', request: { mediaToPlay: zone.mediaToPlay }, now: 'n2' },
  { what: 'plays a list of tracks', request: { songs: tracksOf('a', 'b', 'c') }, now: 'b' },
  { what: 'has no music yet', now: 'x1' },
])('a page that $what notices other media in any record of its zone', async ({ request, now }) => {
  let served = zone;
  const { store, player, pass } = createPlayer({
    'GET /zones': () => [served],
    'GET /zones/:id': () => served,
    'GET /next': () => tracksOf(...many(served === zone ? 'n' : 'x', 20)),
    'GET /locations': [],
    'GET /streaming-devices': [],
  });
  if (request) {
    await store.dispatch(playerActions.startPlayingContext(request));
    await store.dispatch(playerActions.nextTrack());
    await pass(0.1);
  }
  served = { ...zone, mediaToPlay: { type: 'station', id: 's9' } };
  await store.dispatch(fetchUserZones());
  await pass(0.2);
  expect(player().currentTrack?.id).toBe(now);
  const queue = player().queue.map(({ id }) => id);
  expect(queue).toContain('x20');
  expect(queue).not.toContain('n20');
});

it('media that are clicked again are sent again, because another computer may have changed them', async () => {
  let served = 's0';
  const { store, player } = createPlayer({
    'PATCH /zones/:id': ({ body }) => {
      served = (body as { mediaToPlay: { id: string } }).mediaToPlay.id;
      return { id: 'z1' };
    },
    'GET /next': () => tracksOf(`${served} 1`, `${served} 2`),
  });
  const press = playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } });
  await store.dispatch(press);
  served = 's9';
  await store.dispatch(press);
  expect(player().currentTrack?.id).toBe('s1 1');
});

it("after a list of tracks the zone's own media continue, and are shown", async () => {
  const own = { type: 'playlist', id: 'p1' } as const;
  const { store, player, pass, sentTo } = createPlayer(
    { 'GET /next': tracksOf('p4', 'p5') },
    { state: { ...openPlaylist, zones: { currentZone: { ...zone, mediaToPlay: own } } } },
  );
  void store.dispatch(playerActions.startPlayingContext({ songs: tracksOf('a', 'p9') }));
  await pass(0.1);
  for (const [title, media] of [
    ['p9', null],
    ['p4', own],
  ]) {
    void store.dispatch(playerActions.nextTrack());
    await pass(0.1);
    expect(player()).toMatchObject({ currentTrack: { title }, mediaToPlay: media });
  }
  // The index moves behind p5, or the service would return p4 again. "p9" is in the playlist, too, but doesn't move the
  // index, because it was played from a list of tracks.
  expect(sentTo('PATCH /playlists/:id').map(({ body }) => body)).toEqual([{ index: 5 }]);
});

it('a track that the user adds to the queue does not move the index of the playlist', async () => {
  const { store, pass, sentTo } = createPlayer(
    { 'GET /next': tracksOf('p5', 'p6') },
    { state: openPlaylist },
  );
  const mediaToPlay = { type: 'playlist', id: 'p1' } as const;
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay, index: 3 }));
  store.dispatch(playerActions.addTrackToQueue({ track: trackOf('p2') }));
  void store.dispatch(playerActions.nextTrack());
  await pass(0.1);
  expect(sentTo('PATCH /playlists/:id').map(({ body }) => body)).toEqual([{ index: 3 }, { index: 6 }]);
});

it.each([
  { what: 'there is no network', answer: noAnswer },
  { what: 'the token can not be refreshed', answer: () => refuse(401) },
])('requests the next tracks until the service responds, if $what', async ({ answer }) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  let isDown = true;
  const { store, player, pass } = createPlayer(
    { 'GET /next': () => (isDown ? answer() : tracksOf('p1', 'p2')), 'POST /v1/token': noAnswer },
    { state: openPlaylist },
  );
  writeSession('token', { token: 'test-token', refreshToken: 'r', expiresAt: '', refreshTokenExpiresAt: '' });
  onTestFinished(() => writeSession('token', undefined));
  const mediaToPlay = { type: 'playlist', id: 'p1' } as const;
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay, index: 29 }));
  void store.dispatch(playerActions.nextTrack());
  await pass(0.2);
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 'p30' } });
  isDown = false;
  window.dispatchEvent(new Event('online'));
  await pass(0.2);
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 'p1' } });
});

it('Previous also works while the next track is loading', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { store, player, pass } = createPlayer({ 'GET /next': refuse(503) });
  await store.dispatch(startSongs(2));
  for (let step = 0; step < 2; step += 1) void store.dispatch(playerActions.nextTrack());
  await pass(0.2);
  expect(player()).toMatchObject({ loading: true, currentTrack: { id: 't2' } });
  void store.dispatch(playerActions.previousTrack());
  await pass(0.2);
  expect(player()).toMatchObject({ loading: false, currentTrack: { id: 't1' } });
});

it('Previous without a previous track does not cancel a Next that still waits', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  let isDown = true;
  const { store, heard, pass, sound } = createPlayer(
    { 'GET /next': () => (isDown ? noAnswer() : tracksOf('p1', 'p2')) },
    { state: openPlaylist },
  );
  sound.files[fileOf('p30')] = { duration: 5 };
  await store.dispatch(
    playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id: 'p1' }, index: 29 }),
  );
  await pass(6);
  void store.dispatch(playerActions.previousTrack());
  await pass(0.2);
  expect(heard()).toEqual([]);
  isDown = false;
  window.dispatchEvent(new Event('online'));
  await pass(0.2);
  expect(heard()).not.toEqual([]);
});

const startSongs = (count: number, index = 0) =>
  playerActions.startPlayingContext({ songs: tracksOf(...many('t', count)), index });

it('two clicks on Next move on by two tracks, a double click in the queue by one', async () => {
  const { store, player, pass } = createPlayer();
  await store.dispatch(startSongs(30));
  void store.dispatch(playerActions.nextTrack());
  void store.dispatch(playerActions.nextTrack());
  await pass(0.1);
  expect(player().currentTrack?.id).toBe('t3');
  void store.dispatch(playerActions.playFromQueue(4));
  void store.dispatch(playerActions.playFromQueue(4));
  await pass(0.1);
  expect(player().currentTrack?.id).toBe('t8');
  expect(player().lastPlayedTracks.map(({ id }) => id)).toEqual(['t1', 't2', 't3']);
  void store.dispatch(playerActions.previousTrack());
  void store.dispatch(playerActions.previousTrack());
  await pass(0.1);
  expect([player().currentTrack, ...player().queue].slice(0, 4).map(track => track?.id)).toEqual([
    't2',
    't3',
    't8',
    't9',
  ]);
});

it('a track that ends late, after a click on Next, skips no other track', async () => {
  const { store, player, pass } = createPlayer();
  await store.dispatch(startSongs(30));
  const { currentTrack } = player();
  void store.dispatch(playerActions.nextTrack());
  void store.dispatch(playerActions.moveOnFrom(currentTrack));
  await pass(0.1);
  expect(player().currentTrack?.id).toBe('t2');
});

it.each([
  { queue: 10, refills: 1 },
  { queue: 11, refills: 0 },
])('Next with $queue tracks in the queue requests more: $refills', async ({ queue, refills }) => {
  const { store, player, pass, sentTo } = createPlayer();
  await store.dispatch(startSongs(queue + 1));
  void store.dispatch(playerActions.nextTrack());
  await pass(0.1);
  expect(sentTo('GET /next')).toHaveLength(refills);
  expect(player().queue).toHaveLength(queue - 1 + refills * 20);
});

it.each([
  { size: 30, distance: 20 },
  { size: 22, distance: 20 },
  { size: 4, distance: 4 },
  { size: 1, distance: 1 },
])('a station of $size tracks repeats one after $distance tracks at least', async ({ size, distance }) => {
  const tracks = tracksOf(...many('n', size));
  const { store, player, pass } = createPlayer({
    'GET /next': ({ query }) => {
      const refused = query.getAll('reject[]');
      expect(refused.length).toBeLessThanOrEqual(20);
      return tracks.filter(({ id }) => !refused.includes(id)).slice(0, 20);
    },
  });
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } }));
  const played: unknown[] = [];
  for (let step = 0; step < 45; step += 1) {
    played.push(player().currentTrack?.id);
    void store.dispatch(playerActions.nextTrack());
    await pass(0.05);
  }
  const distances = played.map((id, at) => at - played.lastIndexOf(id, at - 1)).slice(size);
  expect(Math.min(...distances)).toBeGreaterThanOrEqual(distance);
});

it('Previous leads to the track before, also after the history was loaded', async () => {
  // The response lacks t2, which was skipped too early to count as played.
  const { store, player, pass } = createPlayer({ 'GET /last_played': tracksOf('t3', 't1', 't0') });
  await store.dispatch(startSongs(4));
  for (let step = 0; step < 2; step += 1) void store.dispatch(playerActions.nextTrack());
  await pass(0.1);
  for (const id of ['t2', 't1', 't0']) {
    await store.dispatch(playerActions.getRecentlyPlayedTracks());
    void store.dispatch(playerActions.previousTrack());
    await pass(0.1);
    expect(player().currentTrack?.id).toBe(id);
  }
});

it('tracks play without a gap until there is no next one', async () => {
  const { store, player, heard, pass, sound } = createPlayer({ 'GET /next': [] });
  sound.files = Object.fromEntries(many('t', 3).map(id => [fileOf(id), { duration: 20 }]));
  await store.dispatch(startSongs(3));
  const seen: unknown[] = [];
  for (let second = 0; second < 52; second += 1) {
    await pass(1);
    seen.push(heard().sort().join('+'));
  }
  expect([...new Set(seen)]).toEqual(['t1', 't1+t2', 't2', 't2+t3', 't3', '']);
  expect(seen.filter(each => each === '').length).toBeLessThan(5);
  expect(player()).toMatchObject({ playing: false, currentTrack: null });
  expect(document.title).toBe('Orvalia Web App');
});

it('a track that is paused while its URL is loading plays only after it is resumed', async () => {
  let release = () => {};
  const held = new Promise<void>(resolve => (release = resolve));
  const { store, heard, pass } = createPlayer({
    'GET /track/:id': () => held.then(() => ({ ...trackOf('t2'), url: fileOf('t2') })),
  });
  const [first, second] = tracksOf('t1', 't2').map((track, at) => (at ? { ...track, file: '' } : track));
  await store.dispatch(
    playerActions.startPlayingContext({ songs: [first, second].flatMap(song => song ?? []) }),
  );
  await pass(1);
  void store.dispatch(playerActions.nextTrack());
  void store.dispatch(playerActions.setPause());
  release();
  await pass(1);
  expect(heard()).toEqual([]);
  void store.dispatch(playerActions.resumePlaying());
  await pass(1);
  expect(heard()).toEqual(['t2']);
});

it('continues a track where its file broke off, without counting another play', async () => {
  const { store, player, heard, pass, sound } = createPlayer({
    'GET /track/:id': { ...trackOf('t1'), url: fileOf('fresh') },
  });
  sound.files[fileOf('t1')] = { breaksAt: 60 };
  await store.dispatch(startSongs(3));
  await pass(1);
  store.dispatch(playerActions.sendingLastTrack(true));
  await pass(59.5);
  await pass(2);
  expect(heard()).toEqual(['fresh']);
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 't1' }, sendingTrack: true });
  expect(player().currentTime).toBeGreaterThan(59);
});

it('continues with the same track as soon as the network is back', async () => {
  let isDown = true;
  const { store, player, heard, pass, sound } = createPlayer({
    'GET /audio/:id': () => (isDown ? noAnswer() : {}),
    'GET /track/:id': () => (isDown ? noAnswer() : { ...trackOf('t1'), url: fileOf('fresh') }),
  });
  sound.files[fileOf('t1')] = { isBroken: true };
  await store.dispatch(startSongs(3));
  await pass(40);
  expect(player()).toMatchObject({ playing: true, isStalled: true, currentTrack: { id: 't1' } });
  isDown = false;
  window.dispatchEvent(new Event('online'));
  await pass(2);
  expect(heard()).toEqual(['fresh']);
  expect(player().isStalled).toBe(false);
});

it.each([
  { what: 'are missing', broken: { isBroken: true } },
  // On a computer without an audio output, browsers may report the error only after the start.
  { what: 'break off just after the start', broken: { breaksAt: 0.05 } },
])('skips files that $what, and waits after three in a row', async ({ broken }) => {
  const showError = vi.spyOn(toasts, 'showGeneralError').mockImplementation(() => {});
  const { store, player, heard, pass, sound, sentTo } = createPlayer();
  for (const id of ['t1', 't2', 't4', 't5', 't6']) sound.files[fileOf(id)] = broken;
  await store.dispatch(startSongs(30));
  for (let step = 0; step < 12; step += 1) await pass(0.1);
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 't3' } });
  // Each broken file gets one request for a new URL. Missing files are noticed while preloading: t4 during t3.
  const asked = sentTo('GET /track/:id').map(({ path }) => path);
  expect(asked).toEqual(['/track/t1', '/track/t2', ...('isBroken' in broken ? ['/track/t4'] : [])]);
  await pass(2);
  void store.dispatch(playerActions.nextTrack());
  for (let step = 0; step < 12; step += 1) await pass(0.1);
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 't6' } });
  expect(showError).toHaveBeenCalledOnce();
  await pass(1);
  await pass(0.5);
  expect(heard()).toContain('t7');
});

it('skips a file that stalls again after it got a new URL', async () => {
  const { store, heard, pass, sound } = createPlayer();
  sound.files[fileOf('t1')] = { stallsAt: 60 };
  await store.dispatch(startSongs(3));
  await pass(61);
  await pass(23);
  await pass(22);
  expect(heard()).toEqual(['t2']);
});

it('skips missing files also during an outage, but waits after three in a row', async () => {
  const { store, player, heard, pass, sound } = createPlayer({ 'GET /track/:id': noAnswer });
  for (const id of ['t2', 't4', 't5', 't6']) sound.files[fileOf(id)] = { isBroken: true };
  await store.dispatch(startSongs(30));
  setServiceUnreachable(true);
  onTestFinished(() => setServiceUnreachable(false));
  for (const id of ['t3', 't6']) {
    void store.dispatch(playerActions.nextTrack());
    for (let step = 0; step < 8; step += 1) await pass(0.2);
    expect(player()).toMatchObject({ playing: true, currentTrack: { id } });
  }
  // t3 plays on while t6 is loading.
  expect(heard()).toEqual(['t3']);
});

it('waits for a file server that is out, and then continues', async () => {
  const { player, store, heard, pass, sound } = createPlayer({ 'GET /audio/:id': refuse(503) });
  for (const id of many('t', 30)) sound.files[fileOf(id)] = { isBroken: true };
  await store.dispatch(startSongs(30));
  for (let step = 0; step < 60; step += 1) await pass(1);
  expect(player()).toMatchObject({ playing: true, isStalled: true, currentTrack: { id: 't3' } });
  sound.files = {};
  await pass(16);
  await pass(1);
  expect(heard()).toEqual(['t3']);
});

it('music that loads long after the click still plays, and can fade', async () => {
  let release = () => {};
  const held = new Promise<void>(resolve => (release = resolve));
  const { store, heard, pass } = createPlayer({ 'GET /next': () => held.then(() => tracksOf('a', 'b')) });
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } }));
  await pass(10);
  release();
  await pass(1);
  expect(heard()).toEqual(['a']);
  void store.dispatch(playerActions.nextTrack());
  await pass(1);
  expect(heard().sort()).toEqual(['a', 'b']);
});

it.each([
  { what: 'has no URL yet', file: '' },
  { what: 'has an expired URL', file: 'expired' },
])('a next track that $what gets one in advance, and then starts without a request', async ({ file }) => {
  const { store, heard, pass, asked, sound } = createPlayer();
  sound.files = { expired: { isBroken: true }, [fileOf('b')]: { delayMs: 3_000 } };
  const songs = [trackOf('a'), { ...trackOf('b'), file }];
  await store.dispatch(playerActions.startPlayingContext({ songs }));
  for (let second = 0; second < 6; second += 1) await pass(1);
  const before = asked().filter(each => each === 'GET /track/b').length;
  await store.dispatch(playerActions.nextTrack());
  await pass(0.1);
  expect(heard()).toContain('b');
  expect([before, asked().filter(each => each === 'GET /track/b').length]).toEqual([1, 1]);
});

it.each([
  { meanwhile: 'nothing', act: () => {}, heardNext: ['t2'] },
  { meanwhile: 'a sign-out', act: (dispatch: AppDispatch) => dispatch(logout()), heardNext: [] },
])(
  'a browser resumes after a phone call; the next track after $meanwhile: $heardNext',
  async ({ act, heardNext }) => {
    const { store, player, heard, pass, sound } = createPlayer();
    sound.files[fileOf('t1')] = { duration: 20 };
    await store.dispatch(startSongs(3));
    await pass(5);
    const element = sound.elements.find(({ paused }) => !paused);
    element?.pause();
    await pass(1);
    expect(player().playing).toBe(false);
    await act(store.dispatch);
    void element?.play().catch(() => {});
    await pass(20);
    expect(heard()).toEqual(heardNext);
  },
);

it('shows Play if the browser blocks autoplay', async () => {
  const { store, player, pass, sound } = createPlayer();
  sound.pressedAt = -Infinity;
  await store.dispatch(startSongs(3));
  await pass(0.5);
  expect(player()).toMatchObject({ playing: false, currentTrack: { id: 't1' } });
});

it.each([
  {
    what: 'signing out',
    act: (dispatch: AppDispatch) => dispatch(logout()),
    after: { currentTrack: null, queue: [], mediaToPlay: null },
  },
  {
    what: 'a zone without media',
    act: (dispatch: AppDispatch) =>
      dispatch(playerActions.initializePlayerFromZone({ ...zone, id: 'z2', mediaToPlay: undefined })),
    after: { currentTrack: null, queue: [], mediaToPlay: null },
  },
  {
    what: 'a zone with a device',
    act: (dispatch: AppDispatch) =>
      dispatch(currentZoneChosen({ ...zone, id: 'd1', device: { brand: 'dudezid' } })),
    after: {},
  },
])('$what stops the music in the page', async ({ act, after }) => {
  const { store, player, heard, pass } = createPlayer();
  await store.dispatch(startSongs(3));
  await pass(1);
  expect(heard()).toEqual(['t1']);
  await act(store.dispatch);
  await pass(1);
  expect(heard()).toEqual([]);
  expect(player()).toMatchObject(after);
});

it.each([
  { which: 'the open playlist', state: openPlaylist, sounds: 'p1' },
  { which: 'another playlist', state: {}, sounds: 'n1' },
])('$which plays although its index can not be saved', async ({ state, sounds }) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { store, player, heard, pass } = createPlayer({ 'PATCH /playlists/:id': refuse(403) }, { state });
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id: 'p1' } }));
  await pass(0.2);
  expect(heard()).toEqual([sounds]);
  expect(player().queue.at(-1)?.id).toBe('n20');
});

it('if the zone was deleted, the clicked station plays in the one that replaces it', async () => {
  const { store, player, heard, pass, sentTo } = createPlayer({
    'PATCH /zones/z1': refuse(404),
    'GET /zones': [{ ...zone, _id: 'z2', id: 'z2' }],
  });
  const mediaToPlay = { type: 'station', id: 's1' } as const;
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay }));
  await pass(0.2);
  await pass(0.2);
  expect(heard()).toEqual(['n1']);
  expect(player()).toMatchObject({ playing: true, mediaToPlay });
  expect(sentTo('PATCH /zones/z2').map(({ body }) => body)).toEqual([{ mediaToPlay }]);
});

it.each([
  {
    what: 'a station',
    press: playerActions.startPlayingContext({ mediaToPlay: { type: 'station', id: 's1' } }),
    told: 'PATCH',
  },
  {
    what: 'the card of paused music',
    press: pressPlay({ context: { mediaToPlay: { type: 'station', id: 's1' } }, isCurrent: true }),
    told: 'PATCH',
  },
  { what: 'Play', press: playerActions.resumePlaying(), told: 'POST' },
])('a click on $what while another zone is loading applies to that zone', async ({ press, told }) => {
  const terrace = { ...zone, id: 'z2', _id: 'z2' };
  const { store, asked, pass } = createPlayer(
    { 'GET /zones/:id': terrace },
    { state: { player: { currentTrack: toQueued(trackOf('a')) } } },
  );
  void store.dispatch(setCurrentZone(terrace));
  store.dispatch(press);
  await pass(0.1);
  const zones = asked().filter(each => each.startsWith(`${told} /zones/`));
  expect(zones[0]).toContain('/zones/z2');
});

it.each([
  {
    what: 'a track of a playlist',
    press: playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id: 'p1' }, index: 3 }),
    zoneMedia: undefined,
    plays: 'p4',
  },
  { what: 'Next', press: playerActions.nextTrack(), zoneMedia: zone.mediaToPlay, plays: 'n1' },
  { what: 'Previous', press: playerActions.previousTrack(), zoneMedia: zone.mediaToPlay, plays: 't1' },
  { what: 'the queue', press: playerActions.playFromQueue(0), zoneMedia: zone.mediaToPlay, plays: 't3' },
])('a click on $what while another zone is loading plays there', async ({ press, zoneMedia, plays }) => {
  const terrace = { ...zone, id: 'z2', _id: 'z2', mediaToPlay: zoneMedia };
  const { store, heard, pass } = createPlayer({ 'GET /zones/:id': terrace }, { state: openPlaylist });
  vi.spyOn(playerPort, 'initializePlayerFromZone').mockImplementation(
    chosen => void store.dispatch(playerActions.initializePlayerFromZone(chosen)),
  );
  await store.dispatch(startSongs(3));
  await store.dispatch(playerActions.nextTrack());
  void store.dispatch(setCurrentZone(terrace));
  void store.dispatch(press);
  await pass(0.2);
  expect(heard()).toEqual([plays]);
});

it('a click in the queue while a zone with a device is loading sends no command to the device', async () => {
  const warn = vi.spyOn(toasts, 'showWarningToast').mockReturnValue();
  const terrace = { ...zone, id: 'z2', _id: 'z2', device: { brand: 'dudezid' } };
  const { store, sentTo, pass } = createPlayer({ 'GET /zones/:id': terrace });
  await store.dispatch(startSongs(2));
  vi.spyOn(playerPort, 'initializePlayerFromZone').mockImplementation(
    chosen => void store.dispatch(playerActions.initializePlayerFromZone(chosen)),
  );
  void store.dispatch(setCurrentZone(terrace));
  void store.dispatch(playerActions.playFromQueue(0));
  await pass(0.1);
  expect(sentTo('POST /zones/:id/command')).toEqual([]);
  expect(warn).toHaveBeenCalledOnce();
});

it('tells the user that there is nothing to play, and reloads the library', async () => {
  const warn = vi.spyOn(toasts, 'showWarningToast').mockImplementation(() => {});
  const { store, player, sentTo } = createPlayer({ 'GET /next': [] });
  const mediaToPlay = { type: 'station', id: 'empty' } as const;
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay }));
  expect(player()).toMatchObject({ playing: false, currentTrack: null, loading: false });
  expect(warn).toHaveBeenCalledOnce();
  expect(sentTo('GET /stations')).toHaveLength(1);
});

it('a playlist that skips explicit tracks starts with the row after an explicit one', async () => {
  const tracks = tracksOf('p1', 'p2', 'p3', 'p4').map((track, at) => ({
    ...track,
    isExplicit: at % 2 === 0,
  }));
  const { store, heard, pass } = createPlayer(
    {},
    { state: { playlist: { playlist: { ...playlist, skipExplicit: true }, tracks } } },
  );
  const mediaToPlay = { type: 'playlist', id: 'p1' } as const;
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay, index: 2 }));
  await pass(0.2);
  expect(heard()).toEqual(['p4']);
});

it.each([
  { list: 'a playlist that another computer has changed', id: 'p1' },
  { list: 'liked tracks', id: 'liked-tracks' },
])('the clicked track of $list plays at once, even if its index has changed', async ({ id }) => {
  const held = new Promise(resolve => onTestFinished(() => resolve(playlist)));
  const { store, player, heard, pass } = createPlayer(
    { 'PATCH /playlists/:id': () => held },
    { state: { ...openPlaylist, likedSongs: { items: tracksOf('a', 'b', 'c') } } },
  );
  const track = trackOf('p9');
  void store.dispatch(
    playerActions.startPlayingContext({ mediaToPlay: { type: 'playlist', id }, index: 1, track }),
  );
  await pass(0.2);
  expect(heard()).toEqual(['p9']);
  expect(player().mediaToPlay?.id).toBe(id);
});

const rude = { ...trackOf('rude'), isExplicit: true };
const mayHearAll: User = { email: '', role: 'location', permissions: ['track:explicit:play'] };
const family = { mediaToPlay: { type: 'playlist', id: 'p1' } as const };

it.each([
  {
    what: 'that the user may not hear',
    user: { ...mayHearAll, permissions: [] },
    request: { songs: [rude], index: 0 },
  },
  { what: 'in a playlist that skips it', user: mayHearAll, request: { ...family, track: rude } },
  {
    what: 'that is banned, on a device',
    user: mayHearAll,
    request: { ...family, track: trackOf('no') },
    currentZone: { ...zone, device: { brand: 'dudezid' } },
  },
])('a click on a track $what tells why it does not play', async ({ user, request, currentZone = zone }) => {
  const warn = vi.spyOn(toasts, 'showWarningToast').mockReturnValue();
  const playlistThatSkips = { playlist: { ...playlist, skipExplicit: true } };
  const { store, player, requests } = createPlayer(
    {},
    {
      state: {
        auth: { user },
        playlist: playlistThatSkips,
        bannedSongs: { ids: { no: true } },
        zones: { currentZone },
      },
    },
  );
  await store.dispatch(playerActions.startPlayingContext(request));
  expect(warn).toHaveBeenCalledOnce();
  expect(player().startNumber).toBe(0);
  expect(requests).toEqual([]);
});

it('a change of the order replaces the queue, starting after the current track', async () => {
  const { store, player, sentTo, pass } = createPlayer(
    { 'GET /next': tracksOf('p5', 'p6', 'p4', 'p5') },
    { state: openPlaylist },
  );
  const mediaToPlay = { type: 'playlist', id: 'p1' } as const;
  await store.dispatch(playerActions.startPlayingContext({ mediaToPlay, index: 3 }));
  store.dispatch(reloadQueueOf('p1'));
  await pass(0.1);
  expect(sentTo('PATCH /playlists/:id').map(({ body }) => body)).toEqual([{ index: 3 }, { index: 4 }]);
  expect(player().queue.map(({ id }) => id)).toEqual(['p5', 'p6']);
});

it.each([
  { current: 'p5', queue: ['p6', 'p7'], asked: 1 },
  { current: 'p7', queue: ['p8', 'p9'], asked: 2 },
])('a zone restored at $current of its playlist continues with $queue', async ({ current, ...then }) => {
  const playing = { metadata: { id: current, title: current } };
  const currentZone = { ...zone, mediaToPlay: { type: 'playlist', id: 'p1' } as const, playing };
  let next = 4;
  const { store, player, pass, sentTo } = createPlayer(
    {
      'GET /next': () => tracksOf(...playlist.tracks.slice(next - 1, next + 3)),
      'PATCH /playlists/:id': ({ body }) => {
        next = (body as { index: number }).index + 1;
        return playlist;
      },
    },
    { state: { ...openPlaylist, zones: { currentZone } } },
  );
  void store.dispatch(playerActions.initializePlayerFromZone(currentZone));
  await pass(0.2);
  expect(
    player()
      .queue.map(({ id }) => id)
      .slice(0, 2),
  ).toEqual(then.queue);
  expect(sentTo('GET /next')).toHaveLength(then.asked);
});

it("a zone whose record names a track without an id continues with the zone's media", async () => {
  const { store, heard, pass, asked, sentTo } = createPlayer();
  const playing = { title: 'Paper Ferries', artistName: 'Ada', started: '2026-11-05T09:00:00Z' };
  void store.dispatch(playerActions.initializePlayerFromZone({ ...zone, playing }));
  await pass(0.1);
  await store.dispatch(playerActions.resumePlaying());
  await pass(0.5);
  expect(heard()).toEqual(['n1']);
  expect(sentTo('GET /next')[0]?.query.getAll('reject[]')).toEqual([]);
  expect(asked().join()).not.toContain('device:');
});

it('a station that is paused while it is loading is reported when it plays', async () => {
  const { store, pass, sentTo } = createPlayer();
  const mediaToPlay = { type: 'station', id: 's1' } as const;
  void store.dispatch(playerActions.startPlayingContext({ mediaToPlay }));
  void store.dispatch(playerActions.setPause());
  await pass(0.5);
  expect(sentTo('POST /zones/:id/playing')).toEqual([]);
  await store.dispatch(playerActions.resumePlaying());
  expect(sentTo('POST /zones/:id/playing')).toHaveLength(1);
});

it('a zone that has never played starts with its media, and reports the track', async () => {
  const { store, player, heard, pass, sentTo } = createPlayer();
  void store.dispatch(playerActions.initializePlayerFromZone(zone));
  await pass(0.1);
  expect(selectLockReason(store.getState())).toBe(null);
  expect(player()).toMatchObject({ playing: false, currentTrack: { id: 'n1' } });
  await store.dispatch(playerActions.resumePlaying());
  await pass(0.5);
  expect(heard()).toEqual(['n1']);
  expect(sentTo('POST /zones/z1/playing').map(({ body }) => body)).toMatchObject([{ trackId: 'n1' }]);
});

it.each([
  { what: 'Play', presses: [playerActions.resumePlaying()], hears: ['n1'] },
  { what: 'Play and Pause', presses: [playerActions.resumePlaying(), playerActions.setPause()], hears: [] },
])('$what right after a change to a zone that has never played: $hears', async ({ presses, hears }) => {
  const { store, heard, pass, sentTo } = createPlayer();
  void store.dispatch(playerActions.initializePlayerFromZone(zone));
  for (const press of presses) void store.dispatch(press);
  await pass(0.5);
  expect(heard()).toEqual(hears);
  expect(sentTo('POST /zones/z1/playing')).toHaveLength(hears.length);
});

it('a zone whose last track was deleted waits for Play, and then plays the next one', async () => {
  const { store, player, heard, pass } = createPlayer({ 'GET /track/:id': refuse(404) });
  const playing = { metadata: { id: 'gone', title: 'Gone' } };
  void store.dispatch(playerActions.initializePlayerFromZone({ ...zone, playing }));
  await pass(3);
  expect(player()).toMatchObject({ playing: false, currentTrack: { id: 'gone' } });
  void store.dispatch(playerActions.resumePlaying());
  await pass(0.5);
  expect(heard()).toEqual(['n1']);
});
