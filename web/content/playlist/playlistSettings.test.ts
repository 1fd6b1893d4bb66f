// @vitest-environment happy-dom
import { expect, it, onTestFinished, vi } from 'vitest';
import { playlistActions } from '../../core/playlists/playlistSlice';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { createTestStore, refuse } from '../../core/store/testStore';
import { syncOfflineContent } from '../../library/offline/syncOfflineContent';
import { createCopy, openDesktop } from '../../library/offline/testHost';
import { changeSetting } from './playlistSettings';

const playlist = normalizePlaylist({ id: 'p' });

/**
 * Prepares a page, a server and a downloaded copy of playlist `p` that start with the same
 * settings. `served` is the server's record: a PATCH that contains `shuffle` is refused, and any
 * other is merged into the record, so that a later GET returns it.
 */
function createStore(settings: Partial<Playlist> = { skipExplicit: true }) {
  // The refused requests are expected, so their errors needn't fill the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  const copy = createCopy({ metadata: { _offlineUserId: 'me', ...settings } });
  const { manifests } = openDesktop({ playlists: { p: copy } });
  const served = { ...playlist, ...settings };
  const test = createTestStore({
    answers: {
      'GET /playlists/p': () => served,
      'PATCH /playlists/p': ({ body }: { body: unknown }) =>
        'shuffle' in (body as object) ? refuse(500) : Object.assign(served, body),
    },
    state: { playlist: { playlist: { ...playlist, ...settings } } },
  });
  return {
    ...test,
    served,
    // Both readers are functions, because the page and the copy have to be read anew after each
    // change.
    readOpen: () => test.store.getState().playlist.playlist,
    readCopy: () => manifests.playlists.p?.metadata,
  };
}

it('reverts only the setting that failed, on the page and in the downloaded copy', async () => {
  const { store, readOpen, readCopy } = createStore();
  const changes = [
    store.dispatch(changeSetting('p', 'shuffle', true)),
    store.dispatch(changeSetting('p', 'skipExplicit', false)),
  ];
  // No response has arrived yet: `changeSetting` updates the page before it waits for anything.
  expect(readOpen()).toMatchObject({ shuffle: true, skipExplicit: false });
  expect(await Promise.all(changes)).toEqual([false, true]);
  expect(readOpen()).toMatchObject({ shuffle: false, skipExplicit: false });
  expect(readCopy()).toMatchObject({ shuffle: false, skipExplicit: false });
});

// Both cases end with a failed `false`. Reverting by negation would show true, so the value has to
// come from the server, which still holds false.
it.each([
  { presses: 'two quick clicks', values: [true, false] },
  { presses: 'a value that is already set', values: [false] },
])('failed requests change nothing: $presses', async ({ values }) => {
  const { store, readOpen, readCopy } = createStore();
  await Promise.all(values.map(value => store.dispatch(changeSetting('p', 'shuffle', value))));
  expect([readOpen(), readCopy()]).toMatchObject([{ shuffle: false }, { shuffle: false }]);
});

it('shows the last of two quick changes when the first response arrives', async () => {
  // Collects the resolver of each PATCH, so that the test decides when a response arrives.
  const answers: (() => void)[] = [];
  const { store } = createTestStore({
    answers: { 'PATCH /playlists/p': () => new Promise<void>(resolve => answers.push(resolve)) },
    state: { playlist: { playlist } },
  });
  const [first] = [true, false].map(value => store.dispatch(changeSetting('p', 'shuffle', value)));
  // Requests for the same setting of a playlist run one after the other, so the second PATCH waits
  // for the first response.
  await vi.waitFor(() => expect(answers).toHaveLength(1));
  answers[0]?.();
  await first;
  // The first change is no longer the latest press when it completes, so it shows the value of the
  // second one again.
  expect(store.getState().playlist.playlist?.shuffle).toBe(false);
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  answers[1]?.();
});

it('a failed request does not change the page of another playlist', async () => {
  const { store, readOpen } = createStore();
  const change = store.dispatch(changeSetting('p', 'shuffle', true));
  // The other playlist has `shuffle` on, so a revert that ignored the id would turn it off and
  // fail the comparison.
  const other = normalizePlaylist({ id: 'other', shuffle: true });
  store.dispatch(playlistActions.setPlaylist({ playlist: other }));
  await change;
  expect(readOpen()).toEqual(other);
});

// A held change is sent only if the server still has the value from before it. In the second case
// that value is undefined on both sides, which counts as unchanged. In the third, the user ends at
// true again while the server has moved to false, so nothing is sent and the copy takes over
// false.
it.each([
  { others: "haven't changed it", before: true, presses: [false], now: true, sent: [false] },
  { others: 'have never set it', presses: [false], sent: [false] },
  { others: 'have changed it meanwhile', before: true, presses: [false, true], now: false, sent: [] },
])('later sends $sent for an offline change if other users $others', async expected => {
  const { before, presses, now, sent } = expected;
  const { store, served, requests, readOpen, readCopy, sentTo } = createStore({ skipExplicit: before });
  vi.stubGlobal('navigator', { onLine: false });
  for (const value of presses) {
    await store.dispatch(changeSetting('p', 'skipExplicit', value));
    expect([readOpen(), readCopy()]).toMatchObject([{ skipExplicit: value }, { skipExplicit: value }]);
  }
  // With a copy at hand, `changeSetting` returns before it queues a request.
  expect(requests).toEqual([]);
  // Plays the part of the other users, before this one is online again.
  served.skipExplicit = now;
  vi.stubGlobal('navigator', { onLine: true });
  // The sync starts right here; the function that it returns runs when the test ends.
  onTestFinished(syncOfflineContent('me'));
  // Once the held value is cleared, the sync has dealt with the change, and the requests can be
  // counted.
  await vi.waitFor(() => expect(readCopy()).toMatchObject({ skipExplicit: false, _held_skipExplicit: null }));
  expect(sentTo('PATCH /playlists/p').map(({ body }) => body)).toEqual(
    sent.map(skipExplicit => ({ skipExplicit })),
  );
});
