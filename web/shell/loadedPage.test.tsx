// @vitest-environment happy-dom
import { act, render } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, it, vi } from 'vitest';
import { loadedComponent } from './loadedPage';

// One test below switches to fake timers, which would otherwise stay in place after it, even if it
// fails.
afterEach(() => vi.useRealTimers());

it('retries a page that failed to load when the browser is online again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Only the first call rejects; later ones deliver the component.
  const load = vi.fn(async () => () => <b>there</b>).mockRejectedValueOnce(new Error('gone'));
  const Part = loadedComponent(load);
  const { container } = render(<Part />, { wrapper: MemoryRouter });
  // Lets the rejected promise settle, so that the failure is rendered and the listener for
  // `online` is in place.
  await act(async () => {});
  expect(container.textContent).not.toBe('there');
  await act(async () => dispatchEvent(new Event('online')));
  expect(container.textContent).toBe('there');
});

it('reloads the whole page on the desktop if a part fails again after a retry', async () => {
  vi.stubGlobal('IN_DESKTOP_ENV', true);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const reload = vi.spyOn(location, 'reload').mockImplementation(() => {});
  const Part = loadedComponent(() => Promise.reject(new Error('gone')));
  const { findByRole } = render(<Part />, { wrapper: MemoryRouter });
  // The first press retries only this part and remembers that one failure preceded it. When the
  // part fails again, the message comes back with `reloadsPage` set, so the second press reloads.
  // On the desktop this happens without first asking the server.
  for (let presses = 0; presses < 2; presses += 1) {
    expect(reload).not.toHaveBeenCalled();
    const button = await findByRole('button');
    await act(async () => button.click());
  }
  expect(reload).toHaveBeenCalledOnce();
});

it.each([true, false])('retries a part that failed to load (quiet: %s)', async isQuiet => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const load = vi.fn(async () => () => <b>there</b>).mockRejectedValueOnce(new Error('gone'));
  // Queues a second rejection: the first load and the automatic retry fail, and the third call
  // succeeds.
  load.mockRejectedValueOnce(new Error('still gone'));
  const Part = loadedComponent(load, { isQuiet });
  const { container } = render(<Part />, { wrapper: MemoryRouter });
  await act(async () => {});
  // The pause after the first failure is 2000 * 2 ** 0 = 2000 ms, so exactly one retry has run by
  // now. The next would come 4000 ms later, but the `online` event triggers it at once.
  await act(() => vi.advanceTimersByTimeAsync(2_000));
  expect(load).toHaveBeenCalledTimes(2);
  await act(async () => dispatchEvent(new Event('online')));
  expect(container.textContent).toBe('there');
});
