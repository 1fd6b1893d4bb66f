// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useLoad } from './useLoad';

it('an old retry function still sends a new request each time', async () => {
  const ask = vi.fn(async () => 'songs');
  const { result } = renderHook(() => useLoad('a', ask));
  const { retry } = result.current;
  await act(async () => retry());
  await act(async () => retry());
  expect(ask).toHaveBeenCalledTimes(3);
});

it('shows the response for the latest arguments, and loads again on retry', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const asked: { resolve: (songs: string[]) => void; reject: (error: Error) => void }[] = [];
  const ask = () => new Promise<string[]>((resolve, reject) => asked.push({ resolve, reject }));
  const { result, rerender } = renderHook(({ id }) => useLoad(id && { id }, ask), {
    initialProps: { id: null as string | null },
  });
  expect(asked).toHaveLength(0);
  rerender({ id: 'a' });
  rerender({ id: 'b' });
  rerender({ id: 'b' });
  expect(asked).toHaveLength(2);
  await act(async () => asked[0]?.resolve(['a']));
  expect(result.current.status).toBe('waiting');
  await act(async () => asked[1]?.reject(new Error('refused')));
  expect(result.current.status).toBe('failed');
  act(() => result.current.retry());
  expect(result.current.status).toBe('waiting');
  await act(async () => asked[2]?.resolve(['b']));
  expect(result.current).toMatchObject({ status: 'answered', answer: ['b'] });
  log.mockRestore();
});
