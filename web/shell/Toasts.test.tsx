// @vitest-environment happy-dom
import { act, render } from '@testing-library/react';
import type { DetachedWindowAPI } from 'happy-dom';
import { beforeEach, expect, it, vi } from 'vitest';
import { setToastHolder, showErrorToast } from '../core/toasts';
import { Toasts } from './Toasts';

const messages = () => [...document.querySelectorAll('.ant-message-notice')].map(each => each.textContent);

beforeEach(() => void vi.useFakeTimers({ now: 1000 }));

it.each([
  { height: 150, top: '80px' },
  { height: 900, top: '780px' },
])('appear $top from the top of a window that is $height px high', async ({ height, top }) => {
  const { happyDOM } = globalThis as unknown as { happyDOM: DetachedWindowAPI };
  happyDOM.setViewport({ height });
  setToastHolder(null);
  // Messages from before the first render are shown, too.
  showErrorToast('No session');
  await act(async () => render(<Toasts />));
  expect(messages()).toEqual(['No session']);
  const holder = document.querySelector<HTMLElement>('.ant-message');
  expect(holder?.style.getPropertyValue('--notification-top')).toBe(top);
});

it('stay for the whole time again when they are repeated', async () => {
  render(<Toasts />);
  const pass = async (seconds: number) => {
    for (let i = 0; i < seconds; i += 1) await act(() => vi.advanceTimersByTimeAsync(1000));
    return messages().length;
  };
  act(() => showErrorToast('Not saved'));
  await pass(3);
  act(() => showErrorToast('Not saved'));
  expect(await pass(3)).toBe(1);
  expect(await pass(3)).toBe(0);
});
