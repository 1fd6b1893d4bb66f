// @vitest-environment happy-dom
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { fetchPendingLocationInvitations } from '../../core/locations/locationsOperations';
import { refuse } from '../../core/store/testStore';
import { draw, press, rest } from '../zoneTesting';
import { PendingInvitations } from './PendingInvitations';

const INVITATION = {
  _id: 'i1',
  inviteeEmail: 'quay@x.test',
  createdAt: '2026-01-01',
  expiresAt: '2999-01-01',
};

// A 404 means that the invitation is gone, so the row and the dialog disappear. After a 503 both
// stay, so that the user can retry.
it.each([
  { status: 404, left: 0, dialogs: 0 },
  { status: 503, left: 1, dialogs: 1 },
])('if a cancellation fails with $status, shows $left invitations and $dialogs dialogs', async test => {
  // Created anew for each case, because the 404 case empties it. The route answers with a copy, so
  // removing the entry can't alter an earlier answer.
  const invitations = [INVITATION];
  const { store } = draw(<PendingInvitations />, {
    answers: {
      'GET /locations/invitations': () => ({ invitations: [...invitations] }),
      'DELETE /locations/invitations/:id': () => {
        // The invitation was accepted meanwhile.
        if (test.status === 404) invitations.pop();
        return refuse(test.status);
      },
    },
  });
  // The component doesn't load the list when it mounts, so the test has to fill the store.
  await store.dispatch(fetchPendingLocationInvitations());
  await press('Cancel');
  await screen.findByRole('button', { name: 'Yes' });
  await press('Yes');
  // Leaves time for the reload and for the dialog to close.
  await rest(20);
  expect(screen.queryAllByText('quay@x.test')).toHaveLength(test.left);
  expect(screen.queryAllByRole('dialog')).toHaveLength(test.dialogs);
});
