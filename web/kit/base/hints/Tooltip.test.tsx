// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { Tooltip } from './Tooltip';

it('is gone with its title, and stays so when there is another one later', async () => {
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
  expect(screen.queryByText('No connection')).toBeNull();
});
