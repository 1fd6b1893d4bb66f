/*
 * Tests the order in which a shuffled playlist plays, from title keys up to whole cycles. The
 * first tests call pure functions; the last two dispatch `buildShuffledQueue` to a store with the
 * real player reducer. There, each call reads what the one before it recorded as served, pending
 * or part of the cycle, so the order of calls matters.
 */
import { expect, it } from 'vitest';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { createTestStore } from '../../core/store/testStore';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import { initialState } from '../state/playerStateRules';
import { playerSlice } from '../state/playerSlice';
import { nextPlaylistIndexAfter } from '../start/playlistContext';
import { buildShuffledQueue } from './shuffleCycle';
import { normalizeTitleForSpacing, orderByTitleSpacing, orderWithSpacingOrFirst } from './titleSpacing';

/**
 * The title doubles as the id, so one word identifies a track in playlists and in expected
 * results.
 */
const trackOf = (title: string) => normalizeTrack({ id: title, title });
const titles = (tracks: { title: string }[]) => tracks.map(({ title }) => title).join(' ');

// A dash cuts off the rest only with spaces around it, so "Half-Time" keeps both words. A bracket
// cuts only after some other character, so "(Not) Alone" stays whole.
it.each([
  { title: '  Café del Mar ', key: 'cafe del mar' },
  { title: 'CAFE DEL MAR – Live', key: 'cafe del mar' },
  { title: 'Café del Mar (Remix) [2020]', key: 'cafe del mar' },
  { title: 'Cafe del Mar feat. Ada', key: 'cafe del mar' },
  { title: 'Cafe del Marinade', key: 'cafe del marinade' },
  { title: 'Half-Time', key: 'half time' },
  { title: '(Not) Alone', key: 'not alone' },
  { title: undefined, key: '' },
])('"$title" counts as "$key"', ({ title, key }) => {
  expect(normalizeTitleForSpacing(title)).toBe(key);
});

it('puts five other tracks between two with the same title, if there are enough', () => {
  const recent = ['a', 'b', 'c', 'd', 'e'];
  // "a" has four titles after it, one too few. Once "f" is placed there are five, and "a (Live)"
  // may follow.
  expect(titles(orderByTitleSpacing([trackOf('a (Live)'), trackOf('f')], recent, 5).ordered)).toBe(
    'f a (Live)',
  );
  const alone = orderByTitleSpacing([trackOf('a (Live)')], recent, 5);
  expect([titles(alone.ordered), titles(alone.deferred)]).toEqual(['', 'a (Live)']);
  expect(titles(orderWithSpacingOrFirst([trackOf('a (Live)')], recent, 5))).toBe('a (Live)');
});

// The last listed id that the playlist contains decides: "t3" is at index 2, so 3 comes next.
// After the final track the index wraps to 0.
it.each([
  { after: ['t1', 't3', 'other'], index: 3 },
  { after: ['t4'], index: 0 },
  { after: ['other'], index: undefined },
])('a playlist of four tracks continues after $after at index $index', ({ after, index }) => {
  expect(nextPlaylistIndexAfter(['t1', 't2', 't3', 't4'], after)).toBe(index);
});

it('plays every track once before any is repeated, and then in the same order', () => {
  const ids = Array.from({ length: 45 }, (_, place) => `t${place}`);
  const playlist = { id: 'p', _id: 'p', type: 'PLAYLIST', shuffle: true, tracks: ids } as Playlist;
  const { store } = createTestStore({
    playerReducer: playerSlice.reducer,
    state: {
      playlist: { playlist },
      player: { ...initialState, mediaToPlay: { type: 'playlist', id: 'p' } },
    },
  });
  const tracks = ids.map(trackOf);
  const ask = (batch: typeof tracks) =>
    store.dispatch(buildShuffledQueue([], batch, true)).map(({ id }) => id);
  // The batches overlap, and only unserved tracks are queued: 20, then 10, then 15.
  const first = [tracks.slice(0, 20), tracks.slice(10, 30), tracks.slice(25, 45)].flatMap(ask);
  expect(first).toEqual(ids);
  // The second cycle repeats the order of the first, whatever the service returns.
  const second = [tracks.slice(7, 27), tracks.slice(0, 20), tracks.slice(3, 23)].map(ask);
  // The first call queues 20 of the 45 and leaves 25 pending. The later calls use up those, 20 and
  // then 5, without looking at their batches.
  expect(second.map(({ length }) => length)).toEqual([20, 20, 5]);
  expect(second.flat()).toEqual(ids);
});

it('a track that was removed from the playlist, or added to the queue by hand, loses its turn in the cycle', () => {
  const tracks = ['added', 'kept'];
  const playlist = { id: 'p', _id: 'p', type: 'PLAYLIST', shuffle: true, tracks } as Playlist;
  const { store } = createTestStore({
    playerReducer: playerSlice.reducer,
    state: {
      playlist: { playlist },
      player: {
        ...initialState,
        mediaToPlay: { type: 'playlist', id: 'p' },
        shuffleCycle: [trackOf('removed')],
        shufflePending: ['removed', 'added', 'kept'].map(trackOf),
      },
    },
  });
  // The batch is empty, so "kept" can come only from the pending tracks.
  expect(titles(store.dispatch(buildShuffledQueue([trackOf('added')], [], true)))).toBe('kept');
  // The next cycle contains the added track again.
  expect(titles(store.dispatch(buildShuffledQueue([], [], true)))).toBe('added kept');
});
