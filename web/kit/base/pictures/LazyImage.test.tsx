// @vitest-environment happy-dom
import { cleanup, fireEvent, render } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { LazyImage } from './LazyImage';

afterEach(cleanup);

it('shows the fallback once a source fails, and tries that source anew when it comes back', () => {
  const { container, rerender } = render(<LazyImage alt="" src="/a.jpg" defaultSrc="/default.jpg" />);
  const image = container.querySelector('img') ?? container;
  const show = (src: string) => rerender(<LazyImage alt="" src={src} defaultSrc="/default.jpg" />);

  fireEvent.error(image);
  expect(image.getAttribute('src')).toBe('/default.jpg');
  // This time the fallback itself fails, and its src has to stay as it is.
  fireEvent.error(image);
  expect(image.getAttribute('src')).toBe('/default.jpg');
  // Going to another source and back must clear the remembered failure of `/a.jpg`, or the last
  // check would still find `/default.jpg`.
  show('/b.jpg');
  show('/a.jpg');
  expect(image.getAttribute('src')).toBe('/a.jpg');
});
