import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { userLeft } from '../../core/auth/authActions';
import { type Answers, createTestStore } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import type { Zone } from '../../core/zones/zoneTypes';
import { pressPlay, type PlayContext } from '../start/pressPlay';
import { playerActions } from '../state/playerActions';
import { newPress } from '../start/press';
import { playerSlice } from '../state/playerSlice';
import { initialState } from '../state/playerStateRules';
import { fetchPreviewUrl, invalidatePreviewUrl } from './previewCache';

const press = (context: PlayContext) => pressPlay({ context, isCurrent: false });

const zone: Zone = { _id: 'z1', id: 'z1', name: 'Bar', active: true, isStreaming: true };
const queued = { ...normalizeTrack({ id: 'q', title: 'Queued' }), queueId: 1 };
const song = normalizeTrack({ id: 't1', title: 'Tide', isrc: ' ab1 ', file: 'whole', duration: 20 });
const outside = normalizeTrack({
  id: '4uLU6hMCjMI75M1A2tKUQC',
  title: 'Far',
  source: 'spotify',
  isrc: 'ab1',
});

const previewsOf = (url: string): Answers => ({
  'GET /tracks/previews': ({ query }) => ({
    previews: query
      .get('isrcs')
      ?.split(',')
      .map(isrc => ({ isrc, url, available_preview: url !== '' })),
  }),
});

function open(answers: Answers = previewsOf('licensed'), device?: Zone['device']) {
  const currentZone = { ...zone, device };
  const page = createTestStore({
    answers: { 'GET /next': [], ...answers },
    state: {
      zones: { zones: [currentZone], currentZone },
      player: {
        ...initialState,
        queue: [queued],
        currentTrack: { ...queued, id: 'c', queueId: 2 },
        playing: true,
      },
    },
    playerReducer: playerSlice.reducer,
  });
  // Ends pending retries: they would send requests during the next tests.
  onTestFinished(() => void page.store.dispatch(userLeft()));
  return { ...page, player: () => page.store.getState().player };
}

beforeEach(() => {
  invalidatePreviewUrl('ab1');
  vi.spyOn(toasts, 'showWarningToast').mockImplementation(() => {});
});

it.each([
  { url: 'licensed', source: 'licensing', file: 'licensed' },
  { url: '', source: 'catalogue', file: 'whole' },
])('previews a catalogue track from $source, and keeps the queue', async ({ url, source, file }) => {
  const { store, player } = open(previewsOf(url));
  await store.dispatch(press({ previewTrack: song }));
  expect(player()).toMatchObject({ playing: true, duration: 20, queue: [queued] });
  expect(player().currentTrack).toMatchObject({ id: 't1', isPreview: true, previewSource: source, file });
  await store.dispatch(press({ previewTrack: song }));
  expect(player().playing).toBe(false);

  await store.dispatch(playerActions.nextTrack());
  expect(player()).toMatchObject({ currentTrack: { id: 'q' }, lastPlayedTracks: [] });
});

it('a previewed track keeps its id if the complete record has it in another field', async () => {
  const { store, player } = open({ 'GET /track/t1': { _id: 't1', title: 'Tide', file: 'whole' } });
  await store.dispatch(press({ previewTrack: normalizeTrack({ id: 't1' }) }));
  expect(player().currentTrack).toMatchObject({ id: 't1', isPreview: true });
});

it('of two previews the one plays that was clicked last', async () => {
  const { store, player } = open();
  await Promise.all([
    store.dispatch(press({ previewTrack: song })),
    store.dispatch(press({ songs: [outside] })),
  ]);
  expect(player().currentTrack).toMatchObject({ id: outside.id, isPreview: true });
});

it('a preview plays even if music that was clicked before it arrives first', async () => {
  const { store, player } = open();
  store.dispatch(playerActions.moveDeferred());
  const pressed = store.dispatch(press({ previewTrack: song }));
  store.dispatch(playerActions.movedOn(queued));
  await pressed;
  expect(player()).toMatchObject({ playing: true, currentTrack: { id: 't1', isPreview: true } });
});

it('a preview does not start after a later click on Next, even if other music is loading', async () => {
  const { store, player } = open({
    ...previewsOf('licensed'),
    'PATCH /zones/:id': () => new Promise(() => {}),
  });
  void store.dispatch(press({ mediaToPlay: { type: 'station', id: 's' } }));
  const pressed = store.dispatch(press({ previewTrack: song }));
  store.dispatch(playerActions.movedOn(queued));
  await pressed;
  expect(player()).toMatchObject({ loading: true, currentTrack: { id: 'q' } });
});

it('a preview cancels a Next that still waits for a track', async () => {
  const { store, player } = open();
  store.dispatch(playerActions.moveDeferred());
  await store.dispatch(press({ previewTrack: song }));
  expect(player()).toMatchObject({ loading: false, isMovePending: false });
});

it('a zone with a device has no previews, and a click on one does not cancel earlier clicks', async () => {
  const { store, player, requests } = open(undefined, { brand: 'dudezid' });
  const earlier = newPress();
  await store.dispatch(press({ previewTrack: song }));
  await store.dispatch(press({ songs: [outside] }));
  expect(player().currentTrack?.id).toBe('c');
  expect(requests).toEqual([]);
  expect(toasts.showWarningToast).toHaveBeenCalledTimes(2);
  expect(earlier.isNewest()).toBe(true);
});

it('previews no track that the user may not hear', async () => {
  const { store, player, requests } = open();
  await store.dispatch(press({ previewTrack: { ...song, isExplicit: true } }));
  await store.dispatch(press({ songs: [{ ...outside, isExplicit: true }] }));
  expect(player().currentTrack?.id).toBe('c');
  expect(requests).toEqual([]);
});

it('requests the URLs of a whole list together, and each only once', async () => {
  const { sentTo } = open();
  const urls = await Promise.all(['x1', 'X2 ', 'x1', ''].map(fetchPreviewUrl));
  expect(urls).toEqual(['licensed', 'licensed', 'licensed', null]);
  await fetchPreviewUrl('x2');
  expect(sentTo('GET /tracks/previews').map(({ query }) => query.get('isrcs'))).toEqual(['X1,X2']);
});
