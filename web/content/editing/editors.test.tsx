// @vitest-environment happy-dom
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { editPlaylistModalActions } from '../../core/modals/editPlaylistModalSlice';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import type { Playlist } from '../../core/playlists/playlistTypes';
import { normalizeSchedule } from '../../core/schedules/scheduleRecords';
import { normalizeStation } from '../../core/stations/stationRecords';
import { refuse, type Answers } from '../../core/store/testStore';
import { anna, draw } from '../../library/rows/rowTesting';
import { startTexts } from '../../texts/language';
import { EditPlaylistModal } from './EditPlaylistModal';
import { EditScheduleModal } from './EditScheduleModal';
import { EditStationModal } from './EditStationModal';

// Must run before the tests, which find fields and buttons by their English texts.
startTexts();

/**
 * Cover controls are shown to brand admins alone, so most playlist tests need this user.
 */
const brandAdmin: User = { ...anna, role: 'brand-admin', isBrandAdmin: true };
const OWN_COVER = { coverImage: 'https://pictures.example/own.jpg', hasCustomCover: true };

/**
 * Sets the whole value in one change event instead of typing key by key.
 */
const type = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
/**
 * The async `act` lets React apply the updates that follow the click before the test goes on.
 */
const press = (name: string) => act(async () => fireEvent.click(screen.getByRole('button', { name })));

/**
 * The content is no real picture. The file's presence is enough to make the cover change a `File`.
 */
function chooseCover() {
  const file = new File(['x'], 'cover.png', { type: 'image/png' });
  fireEvent.change(screen.getByLabelText('Choose image'), { target: { files: [file] } });
}

/**
 * Opens the playlist editor on a store and service answers made for the test. `answers` is spread
 * last, so a test can replace a single answer, for instance to delay or refuse it.
 */
function editPlaylist(fields: Partial<Playlist> = {}, user = brandAdmin, answers: Answers = {}) {
  const playlist = normalizePlaylist({ _id: 'p1', name: 'Terrace', ...fields });
  const page = draw(
    <EditPlaylistModal />,
    { auth: { user }, editPlaylistModal: { playlist }, yourLibrary: { myPlaylists: [playlist] } },
    {
      'GET /playlists/p1': playlist,
      'PATCH /playlists/p1': playlist,
      'POST /playlists/p1/cover': {},
      'DELETE /playlists/p1/cover': {},
      ...answers,
    },
  );
  return {
    ...page,
    // The editor is open as long as the store holds a playlist, so this needs no look at the page.
    isOpen: () => page.store.getState().editPlaylistModal.playlist !== null,
    // Leaves out GET requests, so that reloads after saving do not disturb the comparison.
    sent: () =>
      page.requests.filter(({ method }) => method !== 'GET').map(({ method, path }) => `${method} ${path}`),
  };
}

/**
 * Returns a function, because the table below is built before anything is drawn. The click happens
 * when the test calls it.
 */
const toggle = (label: string) => () => fireEvent.click(screen.getByLabelText(label));

// Each case also changes the title, so a request goes out even if no setting differs. In the
// third, `skipExplicit` is undefined and reads as true on both sides, which leaves just the name
// in the body.
it.each([
  {
    what: 'shuffling starts at the first track',
    change: toggle('Shuffle'),
    sent: { shuffle: true, index: 0 },
  },
  {
    what: 'ending shuffle keeps the position',
    fields: { shuffle: true },
    change: toggle('Shuffle'),
    sent: { shuffle: false },
  },
  { what: 'unchanged settings are not sent', fields: { shuffle: true, skipExplicit: undefined }, sent: {} },
  {
    what: 'a published playlist becomes private',
    change: toggle('Published'),
    sent: { visibility: 'private' },
  },
])('$what', async ({ fields, change, sent }) => {
  const { sentTo, isOpen } = editPlaylist(fields);
  change?.();
  type('Title', 'Terrace, Late');
  await press('Save');
  // Compares the full bodies, so an unchanged field that was sent along, or a second request,
  // would fail the test.
  expect(sentTo('PATCH /playlists/p1').map(({ body }) => body)).toEqual([{ name: 'Terrace, Late', ...sent }]);
  expect(isOpen()).toBe(false);
});

// The dialog can be closed while its request is pending. The first editor is then unmounted, and
// its late success must not clear the playlist that the second one shows.
it('a late response does not close an editor that was reopened for the same playlist', async () => {
  let answer = () => {};
  // The promise callback runs at once, so `answer` already resolves the request when the test
  // calls it.
  const held = new Promise(resolve => (answer = () => resolve({ id: 'p1' })));
  const { store, isOpen } = editPlaylist({}, brandAdmin, { 'PATCH /playlists/p1': () => held });
  // Kept from before closing, since closing sets the stored playlist to null.
  const { playlist } = store.getState().editPlaylistModal;
  type('Title', 'Terrace, Late');
  await press('Save');
  await press('Close');
  expect(isOpen()).toBe(false);
  await act(async () => store.dispatch(editPlaylistModalActions.setPlaylist({ playlist })));
  answer();
  // The message appears once the first save has succeeded. Without this wait, the check below
  // could pass before the late response was handled.
  await screen.findByText('Playlist updated successfully');
  expect(isOpen()).toBe(true);
});

// The held answer keeps the save pending, so the disabled state can be observed before the dialog
// closes.
it('disables the fields while saving', async () => {
  let answer = () => {};
  const held = new Promise(resolve => (answer = () => resolve({ id: 'p1' })));
  const { isOpen } = editPlaylist({}, brandAdmin, { 'PATCH /playlists/p1': () => held });
  type('Title', 'Terrace, Late');
  await press('Save');
  // Covers the switch as well as the text fields: it lies inside the form and takes over its
  // disabled state.
  const fields = ['Title', 'Description', 'Shuffle'].map(label => screen.getByLabelText(label));
  expect(fields.map(field => field.matches(':disabled'))).toEqual([true, true, true]);
  await act(async () => answer());
  await waitFor(() => expect(isOpen()).toBe(false));
});

// No title is changed, so the expected requests concern the cover alone. Removing a chosen file
// goes back to no change if the cover is a default one, but to `removed` if there is a custom
// cover, hence no request in the second case and a DELETE in the third. In the last, the file
// replaces the pending removal, so there is an upload and no DELETE.
it.each([
  { what: 'uploads a chosen cover', act: [chooseCover], sent: ['POST /playlists/p1/cover'] },
  { what: 'does not upload a discarded cover', act: [chooseCover, 'Remove image'], sent: [] },
  {
    what: 'deletes a custom cover',
    fields: OWN_COVER,
    act: [chooseCover, 'Remove image'],
    sent: ['DELETE /playlists/p1/cover'],
  },
  {
    what: 'replaces a custom cover',
    fields: OWN_COVER,
    act: ['Remove image', chooseCover],
    sent: ['POST /playlists/p1/cover'],
  },
])('$what', async ({ fields, act: steps, sent: expected }) => {
  const { sent, isOpen } = editPlaylist(fields);
  for (const step of steps) {
    // Texts name a button to press; functions are called directly.
    if (typeof step === 'string') await press(step);
    else step();
  }
  await press('Save');
  expect(sent()).toEqual(expected);
  expect(isOpen()).toBe(false);
});

// The custom cover matters here: it would make the remove button appear for a brand admin, so its
// absence is due to the user's role.
it('only lets brand admins change covers, and requires a name', async () => {
  const { sent, isOpen } = editPlaylist(OWN_COVER, anna);
  expect(screen.queryByLabelText('Choose image')).toBeNull();
  expect(screen.queryByText('Remove image')).toBeNull();
  // A single space is not empty, but the `whitespace` rule rejects it, so the form never calls
  // `onFinish`.
  type('Title', ' ');
  await press('Save');
  expect(sent()).toEqual([]);
  expect(isOpen()).toBe(true);
});

// The fields are saved before the cover, so the refused upload keeps the editor open while the
// library already has the new name.
it('shows the saved name even if the cover upload fails', async () => {
  // Keeps the expected error out of the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  const { store, isOpen } = editPlaylist({}, brandAdmin, { 'POST /playlists/p1/cover': refuse(413) });
  type('Title', 'Terrace, Late');
  chooseCover();
  await press('Save');
  expect(isOpen()).toBe(true);
  expect(store.getState().yourLibrary.myPlaylists).toMatchObject([{ name: 'Terrace, Late' }]);
});

// The failed request makes `save` resolve to false. The dialog then stays mounted, and with it the
// form that holds the typed name.
it('keeps the editor open with the typed name if saving a station fails', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const station = normalizeStation({ _id: 's1', name: 'Slow Tide' });
  const { store } = draw(
    <EditStationModal />,
    { editStationModal: { station } },
    { 'PATCH /stations/s1': refuse(500) },
  );
  type('Title', 'High Tide');
  await press('Save');
  expect(store.getState().editStationModal.station).not.toBeNull();
  expect(screen.getByLabelText<HTMLInputElement>('Title').value).toBe('High Tide');
  // `getByText` throws if the message is missing, so it needs no `expect`.
  screen.getByText('Failed to update station');
});

// Nothing is edited, yet the permission is still checked and its dialog opens.
it('does not save a schedule without permission', async () => {
  const schedule = normalizeSchedule({ _id: 'c1', name: 'Shop Week' });
  // The empty list takes away `schedule:edit`.
  const user: User = { ...anna, role: 'location-admin', permissions: [] };
  const { store, requests } = draw(<EditScheduleModal />, {
    auth: { user },
    editScheduleModal: { schedule },
  });
  await press('Save');
  expect(requests).toEqual([]);
  expect(store.getState().ui.permissionsModalOpen).toBe(true);
});

// The PATCH returns nothing and the list request still answers with the old name, so `Quiet Week`
// can come from the edit alone.
it('shows the new name of a schedule in the library at once', async () => {
  const schedule = normalizeSchedule({ _id: 'c1', name: 'Shop Week' });
  const { store } = draw(
    <EditScheduleModal />,
    { auth: { user: anna }, editScheduleModal: { schedule }, yourLibrary: { mySchedules: [schedule] } },
    { 'PATCH /calendars/c1': undefined, 'GET /calendars': [schedule] },
  );
  type('Title', 'Quiet Week');
  await press('Save');
  // Waits for the editor to close, which happens after the save has succeeded.
  await waitFor(() => expect(store.getState().editScheduleModal.schedule).toBeNull());
  expect(store.getState().yourLibrary.mySchedules).toMatchObject([{ name: 'Quiet Week' }]);
});
