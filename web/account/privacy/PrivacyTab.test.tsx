// @vitest-environment happy-dom
import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { refuse, type Answers } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import { draw, press, rest } from '../../zones/zoneTesting';
import { getInitials } from './initials';
import { PrivacyTab } from './PrivacyTab';

// Also runs after a failed test, so the faked clock can't reach the tests that follow.
afterEach(() => vi.useRealTimers());

const open = (answers: Answers) =>
  draw(<PrivacyTab />, {
    answers,
    state: { auth: { user: { id: 'u1', email: 'a@x.test', role: 'location' } } },
  });
const fill = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });

it('accepts only a new password that was confirmed', async () => {
  // The error text is a single space, which must not be shown. The test expects the general
  // message instead.
  const { sentTo } = open({ 'POST /set-password': refuse(400, { error: ' ' }) });
  const errors = vi.spyOn(toasts, 'showErrorToast').mockReturnValue();
  await press('Change password');
  fill('Current password', 'one');
  // Breaks two rules at once: it equals the current password and differs from the confirmation.
  fill('New password', 'one');
  fill('Confirm new password', 'two');
  await press('Update password');
  await rest(50);
  const same = 'Your new password must be different from your current password.';
  expect(screen.getByText(same)).toBeTruthy();
  expect(screen.getByLabelText('New password').getAttribute('aria-invalid')).toBe('true');
  expect(screen.getByText('Passwords do not match')).toBeTruthy();

  // Changes the two other fields only. The error on the new password has to vanish through its
  // dependency on the current one.
  fill('Current password', 'old');
  fill('Confirm new password', 'one');
  await rest(50);
  expect(screen.getByLabelText('New password').getAttribute('aria-invalid')).toBeNull();
  // The first click on the button was stopped by the rules, so nothing has been sent yet.
  expect(sentTo('POST /set-password')).toEqual([]);
  await press('Update password');
  await rest(50);
  expect(sentTo('POST /set-password').map(({ body }) => body)).toEqual([
    { oldPassword: 'old', password: 'one' },
  ]);
  expect(errors).toHaveBeenLastCalledWith('Could not update password. Please try again.');
  // The service refused, so the form is still open and keeps what was typed.
  expect(screen.getByLabelText<HTMLInputElement>('New password').value).toBe('one');
});

it('deletes the account thirty days of 24 hours later, and signs out after two seconds', async () => {
  vi.useFakeTimers({ now: new Date('2026-03-20T10:00:00Z') });
  const { sentTo, store } = open({ 'POST /user/settings': {} });
  await press('Delete account');
  // Gives the dialog time to open. These 500 ms are part of the expected time of deletion.
  await act(() => vi.advanceTimersByTimeAsync(500));
  // The button in the row and the one in the dialog have the same name. The dialog comes later in
  // the document, so its button is the last.
  const button = screen.getAllByRole('button', { name: 'Delete account' }).at(-1);
  if (button) fireEvent.click(button);
  // Advances no time but lets the pending promises finish, so the sign-out timer has been started.
  await act(() => vi.advanceTimersByTimeAsync(0));
  // Summer time begins on March 29, so thirty calendar days would be an hour shorter than 30 × 24 hours.
  expect(sentTo('POST /user/settings').map(({ body }) => body)).toEqual([
    { deleteAccountAt: '2026-04-19T10:00:00.500Z' },
  ]);
  // Stops 10 ms before the delay of 2000 ms is over. The next step of 20 ms goes past it.
  await act(() => vi.advanceTimersByTimeAsync(1990));
  expect(store.getState().auth.user).not.toBeNull();
  await act(() => vi.advanceTimersByTimeAsync(20));
  expect(store.getState().auth.user).toBeNull();
});

// Only the first two words of a name count. Without a name, the e-mail address supplies a single
// letter.
it.each([
  { name: 'Ada Maria Byron', email: 'x@x.test', initials: 'AM' },
  { name: '', email: 'x@x.test', initials: 'X' },
])('$name gives $initials', ({ name, email, initials }) => expect(getInitials(name, email)).toBe(initials));
