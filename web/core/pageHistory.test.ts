// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { pageHistory } from './pageHistory';

it('never leaves for the host that a path may name', () => {
  // The leading slashes shrink to one, so the host's name becomes part of the path.
  expect(pageHistory.createHref({ pathname: '//evil.example/', search: '?a=1' })).toBe('/evil.example/?a=1');
});
