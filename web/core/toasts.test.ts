// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { startTexts } from '../texts/language';
import { setToastHolder, showDeviceCommandSuccess } from './toasts';

it('shows a separate toast for each update that is sent to devices', () => {
  // The keys of the toasts end with the current time, so the clock starts at a known value.
  vi.useFakeTimers({ now: 1000 });
  const open = vi.fn();
  setToastHolder({ open, destroy: vi.fn() });
  startTexts();
  showDeviceCommandSuccess();
  // One millisecond is enough for a new key: 1000 becomes 1001. With equal keys, the second toast
  // would replace the first.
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
