// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react';
import { expect, it, onTestFinished, vi } from 'vitest';
import { useWindowReturn } from './useWindowReturn';

it("calls back once per return, also after the computer's clock was set back", () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const notice = vi.fn();
  renderHook(() => useWindowReturn(notice));
  const comeBack = () => {
    document.dispatchEvent(new Event('visibilitychange'));
    dispatchEvent(new Event('focus'));
  };
  comeBack();
  vi.setSystemTime(Date.now() - 86_400_000);
  vi.advanceTimersByTime(5_000);
  comeBack();
  expect(notice).toHaveBeenCalledTimes(2);
});
