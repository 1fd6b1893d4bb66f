// @vitest-environment happy-dom
import { describe, expect, it, vi } from 'vitest';
import { ApiError } from './service/apiError';
import { apiPath } from './service/apiPath';
import { inOrder } from './requests/inOrder';
import { startLatest } from './requests/latest';
import { logError, setReportedUser, setUserReporter } from './log';
import { shareRun } from './requests/shareRun';
import { openAppPage, openOutside } from './pages/openPage';
import { readRecords } from './service/readRecords';
import { startSession } from './service/session';
import { readStored, writeStored } from './store/stored';

it('apiPath encodes ids, and refuses those that would change the path', () => {
  expect(apiPath`/zones/${'a/../b?c'}/next`).toBe('/zones/a%2F..%2Fb%3Fc/next');
  for (const id of ['', '.', '..']) expect(() => apiPath`/user/${id}`).toThrow();
});

it('readRecords leaves out records whose name or description is not a string', () => {
  const served = [{ name: 7 }, { name: 'Bar' }, { name: null }, { name: 'Lobby', description: ['x'] }];
  expect(readRecords(served, ({ name }) => name)).toEqual(['Bar', null]);
});

it('inOrder runs tasks with the same key one after another, also after a failure', async () => {
  const steps: string[] = [];
  const task = (name: string, ms: number) => async () => {
    steps.push(`${name} starts`);
    await new Promise(resolve => setTimeout(resolve, ms));
    steps.push(`${name} ends`);
    if (name === 'a') throw new Error('refused');
    return name;
  };
  const first = inOrder('zone 1', task('a', 20)).catch(() => 'failed');
  const second = inOrder('zone 1', task('b', 0));
  const other = inOrder('zone 2', task('c', 0));
  expect(await Promise.all([first, second, other])).toEqual(['failed', 'b', 'c']);
  expect(steps).toEqual(['a starts', 'c starts', 'c ends', 'a ends', 'b starts', 'b ends']);
});

it('inOrder does not run waiting tasks after the session has changed', async () => {
  startSession('anna');
  const second = vi.fn();
  void inOrder('zone 1', async () => startSession('bob'));
  await expect(inOrder('zone 1', second)).rejects.toMatchObject({ name: 'AbortError' });
  expect(second).not.toHaveBeenCalled();
});

it('shareRun shares a pending task within a session', () => {
  const task = vi.fn(() => new Promise(() => {}));
  for (const user of ['anna', 'anna', 'bob']) {
    startSession(user);
    void shareRun('copy', task);
  }
  expect(task).toHaveBeenCalledTimes(2);
});

it('startLatest accepts only the newest request of the current session', () => {
  startSession('a');
  const older = startLatest('search');
  const newer = startLatest('search');
  const other = startLatest('playlist');
  expect([older(), newer(), other()]).toEqual([false, true, true]);
  startSession('b');
  expect([newer(), other()]).toEqual([false, false]);
});

describe('the log', () => {
  it('contains the request and the reason, but no data of the request or response', () => {
    const write = vi.spyOn(console, 'error').mockImplementation(() => {});
    const data = { message: 'No such zone', token: 'secret' };
    logError('Failed:', new ApiError({ method: 'GET', path: '/zones/1', status: 404, data }));
    logError('Failed:', { name: 'Error', message: 'Odd', token: 'secret' });
    logError('Failed:', new DOMException('Given up', 'AbortError'));
    expect(write.mock.calls).toEqual([
      ['Failed:', 'GET /zones/1 404: No such zone'],
      ['Failed:', 'Odd'],
    ]);
  });

  it('tells a crash reporter that is loaded late who is signed in', () => {
    const tell = vi.fn();
    setReportedUser({ id: 'u1' });
    setUserReporter(tell);
    setReportedUser(null);
    expect(tell.mock.calls).toEqual([[{ id: 'u1' }], [null]]);
  });
});

it('readStored calls the reader with undefined if the stored JSON is invalid', () => {
  const readNumber = (value: unknown) => (typeof value === 'number' ? value : 7);
  writeStored('width', 250);
  expect(readStored('width', readNumber)).toBe(250);
  localStorage.setItem('width', '{');
  expect(readStored('width', readNumber)).toBe(7);
  writeStored('width', undefined);
  expect(localStorage.getItem('width')).toBeNull();
});

describe('external and internal pages', () => {
  it.each([
    { url: 'https://example.com/a', opens: true },
    { url: 'mailto:help@example.com', opens: true },
    { url: 'http://127.0.0.1:4300/x', opens: true },
    { url: 'http://example.com', opens: false },
    { url: 'javascript:alert(1)', opens: false },
    { url: 'file:///etc/passwd', opens: false },
    { url: '/login', opens: false },
  ])('opens $url in a new window: $opens', ({ url, opens }) => {
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    openOutside(url);
    expect(open.mock.calls).toEqual(opens ? [[url, '_blank', 'noopener,noreferrer']] : []);
  });

  it('opens internal pages in the same window in the desktop app', () => {
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    openAppPage('/alerts');
    expect(open).toHaveBeenCalledOnce();
    vi.stubGlobal('IN_DESKTOP_ENV', true);
    openAppPage('/alerts');
    expect(open).toHaveBeenCalledOnce();
    expect(location.hash).toBe('#/alerts');
  });
});
