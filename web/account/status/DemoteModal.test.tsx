// @vitest-environment happy-dom
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { draw } from '../../zones/zoneTesting';
import { DemoteModal } from './DemoteModal';

// The number of locations decides the outcome: the first is made the default one, so a second name
// adds one that still has to be deleted and keeps the button locked.
it.each([
  { names: ['Head office'], note: /^You are ready/, isLocked: false },
  { names: ['Head office', 'Harbour'], note: /^To complete this action/, isLocked: true },
])('disables the button with the locations $names: $isLocked', async ({ names, note, isLocked }) => {
  draw(<DemoteModal />, {
    answers: { 'GET /locations': names.map((_id, at) => ({ _id, is_default: at === 0 })) },
    state: { ui: { demoteModalOpen: true }, locations: { loads: { locations: { awaited: 'other' } } } },
  });
  // Waits for the note, which appears only after the locations have been loaded. Before that the
  // button is disabled in both cases.
  await screen.findByText(note);
  const button = screen.getByRole<HTMLButtonElement>('button', { name: 'Demote to Simple User' });
  expect(button.disabled).toBe(isLocked);
});
