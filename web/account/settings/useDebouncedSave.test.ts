// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { startSession } from '../../core/service/session';
import { useDebouncedSave } from './useDebouncedSave';

// The hook notes the session at each call, so only the token at the time of unmounting differs
// between the cases.
it.each([
  { signedIn: 'the same user', token: 'a', saved: [[2]] },
  { signedIn: 'another user', token: 'b', saved: [] },
])('on unmount, saves $saved if $signedIn is signed in', ({ token, saved }) => {
  startSession('a');
  const save = vi.fn();
  const { result, unmount } = renderHook(() => useDebouncedSave(save));
  result.current(1);
  // Replaces the waiting 1, which is why just 2 is saved.
  result.current(2);
  startSession(token);
  unmount();
  expect(save.mock.calls).toEqual(saved);
});
