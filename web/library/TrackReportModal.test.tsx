// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { trackReportModalActions } from '../core/modals/trackReportModalSlice';
import { createTestStore, refuse, type Answers } from '../core/store/testStore';
import { startTexts } from '../texts/language';
import { TrackReportModal } from './TrackReportModal';

startTexts();
afterEach(cleanup);

/**
 * Renders the dialog over a test store and opens it through the slice, as the app does. Answers
 * given by a test replace the default ones for the same request.
 */
async function open(answers: Answers = {}) {
  const test = createTestStore({
    answers: {
      'GET /track-reports/types': { reportTypes: ['other', 'too-many-bells'] },
      'POST /track-reports': {},
      ...answers,
    },
  });
  render(
    <Provider store={test.store}>
      <TrackReportModal />
    </Provider>,
  );
  // The async `act` also lets the request for the types settle, so the field is usable when this
  // returns.
  await act(async () => test.store.dispatch(trackReportModalActions.open({ trackId: 't1', title: 'Pier' })));
  return { ...test, isOpen: () => test.store.getState().trackReportModal.open };
}

const submit = () => act(async () => fireEvent.click(screen.getByRole('button', { name: 'Submit' })));

/**
 * Ant Design's select opens on `mousedown`, not on `click`. Options are found by their title,
 * which is the translated label: "Other" for the type "other".
 */
async function choose(type: string) {
  await act(async () => fireEvent.mouseDown(screen.getByRole('combobox')));
  await act(async () => fireEvent.click(screen.getByTitle(type)));
}

it('sends the chosen type, and nothing without one', async () => {
  const { sentTo, isOpen } = await open();
  await submit();
  // The form checks its rules asynchronously, so the message has to appear before it means
  // anything that no request was sent.
  await screen.findByText('Please select a type');
  expect(sentTo('POST /track-reports')).toEqual([]);

  // This type has no translation, so its label is the key itself.
  await choose('too-many-bells');
  await submit();
  expect(sentTo('POST /track-reports').map(({ body }) => body)).toEqual([
    { trackId: 't1', reportType: 'too-many-bells' },
  ]);
  expect(isOpen()).toBe(false);
});

it('stays open when the report fails', async () => {
  // The refused request is expected to be logged.
  vi.spyOn(console, 'error').mockReturnValue();
  const { isOpen } = await open({ 'POST /track-reports': refuse(500) });
  await choose('Other');
  await submit();
  expect(isOpen()).toBe(true);
  screen.getByText('Failed to submit report');
});

it('shows in the list that the types could not be loaded', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  await open({ 'GET /track-reports/types': refuse(500) });
  await act(async () => fireEvent.mouseDown(screen.getByRole('combobox')));
  expect(document.querySelector('.ant-select-dropdown')?.textContent).toBe('Failed to load report types');
});

it('a late response does not close the next report of the same track', async () => {
  let answer = () => {};
  // The promise runs its function at once, so `answer` is already the real one when the request is
  // sent.
  const held = new Promise(resolve => (answer = () => resolve({})));
  const { store, isOpen } = await open({ 'POST /track-reports': () => held });
  await choose('Other');
  await submit();
  // Cancel works while the report is being sent. Closing unmounts the form, which is what the late
  // response has to notice.
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Cancel' })));
  // The same track on purpose: the `key` of the form is equal, so only the unmounting tells the
  // two reports apart.
  await act(async () => store.dispatch(trackReportModalActions.open({ trackId: 't1' })));
  answer();
  // The toast comes just before the dialog would be closed. Once it is there, the check below can
  // no longer pass too early.
  await screen.findByText('Report submitted');
  expect(isOpen()).toBe(true);
});
