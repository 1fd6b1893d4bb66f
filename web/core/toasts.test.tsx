// @vitest-environment happy-dom
import { act, render } from '@testing-library/react';
import { beforeEach, expect, it, vi } from 'vitest';
import { startTexts } from '../texts/language';
import { setToastHolder, showDeviceCommandSuccess, showErrorToast, useToastHolder } from './toasts';

/**
 * Calls the hook as the root component would, with a window height chosen by the test.
 */
const Holder = ({ height }: { height: number }) => useToastHolder(height, () => document.body);
const messages = () => [...document.querySelectorAll('.ant-message-notice')].map(each => each.textContent);

beforeEach(() => void vi.useFakeTimers({ now: 1000 }));

// In the high window 900 − 780 leaves 120 px below. The same distance in the low one would give
// 150 − 120 = 30, but the toasts must not stand higher than 80 px.
it.each([
  { height: 150, top: '80px' },
  { height: 900, top: '780px' },
])('stand $top from the top of a window $height px high', async ({ height, top }) => {
  // Removes the holder set earlier, so that the message has to wait for the one rendered below.
  setToastHolder(null);
  // What was said before the page was drawn shows with it.
  showErrorToast('No session');
  await act(async () => render(<Holder height={height} />));
  expect(messages()).toEqual(['No session']);
  const holder = document.querySelector<HTMLElement>('.ant-message');
  expect(holder?.style.getPropertyValue('--notification-top')).toBe(top);
});

it('stand for their whole time again when they are said again', async () => {
  render(<Holder height={900} />);
  const pass = async (seconds: number) => {
    // Advances in steps of one second, each in its own `act`, so that React can render between
    // them.
    for (let i = 0; i < seconds; i += 1) await act(() => vi.advanceTimersByTimeAsync(1000));
    return messages().length;
  };
  act(() => showErrorToast('Not saved'));
  await pass(3);
  act(() => showErrorToast('Not saved'));
  // Six seconds after the first call there is still one toast, neither expired nor doubled. After
  // nine it is gone.
  expect(await pass(3)).toBe(1);
  expect(await pass(3)).toBe(0);
});

it('tells of every update sent to devices, not only of the last', () => {
  const open = vi.fn();
  setToastHolder({ open, destroy: vi.fn() });
  startTexts();
  showDeviceCommandSuccess();
  // Moves the clock from 1000 to 1001, which gives the second toast its own key.
  vi.advanceTimersByTime(1);
  showDeviceCommandSuccess(2);
  expect(open.mock.calls.map(([{ key, content }]) => [key, content])).toEqual([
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
