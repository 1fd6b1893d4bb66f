// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { userLeft } from '../../core/auth/authActions';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';
import { type Answers, createTestStore, refuse } from '../../core/store/testStore';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import type { Zone } from '../../core/zones/zoneTypes';
import { startTexts } from '../../texts/language';
import { MiniVolume } from '../miniPlayer/MiniVolume';
import { PlayButton } from '../playButton/PlayButton';
import { MobileMiniPlayer } from '../phone/MobileMiniPlayer';
import { setPause } from '../commands/commandOperations';
import { setRemoteDeviceOnlineForZone } from '../state/playerChanges';
import { playerSlice } from '../state/playerSlice';
import { initialState } from '../state/playerStateRules';
import type { PlayerState } from '../state/playerTypes';
import { PlaybackControls } from './PlaybackControls';
import { PlaybackControlsContext } from './playbackControlsContext';
import { VolumeStrip } from './VolumeStrip';

// The tests find buttons by their translated names, so the texts have to be there before anything
// is drawn.
startTexts();
// Throttles and delays run only when a test advances the time, which makes the number of changes
// predictable.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  // Components unmount while the fake timers are still installed, so their cleanup meets the same
  // timers that they started with.
  cleanup();
  vi.useRealTimers();
});

/**
 * The `queueId` lets the same object serve as the current track and as an entry of the queue.
 */
const track = { ...({ id: 't', title: 'T', artistName: '' } as PlayerState['currentTrack']), queueId: 1 };
/**
 * Has an effect as a playing device only together with `remoteDeviceMode: true`, which the tests
 * set separately.
 */
const deviceZone = { id: 'z', streamingDevice: 'd', device: { brand: 'dudezid' }, online: true } as Zone;

type Start = {
  player?: Partial<PlayerState>;
  zone?: Zone;
  playlist?: Partial<RootState['playlist']>;
  answers?: Answers;
};

/**
 * Renders into a store with the real player reducer, so clicks run through the actual commands and
 * only the answers to requests are made up. A track is current unless `player` overrides it,
 * because without music the controls would be locked. `sentTo` gives the requests that were sent
 * to a route.
 */
function draw(children: ReactNode, { player, zone, playlist = {}, answers }: Start = {}) {
  const { store, sentTo } = createTestStore({
    playerReducer: playerSlice.reducer,
    state: {
      player: { ...initialState, currentTrack: track as PlayerState['currentTrack'], ...player },
      zones: zone ? { currentZone: zone, zones: [zone] } : {},
      playlist,
    },
    answers,
  });
  // Stops music that is still loading: it would send requests during the next test.
  onTestFinished(() => void store.dispatch(userLeft()));
  render(<Provider store={store}>{children}</Provider>);
  return { store, sentTo };
}

/**
 * `getByRole` throws unless exactly one button has this name, so each press also checks the label.
 * The click itself is synchronous: what follows from requests needs `settle`.
 */
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
/**
 * Advancing by 0 ms runs what is already due and lets pending promises continue. `act` makes React
 * apply the resulting updates.
 */
const settle = () => act(() => vi.advanceTimersByTimeAsync(0));

it('Pause can be clicked again after the device has refused', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { sentTo } = draw(<PlaybackControls />, {
    zone: deviceZone,
    player: { playing: true, remoteDeviceMode: true },
    answers: { 'POST /zones/:id/command': refuse(500) },
  });
  press('Pause');
  await settle();
  // Finds the button only if it says "Pause" again, so the refused command must not leave it at
  // "Play".
  press('Pause');
  await settle();
  // The lengths of the arrays have to match too, so exactly two commands were sent.
  expect(sentTo('POST /zones/:id/command').map(({ body }) => body)).toMatchObject([
    { type: 'pause' },
    { type: 'pause' },
  ]);
});

// Loading counts as music in `selectLockReason`, so the button isn't locked here.
it('Pause also applies to music that is still loading', async () => {
  const { store } = draw(<PlaybackControls />, { player: { playing: true, loading: true } });
  press('Pause');
  await settle();
  expect(store.getState().player).toMatchObject({ playing: false, playWhenReady: false });
  expect(screen.getByRole('button', { name: 'Play' })).toBeTruthy();
});

it.each([
  ['bar', <PlaybackControls key="bar" />],
  ['phone player', <MobileMiniPlayer key="strip" />],
])('the buttons of the %s are disabled while the device is offline, and keep the focus', (_, player) => {
  // The zone starts online, so the button is enabled when it takes the focus and is disabled only
  // afterwards.
  const { store } = draw(player, { zone: deviceZone, player: { remoteDeviceMode: true } });
  screen.getByRole('button', { name: 'Play' }).focus();
  act(() => void store.dispatch(setRemoteDeviceOnlineForZone({ zoneId: deviceZone.id, online: false })));
  // A button with the `disabled` attribute couldn't be relied on to keep the focus.
  // `aria-disabled` doesn't affect it.
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Play' }));
  for (const name of ['Play', 'Next'])
    expect(screen.getByRole('button', { name }).getAttribute('aria-disabled')).toBe('true');
});

// The rows follow `selectNextLock`: with an empty queue, Next is locked with 'end' unless more
// tracks are pending or a device plays.
it.each([
  { when: 'the last track plays', player: {}, next: 'The queue is empty' },
  { when: 'more tracks are loading', player: { isQueuePending: true }, next: null },
  { when: 'a device plays', player: { remoteDeviceMode: true }, zone: deviceZone, next: null },
])('when $when, the reason why Next is disabled is: $next', ({ player, zone, next }) => {
  draw(
    <>
      <PlaybackControls />
      <MobileMiniPlayer />
    </>,
    { player, zone },
  );
  // Both players are drawn together, so the loop checks the Next button of each. An absent
  // description reads as null, which matches `next` in the rows without a lock.
  for (const button of screen.getAllByRole('button', { name: 'Next' })) {
    expect(button.getAttribute('aria-disabled')).toBe(String(next !== null));
    expect(button.getAttribute('aria-description')).toBe(next);
  }
});

const playlist = { mediaToPlay: { type: 'playlist', id: 'p' } } as const;

/**
 * Takes `isCurrent` from the store, so the button can turn into "Pause" once its playlist has
 * started. The test before it can't change that way, because it passes a fixed false.
 */
function PlaylistButton() {
  const isCurrent = useAppSelector(({ player }) => player.mediaToPlay?.id === 'p');
  return <PlayButton context={playlist} isCurrent={isCurrent} />;
}

it('while music is loading, another click on Play counts only after a click on something else', async () => {
  // A promise that never settles keeps the first start pending for the whole test.
  const answers = { 'PATCH /zones/:id': () => new Promise(() => {}) };
  const { store } = draw(<PlayButton context={playlist} isCurrent={false} />, {
    zone: { id: 'z' } as Zone,
    answers,
  });
  const countStarts = () => store.getState().player.startNumber;
  press('Play');
  press('Play');
  await settle();
  // Two presses, one start: the second was ignored.
  expect(countStarts()).toBe(1);
  // Pausing stands for the click on something else. The next press then counts, which raises
  // `startNumber` from 1 to 2.
  await act(async () => void (await store.dispatch(setPause())));
  press('Play');
  await settle();
  expect(countStarts()).toBe(2);
});

it('Play, Pause, Play on the button of a playlist plays while its first start is still pending', async () => {
  const answers = { 'PATCH /zones/:id': () => new Promise(() => {}) };
  // The tracks are already in the store, so the playlist can play although the request to the zone
  // gets no answer.
  const tracks = [normalizeTrack({ id: 't1' })];
  const { store } = draw(<PlaylistButton />, {
    zone: { id: 'z' } as Zone,
    playlist: { playlist: normalizePlaylist({ id: 'p' }), tracks },
    answers,
  });
  // Each press needs the label that the previous one produced, so the loop also checks the change
  // from Play to Pause and back.
  for (const name of ['Play', 'Pause', 'Play']) {
    press(name);
    await settle();
  }
  expect(store.getState().player).toMatchObject({ playing: true, currentTrack: { id: 't1' } });
});

/**
 * A list of tracks with a start index, in contrast to `playlist`, which names its source by type
 * and id.
 */
const song = { songs: [normalizeTrack({ id: 's' })], index: 0 };

// The lock depends on the brand and on what the button plays: the current playlist is locked with
// one brand and free with the other, where a single track is locked instead.
it.each([
  { what: 'its playlist', brand: 'devodozu', context: playlist, isCurrent: true, isLocked: true },
  { what: 'its playlist', brand: 'dudezid', context: playlist, isCurrent: true, isLocked: false },
  { what: 'another playlist', brand: 'devodozu', context: playlist, isCurrent: false, isLocked: false },
  { what: 'a single track', brand: 'dudezid', context: song, isCurrent: false, isLocked: true },
])('while a $brand plays, the button of $what is disabled with a reason: $isLocked', given => {
  draw(<PlayButton {...given} />, {
    zone: { ...deviceZone, device: { brand: given.brand } },
    player: { remoteDeviceMode: true, playing: true },
  });
  // Found without a name, because the label may differ between the rows.
  const button = screen.getByRole('button');
  expect(button.getAttribute('aria-disabled') === 'true').toBe(given.isLocked);
  // An empty description would count as none, so a locked button needs a real text.
  expect(Boolean(button.getAttribute('aria-description'))).toBe(given.isLocked);
});

// One queued track keeps Next enabled. Otherwise it would be locked, and its click would never
// reach the callback.
it('the mini player passes clicks on to the main window, one at a time', async () => {
  const calls: string[] = [];
  const relay = (name: string) => () => void calls.push(name);
  const controls = { onNext: relay('next'), onPrevious: relay('previous'), onPlayPause: relay('play') };
  const { store } = draw(
    <PlaybackControlsContext value={{ isMiniPlayer: true, ...controls }}>
      <PlaybackControls />
    </PlaybackControlsContext>,
    { player: { queue: [track] as PlayerState['queue'] } },
  );
  const before = store.getState().player;
  // No time passes between the presses, so the second "Play" comes too soon and is dropped.
  for (const name of ['Next', 'Previous', 'Play', 'Play']) press(name);
  // "Previous" does nothing, because there is no previous track.
  expect(calls).toEqual(['next', 'play']);
  // `toBe` compares the reference: the clicks changed nothing in this window's player state.
  expect(store.getState().player).toBe(before);
  // A second later Play is accepted again, which makes the third call.
  await act(() => vi.advanceTimersByTimeAsync(1_000));
  press('Play');
  expect(calls).toHaveLength(3);
});

it('a quick drag of the volume changes the state only twice', () => {
  // The test environment does no layout. With a width of 100 px, `clientX` reads as a percentage:
  // 10 is a volume of 0.1.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 100, 4));
  const { store } = draw(<VolumeStrip />);
  const volumes: number[] = [];
  store.subscribe(() => volumes.push(store.getState().player.volume));
  const slider = screen.getByRole('presentation');
  fireEvent.pointerDown(slider, { clientX: 10 });
  // Ten moves within 40 ms, from 0.11 to 0.2. The first value to reach the state is 0.14, that of
  // the fourth move. The ones before it are skipped.
  for (let x = 11; x <= 20; x++) {
    fireEvent.pointerMove(slider, { clientX: x });
    act(() => void vi.advanceTimersByTime(4));
  }
  // Gives the last throttled change time to go out before the pointer is released.
  act(() => void vi.advanceTimersByTime(100));
  fireEvent.pointerUp(slider, { clientX: 20 });
  // The set drops repeats and keeps their order. 0.5 is the volume before the drag, recorded by a
  // dispatch that didn't change it, so two changes remain.
  expect([...new Set(volumes)]).toEqual([0.5, 0.14, 0.2]);
});

it.each([
  { where: 'in the page' },
  { where: 'on a device', zone: deviceZone, player: { remoteDeviceMode: true } },
])('"Unmute" after a drag to zero $where restores the earlier volume', async ({ zone, player }) => {
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 100, 4));
  const answers = { 'POST /zones/:id/command': { success: true } };
  const { store } = draw(<VolumeStrip />, { zone, answers, player: { volume: 0.72, ...player } });
  const slider = screen.getByRole('presentation');
  // The drag starts at the current volume of 0.72, so pressing down doesn't alter it.
  fireEvent.pointerDown(slider, { clientX: 72 });
  // The steps are 200 ms apart, which leaves throttled changes time to go out on the way. "Unmute"
  // must still bring back 0.72 and not a value passed during the drag, such as 0.03.
  for (const clientX of [50, 30, 10, 3, 0]) {
    fireEvent.pointerMove(slider, { clientX });
    await act(() => vi.advanceTimersByTimeAsync(200));
  }
  fireEvent.pointerUp(slider, { clientX: 0 });
  await act(() => vi.advanceTimersByTimeAsync(5_000));
  // The button has this name only if the volume is shown as 0.
  press('Unmute');
  await settle();
  expect(store.getState().player.volume).toBe(0.72);
});

it('a quick drag in the mini player sends few commands to a device, and the slider does not jump', async () => {
  const { sentTo } = draw(<MiniVolume />, {
    zone: deviceZone,
    player: { remoteDeviceMode: true },
    answers: { 'POST /zones/:id/command': { success: true } },
  });
  const slider = screen.getByRole<HTMLInputElement>('slider', { name: 'Volume' });
  // Changes follow each other after 10 ms. Only the first and the last reach the device, as whole
  // percentages: 0.6 becomes 60 and 0.9 becomes 90.
  for (const value of ['0.6', '0.7', '0.8', '0.9']) {
    fireEvent.change(slider, { target: { value } });
    // Checked right after each change: the slider shows the new value without waiting for a
    // command.
    expect(slider.value).toBe(value);
    await act(() => vi.advanceTimersByTimeAsync(10));
  }
  await act(() => vi.advanceTimersByTimeAsync(100));
  expect(sentTo('POST /zones/:id/command').map(({ body }) => body)).toMatchObject([
    { params: { volume: 60 } },
    { params: { volume: 90 } },
  ]);
});
