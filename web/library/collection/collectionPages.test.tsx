// @vitest-environment happy-dom
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, it, vi } from 'vitest';
import { userRecognized } from '../../core/auth/authActions';
import { noAnswer, type Answers } from '../../core/store/testStore';
import type { Zone } from '../../core/zones/zoneTypes';
import { resizeWindow } from '../../kit/screen/testWindow';
import { startTexts } from '../../texts/language';
import { anna, draw, zone } from '../rows/rowTesting';
import { doubleClick, findRow, song } from '../tracks/trackTesting';
import { BannedSongsPage, LikedSongsPage } from './TrackCollectionPage';

startTexts();
beforeEach(() => resizeWindow(1300));

/**
 * Not in the order of the titles: sorting gives a, b, c, so the places of a and b on screen differ
 * from their stored ones.
 */
const songs = [song('b'), song('a'), song('c')];

/**
 * The given answers are spread last, so a test can replace the default one for `GET /liked`.
 */
const show = (answers: Answers = {}, currentZone: Zone | null = null) =>
  draw(<LikedSongsPage />, { zones: { currentZone } }, { 'GET /liked': { songs }, ...answers });

it('shows the name and the length of the list', async () => {
  draw(<BannedSongsPage />, { auth: { user: null } }, { 'GET /banned': { songs: songs.slice(0, 1) } });
  expect(await screen.findByText(/• 1 song$/)).toBeTruthy();
  expect(screen.getByRole('heading', { name: 'Banned tracks' })).toBeTruthy();
});

it('plays the clicked row, also while the list is sorted', async () => {
  const { store } = show();
  await screen.findByTitle('Song a');
  fireEvent.click(screen.getByRole('button', { name: 'Title' }));
  doubleClick(findRow('Song b'));
  await waitFor(() => expect(store.getState().player.currentTrack?.id).toBe('b'));
  // Sorted by title, only c follows b. In the stored order b comes first, and both a and c would
  // be in the queue.
  expect(store.getState().player.queue.map(({ id }) => id)).toEqual(['c']);
});

it('shows changes by other computers when the page opens, and while it is open', async () => {
  // The store starts with a loaded list, so the page has rows to show before its own request is
  // answered.
  const kept = { items: songs, ids: { b: true, a: true, c: true } as const, total: 3, hasFetched: true };
  const love = { ...anna, love: ['b', 'a', 'c'] };
  // The answer reads this variable at each request, so a new value stands for a change made on
  // another computer.
  let served = songs.slice(1);
  const answers = { 'GET /liked': () => ({ songs: served }) };
  const { store } = draw(<LikedSongsPage />, { auth: { user: love }, likedSongs: kept }, answers);
  await waitFor(() => expect(screen.queryByTitle('Song b')).toBeNull());
  served = songs.slice(2);
  // The page stays open here. The news arrives as a user record whose `love` has shrunk to c, and
  // the row of a has to go.
  act(() => void store.dispatch(userRecognized({ ...love, love: ['c'] })));
  await waitFor(() => expect(screen.queryByTitle('Song a')).toBeNull());
  expect(screen.getByTitle('Song c')).toBeTruthy();
});

it('sends a device the index in the original order of the list', async () => {
  const device = { ...zone, streamingDevice: 'd', device: { brand: 'dudezid' }, online: true } as Zone;
  const { sentTo } = show({ 'POST /zones/:id/command': {} }, device);
  await screen.findByTitle('Song a');
  fireEvent.click(screen.getByRole('button', { name: 'Title' }));
  doubleClick(findRow('Song a'));
  // After sorting, a is at index 0 on screen, but the device gets 1, its place in b, a, c.
  await waitFor(() => expect(sentTo('PATCH /playlists/liked-tracks')[0]?.body).toEqual({ index: 1 }));
});

it('shows skeletons while the sign-in is loading the list', async () => {
  // A load that is already awaited keeps the page from starting its own, so nothing ends the
  // loading state during the test.
  draw(<LikedSongsPage />, { likedSongs: { loads: { list: { awaited: 'by the sign-in' } } } });
  await act(async () => {});
  expect(screen.queryByText('No tracks to display')).toBeNull();
  expect(document.querySelectorAll('.track-row-skeleton')).toHaveLength(10);
});

it('shows an error instead of an empty list when loading fails', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // Read at each request, so the same answer fails first and succeeds on the retry. The list is
  // still empty then, but as an answered one it shows the text for no tracks.
  let isOnline = false;
  show({ 'GET /liked': () => (isOnline ? { songs: [] } : noAnswer()) });
  const retry = await screen.findByRole('button', { name: 'Try again' });
  isOnline = true;
  fireEvent.click(retry);
  expect(await screen.findByText('No tracks to display')).toBeTruthy();
});
