// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { createPortal } from 'react-dom';
import { Provider } from 'react-redux';
import { MemoryRouter, useLocation } from 'react-router';
import { afterEach, expect, it, vi } from 'vitest';
import type { User } from '../core/auth/authTypes';
import { DEFAULT_COVER_IMAGE } from '../core/config';
import { normalizePlaylist } from '../core/playlists/playlistRecords';
import type { RootState } from '../core/store/rootState';
import { normalizeStation } from '../core/stations/stationRecords';
import { createTestStore } from '../core/store/testStore';
import { normalizeTrack } from '../core/tracks/trackRecords';
import type { Zone } from '../core/zones/zoneTypes';
import { playerSlice } from '../playback/state/playerSlice';
import { startTexts } from '../texts/language';
import { registerItemMenus } from '../kit/menus/registeredMenus';
import { keepFocus } from '../kit/screen/keepFocus';
import { MediaItemList } from './MediaItemList';
import type { MediaItem } from './mediaItem';
import { SelectableItemList } from './SelectableItemList';
import { chooseContext } from './TrackGridCard';

// Runs before the tests draw anything, since they find buttons by their visible texts, such as
// "Edit".
startTexts();

/**
 * Only the first two of the five zones allow station s1, which gives the "2/5" on its chip.
 */
const zones = ['z1', 'z2', 'z3', 'z4', 'z5'].map((id, at): Zone => ({
  _id: id,
  id,
  name: id,
  active: true,
  isStreaming: true,
  authorizedStations: at < 2 ? ['s1'] : [],
}));
const user: User = { id: 'u1', email: '', role: 'location' };
const station = (id: string, name: string) => normalizeStation({ _id: id, name, createdBy: 'Anna' });
const lateRoom = station('s1', 'Late Room');

/**
 * An `output` element has the role "status", by which `place` finds it. It makes the current path
 * readable in the page.
 */
const Place = () => <output>{useLocation().pathname}</output>;

type State = { [K in keyof RootState]?: Partial<RootState[K]> };

/**
 * The caller's slices replace the default ones as a whole. A test that passes `auth` therefore has
 * to give the full user, as the role test does with a spread.
 */
function draw(list: React.ReactNode, state: State = {}) {
  const { store } = createTestStore({
    playerReducer: playerSlice.reducer,
    state: { auth: { user }, zones: { zones, loading: false }, ...state },
  });
  const wrapper = ({ children }: { children: React.ReactNode }) => (
    <Provider store={store}>
      <MemoryRouter>
        {children}
        <Place />
      </MemoryRouter>
    </Provider>
  );
  return { store, ...render(list, { wrapper }) };
}

const place = () => screen.getByRole('status').textContent;
/**
 * A string name has to match completely, so "Late Room" finds the card and not its button "Play
 * Late Room".
 */
const click = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

afterEach(() => {
  // Removes the drawn page, or the next test would find two elements with the role "status".
  cleanup();
  vi.unstubAllGlobals();
});

// Without a user, pressing play asks for a login. The cover in the store proves that the click
// reached the button, and the path that it went no further.
it('a click on the play button of a card does not open the item', () => {
  const { store } = draw(<MediaItemList items={[lateRoom]} />, { auth: { user: null } });
  click('Play Late Room');
  expect(place()).toBe('/');
  expect(store.getState().ui.loginModalItem).toBe(DEFAULT_COVER_IMAGE);
});

it("a click on a card opens the item's page", () => {
  draw(<MediaItemList items={[lateRoom]} />);
  click('Late Room');
  expect(place()).toBe('/station/s1');
});

// The two roles show both ways of the chip: with the permission it opens the dialog and stops the
// click, without it the click goes on to the card.
it.each([
  { role: 'location', opensZones: true, path: '/' },
  { role: 'location-admin', opensZones: false, path: '/station/s1' },
] as const)('a click on "2/5" by a $role leads to $path', ({ role, opensZones, path }) => {
  const { store } = draw(<MediaItemList items={[lateRoom]} />, { auth: { user: { ...user, role } } });
  fireEvent.click(screen.getByText('2/5'));
  expect(store.getState().missingZonesModal.open).toBe(opensZones);
  expect(place()).toBe(path);
});

// The button is drawn into the body, outside the card. React still passes its events up through
// the component tree, so the click could reach the card's handler.
it("a click in the dialog of a card does not open the item's page", async () => {
  registerItemMenus({
    SharePlaylistModal: () => Promise.resolve(() => createPortal(<button>Share</button>, document.body)),
  });
  const playlist = normalizePlaylist({ _id: 'p1', name: 'Terrace', visibility: 'private' });
  // The chip needs a brand admin and a playlist with a visibility.
  draw(<MediaItemList items={[playlist]} />, { auth: { user: { ...user, isBrandAdmin: true } } });
  click('Private');
  fireEvent.click(await screen.findByText('Share'));
  expect(place()).toBe('/');
});

it('shows no badges while offline', () => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  draw(<MediaItemList items={[lateRoom]} />);
  // Shows that the card itself was drawn. Otherwise an empty page would pass the next check.
  expect(screen.getByText('Late Room')).toBeTruthy();
  expect(screen.queryByText('2/5')).toBeNull();
});

it('a click anywhere on the card of a track plays it', () => {
  const track = normalizeTrack({ _id: 't1', title: 'Late Hours' });
  const { store } = draw(<MediaItemList items={[track]} />, { auth: { user: null } });
  click('Late Hours');
  expect(store.getState().ui.loginModalItem).toBe(DEFAULT_COVER_IMAGE);
});

it('plays a track as preview, from its playlist, from the list, or alone', () => {
  const track = normalizeTrack({ id: 't1' });
  const mediaContext = { type: 'playlist', id: 'p1' } as const;
  // The preview wins although an index and songs are given too.
  expect(chooseContext(track, { previewTracks: true, index: 0, songs: [track] })).toEqual({
    previewTrack: track,
  });
  expect(chooseContext(track, { mediaContext, index: 3 })).toEqual({
    mediaToPlay: mediaContext,
    index: 3,
    track,
  });
  expect(chooseContext(track, { songs: [track], index: 0 })).toEqual({ songs: [track], index: 0 });
  // Without an index the list can't be used, so the track becomes a list of its own. The result
  // equals the one above because that list holds just this track.
  expect(chooseContext(track, { songs: [track] })).toEqual({ songs: [track], index: 0 });
});

const music: MediaItem[] = [lateRoom, station('s2', 'Soft Start'), station('s3', 'Slow Tide')];

// The changes of the user and of the service cross here. The service starts with s1 and s2, the
// user adds s3, and the service then drops s1, which leaves s2 and s3.
it("keeps the user's changes when the selection changes meanwhile, and saves only differences", () => {
  const onSave = vi.fn();
  const list = (ids: string[]) => (
    <SelectableItemList
      title="Allowed"
      items={music}
      storageKey="view"
      showCountBadge
      selecteable={{ defaultSelectedKeys: ids, onSave }}
    />
  );
  const { rerender } = draw(list(['s1', 's2']));
  expect(screen.getByText('2/3')).toBeTruthy();
  expect(screen.queryByText('Slow Tide')).toBeNull();

  click('Edit');
  // The Edit button is gone by now, and the focus has moved to the button that replaced it.
  expect(document.activeElement?.textContent).toBe('Cancel');
  click('Slow Tide');
  expect(screen.getByText('3/3')).toBeTruthy();
  rerender(list(['s2']));
  expect(screen.getByText('2/3')).toBeTruthy();
  expect(place()).toBe('/');
  // Takes the tick for s3 back. The tick is now false, just as at the service, so there is nothing
  // to save.
  click('Slow Tide');
  click('Save');
  expect(onSave).not.toHaveBeenCalled();

  click('Edit');
  click('Late Room');
  click('Save');
  // One call in all, with the full selection in the order of the items: s1 is new, s2 comes from
  // the service. No waiting is needed, because `save` calls `onSave` before its first await.
  expect(onSave.mock.calls).toEqual([[['s1', 's2']]]);
});

it('shows the current selection of the service if saving fails, and keeps new changes', async () => {
  // Each save puts its own reject function here, so the test decides when the request fails.
  let refuse = () => {};
  const onSave = () => new Promise((_, reject) => (refuse = () => reject(new Error('refused'))));
  const list = (ids: string[]) => (
    <SelectableItemList
      title="Allowed"
      items={music}
      storageKey="view"
      showCountBadge
      selecteable={{ defaultSelectedKeys: ids, onSave }}
    />
  );
  const { rerender } = draw(list(['s1']));
  click('Edit');
  click('Slow Tide');
  click('Save');
  // Another user has changed the selection.
  rerender(list([]));
  // The async act waits until the rejection has been handled and the list is drawn again.
  await act(async () => refuse());
  // The failed tick for s3 is dropped, and what shows is the service's newest selection, which is
  // empty, and not the s1 from before the save.
  expect(screen.getByText('0/3')).toBeTruthy();

  click('Edit');
  click('Slow Tide');
  click('Save');
  // Editing starts again while the second save is still open. The tick for s1 creates a new
  // object, which the end of the save recognises as newer.
  click('Edit');
  click('Late Room');
  await act(async () => refuse());
  // Both ticks remain, including the one for s3 whose save was refused, because the ticks are kept
  // or dropped as a whole.
  expect(screen.getByText('2/3')).toBeTruthy();
});

it('moves the focus from a removed item to the next, the previous, or the nearest control', async ({
  onTestFinished,
}) => {
  // keepFocus returns the function that ends it, which runs when this test is over.
  onTestFinished(keepFocus());
  function List() {
    const [items, setItems] = useState(music);
    const remove = ({ id }: MediaItem) => setItems(items.filter(item => item.id !== id));
    const clear = <a href="/search">Clear</a>;
    return <MediaItemList title="Mine" items={items} view="LIST" onItemDelete={remove} extra={clear} />;
  }
  draw(<List />);
  // Looks the buttons up anew on each call, since the list shrinks with each removal.
  const crosses = () => screen.getAllByRole('button', { name: 'Remove' });
  const [, second, third] = crosses();
  // The steps follow the order in the test's name: the second of three gives way to the third, the
  // third has no next and gives way to the first, and the last one leaves only the link. The
  // checks wait because the focus may move after the click has returned.
  second?.focus();
  second?.click();
  await vi.waitFor(() => expect(document.activeElement).toBe(third));
  third?.click();
  await vi.waitFor(() => expect(document.activeElement).toBe(crosses()[0]));
  crosses()[0]?.click();
  await vi.waitFor(() => expect(document.activeElement).toBe(screen.getByRole('link', { name: 'Clear' })));
});
