// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, it } from 'vitest';
import { useImageColor } from './useImageColor';

it('ignores the late colour of an earlier picture, and keeps its colour when a picture cannot be read', async () => {
  const answers = new Map<string, (color: string | Promise<string>) => void>();
  // Made once, outside the render callback: it is a dependency of the hook's effect, so a new
  // function on each render would start another read.
  const readColor = (image: string) => new Promise<string>(resolve => answers.set(image, resolve));
  const answer = (image: string, color: string | Promise<string>) =>
    act(async () => answers.get(image)?.(color));
  const { result, rerender } = renderHook(image => useImageColor(image, readColor), {
    initialProps: 'slow.jpg',
  });

  rerender('quick.jpg');
  await answer('quick.jpg', '#111111');
  // The effect's cleanup has already marked this read as unwanted, so its colour is dropped.
  await answer('slow.jpg', '#222222');
  expect(result.current).toEqual({ image: 'quick.jpg', color: '#111111' });

  rerender('broken.jpg');
  // Resolving with a rejected promise makes the pending read reject.
  await answer('broken.jpg', Promise.reject(new Error('The picture did not load')));
  expect(result.current?.color).toBe('#111111');
});
