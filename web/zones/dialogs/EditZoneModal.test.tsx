// @vitest-environment happy-dom
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { editZoneModalActions } from '../../core/modals/editZoneModalSlice';
import { draw, press, testZone } from '../zoneTesting';
import { EditZoneModal } from './EditZoneModal';

// Unmounts what a test has drawn, so that the next one does not find its fields.
afterEach(cleanup);

it('selects the name when it opens, but not when the user comes back from another window', () => {
  draw(<EditZoneModal />, { state: { editZoneModal: { zone: testZone('Bar') } } });
  const name = screen.getByDisplayValue<HTMLInputElement>('Bar');
  expect([name.selectionStart, name.selectionEnd]).toEqual([0, 3]);
  // Puts the caret at the end. If focus selected the name again, the start would jump back to 0.
  name.setSelectionRange(3, 3);
  fireEvent.focus(name);
  expect(name.selectionStart).toBe(3);
});

it('saves only the edited text, and a late response does not close the form of another zone', async () => {
  let answer = () => {};
  // Keeps the PATCH request pending until the test calls `answer`, so that the zone can change in
  // between.
  const saved = new Promise<void>(resolve => (answer = resolve));
  const [bar, pool] = [testZone('Bar', { description: 'Ground floor' }), testZone('Pool')];
  const { store, sentTo } = draw(<EditZoneModal />, {
    answers: {
      'PATCH /zones/Bar': () => saved,
      'GET /zones': [bar, pool],
    },
    state: { editZoneModal: { zone: bar } },
  });
  fireEvent.change(screen.getByDisplayValue('Bar'), { target: { value: 'Snug' } });
  await press('Save');
  // The description was not touched, so it must be missing from the body.
  expect(sentTo('PATCH /zones/Bar').map(({ body }) => body)).toEqual([{ name: 'Snug' }]);
  // Another zone replaces the form of "Bar" while its save is still under way.
  act(() => void store.dispatch(editZoneModalActions.setZone({ zone: pool })));
  await act(async () => answer());
  await screen.findByText('Zone updated successfully');
  // Had the late response closed the dialog, the form of "Pool" would be gone.
  expect(screen.getByDisplayValue('Pool')).toBeTruthy();
});
