// @vitest-environment happy-dom
import { act } from '@testing-library/react';
import { message } from 'antd';
import type { ArgsProps, MessageInstance } from 'antd/es/message/interface';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startTexts } from '../texts/language';
import { positionToasts, setToastApi, showDeviceCommandSuccess, showErrorToast } from './toasts';

const shown = vi.fn<(toast: ArgsProps) => void>();

beforeEach(() => {
  shown.mockClear();
  vi.spyOn(message, 'open').mockImplementation(toast => void shown(toast) as never);
});
afterEach(() => setToastApi(null));

it.each([
  { height: 150, top: 80 },
  { height: 900, top: 780 },
])('stand $top px from the top of a window $height px high', ({ height, top }) => {
  const configure = vi.spyOn(message, 'config');
  vi.stubGlobal('innerHeight', height);
  positionToasts();
  expect(configure).toHaveBeenCalledWith({ top, duration: 4 });
});

it("are drawn by the page's root once that is there", () => {
  const open = vi.fn();
  showErrorToast('one');
  setToastApi({ open } as unknown as MessageInstance);
  showErrorToast('two');
  // Their own words as key: said again, they take the place of what still stands there.
  expect(shown.mock.calls).toMatchObject([[{ type: 'error', content: 'one', key: 'one' }]]);
  expect(open.mock.calls).toMatchObject([[{ type: 'error', content: 'two', key: 'two' }]]);
});

it('stand for their whole time again when they are said again', async () => {
  vi.mocked(message.open).mockRestore();
  vi.useFakeTimers();
  const pass = async (seconds: number) => {
    for (let i = 0; i < seconds; i += 1) await act(() => vi.advanceTimersByTimeAsync(1000));
    return document.querySelector('.ant-message-notice') !== null;
  };
  act(() => showErrorToast('Not saved'));
  await pass(3);
  act(() => showErrorToast('Not saved'));
  expect(await pass(3)).toBe(true);
  expect(await pass(3)).toBe(false);
  vi.useRealTimers();
});

it('tells of every update sent to devices, not only of the last', () => {
  startTexts();
  vi.useFakeTimers({ now: 1000 });
  showDeviceCommandSuccess();
  vi.advanceTimersByTime(1);
  showDeviceCommandSuccess(2);
  vi.useRealTimers();
  expect(shown.mock.calls.map(([{ key, content }]) => [key, content])).toEqual([
    [
      'streaming-device-command-success-1000',
      'Update sent to streaming device. It may take 20–80 seconds to apply.',
    ],
    [
      'streaming-device-command-success-1001',
      'Update sent to streaming devices. It may take 20–80 seconds to apply.',
    ],
  ]);
});
