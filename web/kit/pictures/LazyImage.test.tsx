// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { LazyImage } from './LazyImage';

// Testing Library cleans up by itself only where `afterEach` is a global; here it is imported.
afterEach(cleanup);

it('shows defaultSrc after an error, and loads a failed source again when it returns', () => {
  const { container, rerender } = render(<LazyImage alt="" src="/a.jpg" defaultSrc="/default.jpg" />);
  const image = container.querySelector('img') ?? container;
  const show = (src: string) => rerender(<LazyImage alt="" src={src} defaultSrc="/default.jpg" />);

  fireEvent.error(image);
  expect(image.getAttribute('src')).toBe('/default.jpg');
  // This time the default picture fails, and the source must stay as it is.
  fireEvent.error(image);
  expect(image.getAttribute('src')).toBe('/default.jpg');
  // The detour makes `/a.jpg` a changed source again, so its earlier failure must no longer count.
  show('/b.jpg');
  show('/a.jpg');
  expect(image.getAttribute('src')).toBe('/a.jpg');
});

it('loads a failed picture again when the network is back', () => {
  const isOnline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const { container } = render(<LazyImage alt="" src="/a.jpg" defaultSrc="/default.jpg" />);
  // Queries anew on each call, because the retry is expected to replace the element.
  const image = () => container.querySelector('img') ?? container;
  const first = image();
  // The first error is for `/a.jpg`, the second for the default picture.
  for (let time = 0; time < 2; time += 1) fireEvent.error(image());
  // Restored before the event, so that code reading `onLine` in response no longer gets the mocked
  // `false`.
  isOnline.mockRestore();
  act(() => void dispatchEvent(new Event('online')));
  expect(image().getAttribute('src')).toBe('/a.jpg');
  expect(image()).not.toBe(first);
});
