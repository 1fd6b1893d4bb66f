// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react';
import { Router } from 'react-router';
import { expect, it } from 'vitest';
import { pageHistory } from './pageHistory';
import { useQueryChange } from './useQueryChange';

it.each([
  { now: '/locations?tab=diagram', expected: '/locations?tab=diagram&search=bar' },
  { now: '/zone/1', expected: '/zone/1' },
])('changes the URL $now to $expected, although the page still renders an older one', ({ now, expected }) => {
  const { result: changeQuery } = renderHook(useQueryChange, {
    wrapper: ({ children }) => (
      <Router location="/locations" navigator={pageHistory}>
        {children}
      </Router>
    ),
  });
  pageHistory.push(now);
  changeQuery.current({ search: 'bar' });
  const { pathname, search } = pageHistory.getLocation();
  expect(pathname + search).toBe(expected);
});
