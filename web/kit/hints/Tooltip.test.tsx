// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { lockedBy } from './description';
import { Tooltip } from './Tooltip';

// Covers the split in `Tooltip`: without a title only the children are rendered, so the component
// holding the open state unmounts.
it('closes when its title is removed, and stays closed when it gets a title again', async () => {
  const draw = (title?: string) => (
    <Tooltip title={title}>
      <button type="button">New</button>
    </Tooltip>
  );
  const { rerender } = render(draw('No connection'));
  fireEvent.pointerEnter(screen.getByText('New'));
  await screen.findByText('No connection');
  rerender(draw());
  rerender(draw('No connection'));
  // Checked without waiting, because a position kept from before would draw the tooltip in this
  // very render.
  expect(screen.queryByText('No connection')).toBeNull();
});

it('every tap on a disabled button shows the reason for the full time', async () => {
  vi.useFakeTimers();
  const reason = 'No connection';
  render(
    <Tooltip title={reason}>
      <button type="button" {...lockedBy(reason)} />
    </Tooltip>,
  );
  // The second tap comes at 2000 ms and the check at 4000 ms. If the first tap's timer weren't
  // cleared, it would close the tooltip at 3000 ms.
  const tapAndWait = async (ms: number) => {
    fireEvent(screen.getByRole('button'), new PointerEvent('click', { bubbles: true, pointerType: 'touch' }));
    await act(() => vi.advanceTimersByTimeAsync(ms));
  };
  await tapAndWait(2000);
  await tapAndWait(2000);
  expect(screen.queryByText(reason)).not.toBeNull();
  vi.useRealTimers();
});
