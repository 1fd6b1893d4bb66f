// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react';
import { expect, it } from 'vitest';
import { useEnterAnimation } from './useEnterAnimation';

it.each([
  { name: 'added tracks enter', before: 'ab', after: 'abcd', entered: 'cd' },
  { name: 'the track that has just ended enters', before: 'abc', after: 'dab', entered: 'd' },
  { name: 'another list does not', before: 'ab', after: 'cd', entered: '' },
  { name: 'what is left does not', before: 'abc', after: 'ac', entered: '' },
])('$name', ({ before, after, entered }) => {
  const hook = renderHook(ids => useEnterAnimation([...ids]), { initialProps: before });
  expect([...hook.result.current]).toEqual([]);
  hook.rerender(after);
  expect([...hook.result.current]).toEqual([...entered]);
});
