// @vitest-environment happy-dom
import { act, render, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { followProgress, useProgress } from './progress';
import { startSession } from '../service/session';

function Counter() {
  const progress = useProgress('invitations');
  return <output>{progress ? `${progress.done}/${progress.total}` : 'done'}</output>;
}

it('shows the progress on other pages, and asks before the tab is closed, but not after a sign-out', async () => {
  startSession('a');
  const mayClose = () => dispatchEvent(new Event('beforeunload', { cancelable: true }));
  let step = () => {};
  let end = () => {};
  const job = followProgress('invitations', 3, onStep => {
    step = onStep;
    return new Promise<void>(resolve => (end = resolve));
  });
  step();
  render(<Counter />);
  const read = () => screen.getByRole('status').textContent;
  expect([read(), mayClose()]).toEqual(['1/3', false]);
  act(() => step());
  expect(read()).toBe('2/3');
  startSession('');
  expect(mayClose()).toBe(true);
  startSession('a');
  end();
  await act(() => job);
  expect([read(), mayClose()]).toEqual(['done', true]);
});
