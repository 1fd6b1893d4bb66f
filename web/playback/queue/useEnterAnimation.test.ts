// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react';
import { expect, it } from 'vitest';
import { useEnterAnimation } from './useEnterAnimation';

it.each([
  { name: 'added tracks are animated', before: 'ab', after: 'abcd', entered: 'cd' },
  { name: 'the track that has just ended is animated', before: 'abc', after: 'dab', entered: 'd' },
  { name: 'the tracks of another list are not animated', before: 'ab', after: 'cd', entered: '' },
  {
    name: 'the tracks that are left after a removal are not animated',
    before: 'abc',
    after: 'ac',
    entered: '',
  },
])('$name', ({ before, after, entered }) => {
  const hook = renderHook(ids => useEnterAnimation([...ids]), { initialProps: before });
  expect([...hook.result.current]).toEqual([]);
  hook.rerender(after);
  expect([...hook.result.current]).toEqual([...entered]);
});
