// @vitest-environment happy-dom
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { showConfirmModal } from './showConfirmModal';

const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });

it('calls onOk once for a double click, stays open when it fails, and closes when it succeeds', async () => {
  // The promise's executor runs at once and replaces this placeholder with `reject`, so the test
  // decides when the first call fails.
  let fail = (_reason: Error) => {};
  const failing = new Promise<void>((_, reject) => (fail = reject));
  // The first call stays pending until `fail` is called; later calls resolve, which closes the
  // dialog.
  const onOk = vi.fn<() => Promise<void>>().mockReturnValueOnce(failing).mockResolvedValue();
  showConfirmModal({ title: 'Sure?', content: '', okText: 'Delete', cancelText: 'Cancel', onOk });

  await screen.findByRole('button', { name: 'Delete' });
  fireEvent.click(button('Delete'));
  // Comes while the first promise is still pending, so it must be ignored.
  fireEvent.click(button('Delete'));
  await waitFor(() => expect(button('Cancel').disabled).toBe(true));
  fail(new Error('offline'));
  await waitFor(() => expect(button('Cancel').disabled).toBe(false));

  // Until the spinner has faded out, its label is part of the button's name.
  fireEvent.click(await screen.findByRole('button', { name: 'Delete' }));
  await waitFor(() => expect(screen.queryByText('Sure?')).toBeNull());
  // One call for the double click and one for the second try.
  expect(onOk).toHaveBeenCalledTimes(2);
});
