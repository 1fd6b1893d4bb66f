// @vitest-environment happy-dom
import { fireEvent, render } from '@testing-library/react';
import { expect, it } from 'vitest';
import { Picture } from './Picture';

it('shows the stand-in when the picture fails to load, until it gets another source', () => {
  const { container, rerender } = render(<Picture src="/a.jpg" standIn="A" />);
  fireEvent.error(container.querySelector('img') ?? container);
  expect(container.innerHTML).toBe('A');
  // The component remembers which URL failed, so a different `src` no longer matches it and is
  // tried without any reset.
  rerender(<Picture src="/b.jpg" standIn="A" />);
  expect(container.querySelector('img')?.getAttribute('src')).toBe('/b.jpg');
  // Without a `standIn`, a null source gives an empty span that keeps the class.
  rerender(<Picture src={null} className="tile" />);
  expect(container.querySelector('.tile:not(img)')).not.toBeNull();
});
