// @vitest-environment happy-dom
import { fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { followProgress } from '../../core/requests/progress';
import { startTexts } from '../../texts/language';
import { leaveSession } from './leaveSession';

startTexts();

it('asks before a sign-out that would interrupt a bulk change', async () => {
  const leave = vi.fn();
  let end = () => {};
  // Stays a running job until `end` is called, like a bulk change that is still being saved.
  const work = followProgress('media of all zones', 600, () => new Promise<void>(resolve => (end = resolve)));
  leaveSession(leave);
  const answer = await screen.findByRole('button', { name: 'Leave anyway' });
  // The question alone must not end the session; only the answer does.
  expect(leave).not.toHaveBeenCalled();
  fireEvent.click(answer);
  expect(leave).toHaveBeenCalledOnce();
  end();
  await work;
  // No job is left, so `leave` runs at once, without a question.
  leaveSession(leave);
  expect(leave).toHaveBeenCalledTimes(2);
});
