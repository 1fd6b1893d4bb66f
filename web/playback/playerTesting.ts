import { onTestFinished } from 'vitest';
import { userLeft } from '../core/auth/authActions';
import type { Playlist } from '../core/playlists/playlistTypes';
import { type Answers, createTestStore } from '../core/store/testStore';
import { normalizeTrack } from '../core/tracks/trackRecords';
import type { Zone } from '../core/zones/zoneTypes';
import { startQueueEffects } from './queue/queueEffects';
import { FakeSound } from './sound/fakeAudio';
import { playerSlice } from './state/playerSlice';

// For tests of the player: a zone, an open playlist of thirty tracks, and a service that serves both.

export const fileOf = (id: string) => `http://sound.test/audio/${id}`;
export const trackOf = (id: string) => normalizeTrack({ id, title: id, artistName: 'Ada', file: fileOf(id) });
export const tracksOf = (...ids: string[]) => ids.map(trackOf);
export const many = (name: string, count: number) =>
  Array.from({ length: count }, (_, place) => `${name}${place + 1}`);

export const zone: Zone = {
  _id: 'z1',
  id: 'z1',
  name: 'Bar',
  active: true,
  isStreaming: false,
  mediaToPlay: { type: 'station', id: 's0' },
};
export const playlist = {
  id: 'p1',
  _id: 'p1',
  type: 'PLAYLIST',
  shuffle: false,
  tracks: many('p', 30),
} as Playlist;
export const openPlaylist = { playlist: { playlist, tracks: tracksOf(...many('p', 30)) } };

/** Waits for responses of the fake service, which take real time. */
export const wait = () => new Promise(resolve => setTimeout(resolve, 10));

export function createPlayer(answers: Answers = {}, state: Parameters<typeof createTestStore>[0] = {}) {
  const sound = new FakeSound();
  const service = createTestStore({
    answers: {
      'GET /next': tracksOf(...many('n', 20)),
      'PATCH /zones/:id': { id: 'z1' },
      'PATCH /playlists/:id': playlist,
      'POST /zones/:id/playing': {},
      'POST /last_played': {},
      'GET /track/:id': ({ path }: { path: string }) => ({
        ...trackOf(path.slice(7)),
        url: fileOf(path.slice(7)),
      }),
      ...answers,
    },
    state: { zones: { zones: [zone], currentZone: zone }, ...state.state },
    playerReducer: playerSlice.reducer,
    playerMiddleware: sound.middleware,
  });
  const { store, requests, listen } = service;
  startQueueEffects(listen);
  // Ends pending retries: they would send requests during the next test.
  onTestFinished(() => {
    store.dispatch(userLeft());
    window.dispatchEvent(new Event('online'));
  });
  return {
    ...service,
    sound,
    player: () => store.getState().player,
    heard: () => Object.keys(sound.heard).map(url => url.split('/').at(-1)),
    asked: () => requests.map(({ method, path }) => `${method} ${path}`),
    async pass(seconds: number) {
      await wait();
      await sound.pass(seconds);
      await wait();
    },
  };
}
