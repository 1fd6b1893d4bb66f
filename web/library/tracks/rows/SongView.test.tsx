// @vitest-environment happy-dom
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, it } from 'vitest';
import type { RootState } from '../../../core/store/rootState';
import type { Answers } from '../../../core/store/testStore';
import { currentZoneChosen } from '../../../core/zones/zonesActions';
import { setCurrentZone } from '../../../core/zones/zonesOperations';
import { resizeWindow } from '../../../kit/screen/testWindow';
import { toQueued } from '../../../playback/queue/queuedTracks';
import { initialState } from '../../../playback/state/playerStateRules';
import { startTexts } from '../../../texts/language';
import { anna, draw, zone } from '../../rows/rowTesting';
import { SongsTable } from '../table/SongsTable';
import { useRowCells } from '../table/SongsTableContext';
import type { RowSelectionProps } from '../table/songsTableTypes';
import { TRACK_COLUMNS } from '../trackColumns';
import { doubleClick, findRow, song } from '../trackTesting';
import { fitChips } from './fitChips';
import { SongView } from './SongView';
import type { SongViewProps } from './songViewTypes';

startTexts();
// The phone test makes the window narrow, which would otherwise carry over to the tests after it.
beforeEach(() => resizeWindow(1300));

/**
 * The third song is external and has an `isrc`, by which the preview test matches its answer.
 */
const songs = [song('a'), song('b'), song('x', { source: 'spotify', isrc: 'X1' })];
const { index, title, genres, bpm, liked, actions } = TRACK_COLUMNS;

type RowProps = RowSelectionProps & { at: number; more?: Partial<SongViewProps> };

/**
 * The fallback song satisfies the type checker when `at` is past the end. `more` is spread last,
 * so a test can replace the song or the context of the row.
 */
function Row({ at, more, ...selection }: RowProps) {
  const [track = song('?')] = songs.slice(at);
  return (
    <SongView
      {...useRowCells()}
      {...selection}
      song={track}
      index={at}
      context={{ songs, index: at }}
      {...more}
    />
  );
}

type Start = {
  more?: Partial<SongViewProps>;
  state?: { [K in keyof RootState]?: Partial<RootState[K]> };
  answers?: Answers;
};

/**
 * `more` applies to every row of the table, so a replaced song appears three times. That is why
 * some tests take the first of several matches. `current` reads the store when it is called, not
 * when the table is drawn.
 */
function show({ more, state, answers }: Start = {}) {
  const made = draw(
    <SongsTable
      columns={[index, title, genres, bpm, liked, actions]}
      storageKey="orvalia:test-columns"
      items={songs}
      enableMultiSelection
      renderItem={(_, at, selection) => <Row at={at} more={more} {...selection} />}
    />,
    { zones: { currentZone: null }, ...state },
    answers,
  );
  return { ...made, current: () => made.store.getState().player.currentTrack?.id };
}

/**
 * `fireEvent.keyDown` returns false if a handler prevented the default. A click from the keyboard
 * has a `detail` of 0, unlike one from a pointer.
 */
const press = (target: Element, key: string) => {
  // Browsers click a focused button on Enter, unless a handler has prevented the default.
  if (fireEvent.keyDown(target, { key }) && target.matches('button')) fireEvent.click(target, { detail: 0 });
};

it.each([
  { name: 'a double click', start: () => doubleClick(findRow('Song b')) },
  { name: 'Enter on the row', start: () => press(findRow('Song b'), 'Enter') },
  { name: 'Space on the row', start: () => press(findRow('Song b'), ' ') },
  {
    name: 'Enter on a row that was selected with the arrow keys',
    // Row a is selected with the mouse and the arrow key moves on to b. Enter goes to whatever has
    // the focus, so this also checks that the focus follows the selection.
    start: () => {
      fireEvent.mouseDown(findRow('Song a'));
      fireEvent.keyDown(document.body, { key: 'ArrowDown' });
      press(document.activeElement ?? document.body, 'Enter');
    },
  },
  {
    name: 'a double click on the play button',
    start: () => doubleClick(screen.getByRole('button', { name: 'Play Song b' })),
  },
])('$name starts the track once', async ({ start }) => {
  const { store, current } = show();
  start();
  await waitFor(() => expect(current()).toBe('b'));
  // A `startNumber` of 1 rules out that two handlers, such as those of the button and the row,
  // both started the track.
  expect(store.getState().player).toMatchObject({ playing: true, startNumber: 1 });
});

it('Enter pauses the playing row, a double click resumes it', () => {
  // The row counts as the playing one because the player's current track has the same id.
  const player = { ...initialState, currentTrack: toQueued(songs[0] ?? song('a')), playing: true };
  const { store } = show({ state: { player } });
  const isPlaying = () => store.getState().player.playing;
  press(findRow('Song a'), 'Enter');
  expect(isPlaying()).toBe(false);
  doubleClick(findRow('Song a'));
  expect(isPlaying()).toBe(true);
});

it.each([
  { what: 'other music', loading: true },
  { what: 'another zone', loading: false },
])(
  'a paused row starts again while $what is loading, which would replace it otherwise',
  async ({ loading }) => {
    const player = { ...initialState, currentTrack: toQueued(songs[0] ?? song('a')), loading };
    const { store } = show({ state: { player }, answers: { 'GET /zones/:id': zone } });
    // Not awaited, so the change of zone is still pending when the row is clicked.
    if (!loading) void store.dispatch(setCurrentZone(zone));
    await act(async () => doubleClick(findRow('Song a')));
    // The count rises only for a new start, so merely resuming the paused track would leave it at
    // 0 and fail.
    await waitFor(() => expect(store.getState().player.startNumber).toBe(1));
  },
);

it.each([
  { what: 'is loading', playWhenReady: true, starts: 0 },
  { what: 'was paused while loading', playWhenReady: false, starts: 1 },
])('a double click on a row that $what starts it $starts times', ({ playWhenReady, starts }) => {
  // There is no current track yet, only the id of the one that is loading. While it is still going
  // to play, a double click must not start it again; once paused, it must.
  const player = { ...initialState, loading: true, loadingTrackId: 'a', playWhenReady };
  const { store } = show({ state: { player } });
  doubleClick(findRow('Song a'));
  expect(store.getState().player.startNumber).toBe(starts);
});

it.each([
  {
    name: 'on its buttons',
    // The first two buttons are left out. For the others, the double click must not count as one
    // on the row, which would start the track.
    start: () => within(findRow('Song a')).getAllByRole('button').slice(2).forEach(doubleClick),
  },
  { name: 'on a track that is still being licensed', start: () => doubleClick(findRow('Song x')) },
  {
    name: 'on the chip that counts further genres',
    more: { song: song('g', { genreTags: ['jazz', 'pop', 'rock', 'soul'] }), fieldWidths: [] },
    // One of the four genres doesn't get a chip of its own, hence the text '+1'.
    start: () => doubleClick(screen.getAllByText('+1')[0] ?? document.body),
  },
  {
    name: 'on a track that the list skips',
    more: { song: song('a', { isExplicit: true }), playlist: { id: 'p', skipExplicit: true } },
    // Every element with this title is tried, since each could have its own handler.
    start: () => screen.getAllByTitle('Song a').forEach(doubleClick),
  },
])('a double click $name starts nothing', async ({ start, more }) => {
  const { store } = show({ more });
  await act(async () => start());
  expect(store.getState().player.startNumber).toBe(0);
});

it.each([
  { role: 'location', permissions: [], pages: ['Jazz', 'Pop'] },
  { role: 'location-admin', permissions: ['track:search', 'genre:pop'], pages: ['Pop'] },
  { role: 'location-admin', permissions: ['genre:*'], pages: [] },
] as const)('$role with $permissions opens the genres $pages', ({ role, permissions, pages }) => {
  // `as const` makes the permissions readonly, so they are copied into an ordinary array for the
  // user.
  const user = { ...anna, role, permissions: [...permissions] };
  const genreTags = ['jazz', 'oldies', 'pop'];
  show({ state: { auth: { user } }, more: { song: song('g', { genreTags }), fieldWidths: [] } });
  const names = ['Jazz', 'Oldies', 'Pop'];
  for (const name of names) expect(screen.getAllByText(name).length).toBeGreaterThan(0);
  // Each genre must be visible as text, but only those that can be opened are buttons. 'Oldies' is
  // never one, and 'genre:*' without 'track:search' opens none.
  expect(names.filter(name => screen.queryAllByRole('button', { name }).length > 0)).toEqual(pages);
});

it('a second Enter does not request a pending preview again', async () => {
  const previewTrack = song('a');
  // The answer never arrives, so the preview is still pending at the second Enter.
  const { sentTo } = show({
    more: { context: { previewTrack } },
    answers: { 'GET /track/a': () => new Promise(() => {}) },
  });
  await act(async () => press(findRow('Song a'), 'Enter'));
  await act(async () => press(findRow('Song a'), 'Enter'));
  expect(sentTo('GET /track/a')).toHaveLength(1);
});

it('on phones, a tap plays a track', async () => {
  // The width has to be set before the table is drawn, so that the first render already uses the
  // phone layout.
  resizeWindow(390);
  const { current } = show();
  fireEvent.click(findRow('Song a'), { detail: 1 });
  await waitFor(() => expect(current()).toBe('a'));
});

it('asks signed-out users to sign in', () => {
  const { store } = show({
    state: { auth: { user: null } },
    more: { song: song('c', { coverImage: 'c.jpg' }) },
  });
  doubleClick(screen.getAllByTitle('Song c')[0] ?? document.body);
  // The cover of the chosen song is handed to the login dialog, which shows that the click was
  // turned into a prompt.
  expect(store.getState().ui.loginModalItem).toBe('c.jpg');
});

it('disables previews of external tracks in a zone with a streaming device', async () => {
  const { store } = show({
    answers: {
      'GET /tracks/previews': { previews: [{ isrc: 'X1', url: 'x.mp3', available_preview: true }] },
    },
  });
  const row = within(findRow('Song x'));
  expect(row.getByText('Licensing')).toBeTruthy();
  // The button only appears once the preview has been answered, so this has to wait.
  const button = await row.findByRole('button', { name: 'Play preview' });
  // Checked before the zone changes, to prove that the device is what disables the button.
  expect(button.getAttribute('aria-disabled')).toBeNull();
  const device = { ...zone, streamingDevice: 'd', hasStreamingDevice: true };
  act(() => void store.dispatch(currentZoneChosen(device)));
  // Reads the same element again, so the button must be updated in place and not replaced.
  expect(button.getAttribute('aria-disabled')).toBe('true');
});

it.each([
  { width: undefined, fits: 2 },
  { width: 200, fits: 3 },
  { width: 150, fits: 1 },
  { width: 20, fits: 1 },
])('a cell of $width pixels shows $fits of three chips', ({ width, fits }) => {
  // Without a width, the result is the last argument, 2. With a width of 200 all three chips fit,
  // so that argument is no upper limit. At 20 pixels one chip is still shown, however narrow the
  // cell is.
  expect(fitChips(width, ['Jazz', 'Folk', 'Soul'], 2)).toBe(fits);
});
