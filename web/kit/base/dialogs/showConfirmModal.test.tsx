// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { ConfigProvider, Modal } from 'antd';
import { afterEach, expect, it, vi } from 'vitest';
import { showConfirmModal } from './showConfirmModal';

function Asker({ onOk }: { onOk: () => Promise<void> }) {
  const [modal, dialogs] = Modal.useModal();
  const ask = () =>
    showConfirmModal(modal, { title: 'Sure?', content: '', okText: 'Delete', cancelText: 'Cancel', onOk });
  return (
    <>
      <button type="button" onClick={ask}>
        Ask
      </button>
      {dialogs}
    </>
  );
}

const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });

afterEach(cleanup);

it('stays open when the work fails, and closes when it is done', async () => {
  const onOk = vi.fn<() => Promise<void>>().mockRejectedValueOnce(new Error('offline')).mockResolvedValue();
  render(
    <ConfigProvider theme={{ token: { motion: false } }}>
      <Asker onOk={onOk} />
    </ConfigProvider>,
  );
  fireEvent.click(button('Ask'));

  fireEvent.click(button('Delete'));
  await waitFor(() => expect(button('Cancel').disabled).toBe(true));
  await waitFor(() => expect(button('Cancel').disabled).toBe(false));

  // Its spinner takes a moment to leave, and belongs to its name that long.
  fireEvent.click(await screen.findByRole('button', { name: 'Delete' }));
  await waitFor(() => expect(screen.queryByText('Sure?')).toBeNull());
  expect(onOk).toHaveBeenCalledTimes(2);
});
