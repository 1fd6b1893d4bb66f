// @vitest-environment happy-dom
import { expect, it, onTestFinished, vi } from 'vitest';
import { pageHistory } from './pageHistory';
import { navigateTo } from './routes';

it('never leaves for the host that a path may name', () => {
  expect(pageHistory.createHref({ pathname: '//evil.example/', search: '?a=1' })).toBe('/evil.example/?a=1');
});

it('reads an address with a slash at its end as the page that it means', () => {
  history.replaceState(null, '', '/account/?tab=business');
  dispatchEvent(new PopStateEvent('popstate'));
  expect(pageHistory.getLocation()).toMatchObject({ pathname: '/account', search: '?tab=business' });
});

it('follows whoever is led elsewhere on the desktop while a dialog lies over the page', async () => {
  vi.stubGlobal('IN_DESKTOP_ENV', true);
  onTestFinished(() => void vi.unstubAllGlobals());
  pageHistory.push('/zone/bar');
  document.body.innerHTML = '<div aria-modal="true"></div>';
  navigateTo('/login', { replace: true });
  dispatchEvent(new PopStateEvent('popstate'));
  expect(pageHistory.getLocation().pathname).toBe('/login');
});
