// @vitest-environment happy-dom
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { Link, Route, Routes } from 'react-router';
import { expect, it, vi } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { editScheduleModalActions } from '../../core/modals/editScheduleModalSlice';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { normalizeSchedule } from '../../core/schedules/scheduleRecords';
import { refreshTimeslots } from '../../core/schedules/scheduleOperations';
import type { ScheduleState, TimeSlot } from '../../core/schedules/scheduleTypes';
import { refuse, type Answers } from '../../core/store/testStore';
import { anna, draw } from '../../library/rows/rowTesting';
import { startTexts } from '../../texts/language';
import { toTileColor } from './calendar/coverColors';
import { SchedulePage } from './page/SchedulePage';

// The tests find elements by their visible texts, so the texts must be started before anything is
// drawn.
startTexts();

/**
 * Its time zone matches the default account in `open`, so no time zone sync gets in the way unless
 * a test changes one of them.
 */
const slot: TimeSlot = {
  id: 'a',
  station: null,
  playlist: 'theirs',
  days: ['monday'],
  timeSlot: { timezone: 'Europe/Paris', start: { hour: '09:00:00' }, end: { hour: '12:00:00' } },
};
/**
 * The same person without any permission, for the tests of what must stay forbidden.
 */
const viewer: User = { ...anna, role: 'location-admin', permissions: [] };

/**
 * Draws the page at `/schedule/w1` with a store and canned responses. `answers` is spread last, so
 * a test can replace a default response, and a time zone in `user` replaces Paris. The two links
 * let a test move between schedules without drawing the page anew.
 */
function open(answers: Answers = {}, user: User = anna, schedule: Partial<ScheduleState> = {}) {
  return draw(
    <>
      <Link to="/schedule/w1">w1</Link>
      <Link to="/schedule/w2">w2</Link>
      <Routes>
        <Route path="/schedule/:scheduleId" element={<SchedulePage />} />
      </Routes>
    </>,
    {
      auth: { user: { timezone: 'Europe/Paris', ...user } },
      schedule,
      yourLibrary: {
        mySharedPlaylists: [
          { ...normalizePlaylist({ _id: 'theirs', name: 'Their songs' }), coverColor: '#305070' },
        ],
      },
    },
    {
      'GET /calendars/:id': { _id: 'w1', name: 'Shop Week' },
      'GET /timeslots/calendar/:id': [slot],
      ...answers,
    },
    '/schedule/w1',
  );
}

/**
 * The name is a button only on the loaded page, not in the skeleton, so waiting for it also means
 * waiting for the schedule.
 */
const title = () => screen.findByRole('button', { name: 'Shop Week' });

/**
 * A store that already holds `w1`, as after an earlier visit.
 */
const seenBefore = { openId: 'w1', schedule: normalizeSchedule({ _id: 'w1', name: 'Shop Week' }) };

// "Home" stands for the 404 page and "Try again" for the load error. The second case makes sure
// that a 404 wins over a schedule still held in the store.
it.each([
  { status: 404, wayOut: 'Home' },
  { status: 404, wayOut: 'Home', before: seenBefore },
  { status: 500, wayOut: 'Try again' },
])('offers "$wayOut" if the response is $status', async ({ status, wayOut, before }) => {
  open({ 'GET /calendars/:id': refuse(status) }, anna, before);
  await screen.findByRole('button', { name: wayOut });
});

// Visits `w1`, `w2` and `w1` again. The successful load of `w2` does not clear the remembered
// missing id, so the 500 of the second visit has to do it; otherwise the page would show the 404
// again.
it('offers a retry for a schedule that was missing before', async () => {
  let status = 404;
  open({ 'GET /calendars/w1': () => refuse(status), 'GET /calendars/w2': { _id: 'w2', name: 'Other Week' } });
  await screen.findByRole('button', { name: 'Home' });
  fireEvent.click(screen.getByRole('link', { name: 'w2' }));
  await screen.findByRole('button', { name: 'Other Week' });
  // The response function reads this variable at each request, so the next load of `w1` gets the
  // new status.
  status = 500;
  fireEvent.click(screen.getByRole('link', { name: 'w1' }));
  await screen.findByRole('button', { name: 'Try again' });
});

// The click must end at the permission check: its dialog opens, and the edit dialog never receives
// a schedule.
it('does not let users rename a schedule without permission', async () => {
  const { store } = open({}, viewer);
  fireEvent.click(await title());
  expect(store.getState().editScheduleModal.schedule).toBeNull();
  expect(store.getState().ui.permissionsModalOpen).toBe(true);
});

it('shows a slot with the name, hours and colour of its music', async () => {
  open();
  const monday = await screen.findByRole('group', { name: 'Monday' });
  const tile = within(monday).getByRole('button', { name: /Their songs.*09:00 - 12:00/ });
  // The expected value goes through `toTileColor` as well, because the tile shows a colour derived
  // from the cover, not the cover colour itself.
  expect(tile.style.getPropertyValue('--tile-color')).toBe(toTileColor('#305070'));
});

// The account is in Rome and the only slot in Paris, so one slot needs a change: one request for
// the editor, none for the viewer.
it.each([
  { who: 'editor', user: anna, changes: 1 },
  { who: 'viewer', user: viewer, changes: 0 },
])('changes slots to the time zone of the account: $changes for the $who', async ({ user, changes }) => {
  const { sentTo } = open({}, { ...user, timezone: 'Europe/Rome' });
  await title();
  // There is no event to wait for when nothing is sent, so a short pause gives an unwanted request
  // the time to show up.
  await act(() => new Promise(resolve => setTimeout(resolve, 20)));
  expect(sentTo('PATCH /calendars/w1/timeslots/a')).toHaveLength(changes);
});

it('shows music of other users, says why a slot can not be deleted, and saves no unchanged slot', async () => {
  // The refused deletion is expected, so errors are kept out of the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  const { store, sentTo } = open({
    'GET /timeslots/calendar/:id': [{ ...slot, days: ['Monday'] }],
    'DELETE /calendars/:id/timeslots/:slot': refuse(409, { message: 'It plays right now' }),
  });
  // The slots are read from the store next, so the page has to be loaded first.
  await title();
  const [timeslot = null] = store.getState().schedule.timeslots;
  act(() => void store.dispatch(editScheduleModalActions.setTimeslot({ timeslot })));
  const dialog = await screen.findByRole('dialog');
  expect(dialog.textContent).toContain('Their songs');
  // `false` means that the default action is prevented: Enter would submit the form.
  expect(fireEvent.keyDown(screen.getByLabelText('Start time'), { key: 'Enter' })).toBe(false);
  fireEvent.click(screen.getByRole('button', { name: 'Delete' }));
  await screen.findByText('It plays right now');
  // The click on "Save" has no effect while the button is disabled, so the test waits until the
  // failed deletion has released it.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Save' })).toHaveProperty('disabled', false));
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  // The day came as `Monday` with a capital letter. That difference alone must not count as a
  // change and cause a request.
  expect(sentTo('PATCH /calendars/w1/timeslots/a')).toEqual([]);
});

/**
 * Runs from 23:00 to 12:00 of the next day, so its start is later than its end.
 */
const night = { ...slot, timeSlot: { ...slot.timeSlot, start: { hour: '23:00:00' } } };

// Short forms such as `16` and `18.30` become full times. An end of 23:59 is saved as 23:59:59, so
// the last minute is covered. An end before the start is accepted for the slot that already runs
// past midnight, but refused for the daytime slot. A time like `9:7` can't be read and counts as
// not selected.
it.each([
  { typed: ['16', '18.30'], sent: ['16:00:00', '18:30:00'] },
  { typed: ['22:00', '23:59'], sent: ['22:00:00', '23:59:59'] },
  { typed: ['23:00', '07:00'], of: night, sent: ['23:00:00', '07:00:00'] },
  { typed: ['13:00', '12:00'], says: 'Start time must be before end time' },
  { typed: ['13:00', '00:00'], says: 'End time must be after start time' },
  { typed: ['9:7', '12:00'], says: 'Please select the playing time' },
])('saves the hours $typed or shows an error', async ({ typed, of = slot, sent, says = '' }) => {
  const { store, sentTo } = open({
    'GET /timeslots/calendar/:id': [of],
    'PATCH /calendars/:id/timeslots/:slot': {},
  });
  await title();
  act(() => void store.dispatch(editScheduleModalActions.setTimeslot({ timeslot: of })));
  await screen.findByRole('dialog');
  // No blur event: the user taps "Save" immediately.
  ['Start time', 'End time'].forEach((name, place) =>
    fireEvent.change(screen.getByLabelText(name), { target: { value: typed[place] } }),
  );
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  // A closed dialog proves the save; otherwise the message must appear before the requests are
  // checked.
  if (sent) await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  else await screen.findByText(says);
  const [start, end] = (sent ?? []).map(hour => ({ hour }));
  // Compares the whole list of requests: exactly one with only the hours in it, because days and
  // music did not change, or none after an error.
  expect(sentTo('PATCH /calendars/w1/timeslots/a').map(({ body }) => body)).toEqual(
    sent ? [{ timeSlot: { timezone: 'Europe/Paris', start, end } }] : [],
  );
});

// The list response stays empty, so the tile can only come from what was just saved. The new slot
// has no id until the response to its creation brings `a`.
it.each([
  { what: 'changed', planned: slot, button: 'Slot updated successfully' },
  { what: 'new', planned: { ...slot, id: undefined }, button: 'Slot created successfully' },
])('shows a $what slot even if the service does not list it yet', async ({ planned, button }) => {
  const { store } = open({
    'GET /timeslots/calendar/:id': [],
    'PATCH /calendars/:id/timeslots/:slot': undefined,
    'POST /calendars/:id/timeslots': { _id: 'a' },
  });
  await title();
  act(() => void store.dispatch(editScheduleModalActions.setTimeslot({ timeslot: planned })));
  fireEvent.change(await screen.findByLabelText('End time'), { target: { value: '10:00' } });
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  // `button` holds the text of the success message, not the name of a button.
  await screen.findByText(button);
  await screen.findByRole('button', { name: /Their songs.*09:00 - 10:00/ });
});

// Half an entry must not be marked as wrong while the user is still typing. The first "Save" then
// marks three form items at once.
it('shows no errors before the first click on "Save"', async () => {
  const { store } = open();
  await title();
  act(() => void store.dispatch(editScheduleModalActions.setTimeslot({ timeslot: {} })));
  fireEvent.change(await screen.findByLabelText('Start time'), { target: { value: '9' } });
  // Validation may run later than the change event, so the check for no errors waits a moment to
  // mean something.
  await act(() => new Promise(resolve => setTimeout(resolve, 20)));
  // Ant Design puts this class on a form item that has an error.
  const findMistakes = () => document.querySelectorAll('.ant-form-item-has-error');
  expect(findMistakes()).toHaveLength(0);
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(findMistakes()).toHaveLength(3));
});

// Saves, closes and reopens the same slot while the response is held back. The slot id is equal
// both times, so it alone can't tell the reopened editor from the one that sent the request.
it('a late response does not close an editor that was reopened for the same slot', async () => {
  let save = () => {};
  // A promise runs its function immediately, so `save` already holds the real resolver when the
  // test calls it.
  const answer = new Promise(resolve => (save = () => resolve({})));
  const { store } = open({ 'PATCH /calendars/:id/timeslots/:slot': () => answer });
  await title();
  const [timeslot = null] = store.getState().schedule.timeslots;
  const edit = () => act(() => void store.dispatch(editScheduleModalActions.setTimeslot({ timeslot })));
  edit();
  fireEvent.change(await screen.findByLabelText('End time'), { target: { value: '10:00' } });
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  fireEvent.click(screen.getByRole('button', { name: 'Close' }));
  edit();
  save();
  // The message shows that the late response has been handled; only then does the open dialog
  // prove anything.
  await screen.findByText('Slot updated successfully');
  expect(screen.getByRole('dialog')).toBeTruthy();
});

// The save fails here, and the list without the slot explains why. The user gets that reason
// instead of the general failure, the editor closes, and the slot leaves the store.
it('removes a slot if it can not be saved because another user has deleted it', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  let held = [slot];
  const { store } = open({ 'GET /timeslots/calendar/:id': () => held });
  await title();
  const [timeslot = null] = store.getState().schedule.timeslots;
  act(() => void store.dispatch(editScheduleModalActions.setTimeslot({ timeslot })));
  // From here on the service lists no slots, as if another user had deleted this one while the
  // editor was open.
  held = [];
  fireEvent.change(await screen.findByLabelText('End time'), { target: { value: '10:00' } });
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  await screen.findByText('This time slot no longer exists');
  expect(screen.queryByText('Failed to update slot')).toBeNull();
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(store.getState().schedule.timeslots).toEqual([]);
});

// A reload starts before the deletion, but its response, still with the slot, arrives after it.
// The store must not take the deleted slot back from that list.
it('a deleted slot does not come back with a stale response', async () => {
  let answer = Promise.resolve([slot]);
  let release = () => {};
  const { store } = open({
    'GET /timeslots/calendar/:id': () => answer,
    'DELETE /calendars/:id/timeslots/:slot': {},
  });
  await title();
  // Replaced only after the page has loaded, so the first load gets its slots and just the later
  // requests hang.
  answer = new Promise(resolve => (release = () => resolve([slot])));
  const reload = store.dispatch(refreshTimeslots('w1'));
  const [timeslot = null] = store.getState().schedule.timeslots;
  act(() => void store.dispatch(editScheduleModalActions.setTimeslot({ timeslot })));
  fireEvent.click(await screen.findByRole('button', { name: 'Delete' }));
  // Lets the deletion finish before the old list is released, since this order is what the test is
  // about.
  await act(() => new Promise(resolve => setTimeout(resolve, 20)));
  release();
  await reload;
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(store.getState().schedule.timeslots).toEqual([]);
});

it('a click on the pencil does not close the actions that hovering has just opened', async () => {
  open();
  const pencil = await screen.findByRole('button', { name: 'Actions' });
  const isOpen = () => pencil.getAttribute('aria-expanded');
  // React derives its enter and leave events from `pointerover` and `pointerout`, so the test
  // fires those.
  fireEvent.pointerOver(pencil, { pointerType: 'mouse' });
  expect(isOpen()).toBe('true');
  // Follows the hover well within the 500 ms in which a click keeps the actions open.
  fireEvent.click(pencil);
  expect(isOpen()).toBe('true');
  fireEvent.pointerOut(pencil, { pointerType: 'mouse' });
  expect(isOpen()).toBe('false');
});
