// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { pageHistory } from './pageHistory';

it('never leaves for the host that a path may name', () => {
  expect(pageHistory.createHref({ pathname: '//evil.example/', search: '?a=1' })).toBe('/evil.example/?a=1');
});

it('reads an address with a slash at its end as the page that it means', () => {
  history.replaceState(null, '', '/account/?tab=business');
  dispatchEvent(new PopStateEvent('popstate'));
  expect(pageHistory.getLocation()).toMatchObject({ pathname: '/account', search: '?tab=business' });
});
