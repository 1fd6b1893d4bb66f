// @vitest-environment happy-dom
import { expect, it, onTestFinished, vi } from 'vitest';
import { pageHistory } from './pageHistory';
import { navigateTo } from './routes';

it('links stay on this host, whatever their path', () => {
  expect(pageHistory.createHref({ pathname: '//evil.example/', search: '?a=1' })).toBe('/evil.example/?a=1');
});

it('ignores a slash at the end of the path', () => {
  // `replaceState` fires no event, so the test sends `popstate` itself to have the URL read again.
  history.replaceState(null, '', '/account/?tab=business');
  dispatchEvent(new PopStateEvent('popstate'));
  expect(pageHistory.getLocation()).toMatchObject({ pathname: '/account', search: '?tab=business' });
});

it('follows a redirect in the desktop app while a dialog is open', async () => {
  vi.stubGlobal('IN_DESKTOP_ENV', true);
  onTestFinished(() => void vi.unstubAllGlobals());
  pageHistory.push('/zone/bar');
  // This matches `COVERS`, so a Back would be undone here.
  document.body.innerHTML = '<div aria-modal="true"></div>';
  navigateTo('/login', { replace: true });
  // The redirect leaves the step number alone: the difference is 0, so the open dialog doesn't
  // stop `refresh`.
  dispatchEvent(new PopStateEvent('popstate'));
  expect(pageHistory.getLocation().pathname).toBe('/login');
});
