// @vitest-environment happy-dom
import { fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { refuse } from '../../core/store/testStore';
import { draw, press, rest } from '../zoneTesting';
import { InviteLocationModal } from './InviteLocationModal';

// With two of four addresses refused, the dialog must stay open with just those two as tags.
it('keeps the addresses that were refused, and names them', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // The mocked route refuses a request whose body contains "bad" with a 409 and accepts the
  // others, so pier and quay succeed while bad1 and bad2 fail.
  const { store } = draw(<InviteLocationModal />, {
    answers: {
      'POST /locations/invite': ({ body }) =>
        JSON.stringify(body).includes('bad') ? refuse(409) : { _id: 'new' },
      'GET /locations/invitations': { invitations: [] },
    },
    state: {
      auth: { user: { id: 'u', email: '', role: 'brand-admin', isBrandAdmin: true } },
      ui: { inviteLocationModalOpen: true },
    },
  });
  const text = 'pier@a.example, bad1@a.example; quay@a.example bad2@a.example';
  const field = screen.getByLabelText('Email address(es)');
  fireEvent.paste(field, { clipboardData: { getData: () => text } });
  // Opening the dialog focuses the field. It is blurred afterwards, so that the later focus check
  // shows that the failure handling moved the focus back.
  await vi.waitFor(() => expect(document.activeElement).toBe(field));
  field.blur();
  await press('Send invitations');
  await rest(50);
  await screen.findByText('2 invitation(s) sent. Failed for: bad1@a.example, bad2@a.example');
  expect(document.activeElement).toBe(field);
  const tags = [...document.querySelectorAll('.ant-select-selection-item')].map(tag => tag.textContent);
  expect(tags).toEqual(['bad1@a.example', 'bad2@a.example']);
  // A partial failure returns from `send` before the success dialog is opened.
  expect(store.getState().ui.inviteSuccessModalOpen).toBe(false);
});
