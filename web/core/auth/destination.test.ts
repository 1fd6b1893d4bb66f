// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { getPostLoginDestination, keepDestination } from './destination';

// Each row keeps the opened paths in order, then signs in. Paths with a plan are stored apart, so
// in the last row '/playlist/1' doesn't overwrite the console page.
it.each([
  { opened: ['/playlist/1?x=2'], query: '', lands: '/playlist/1?x=2' },
  { opened: ['/playlist/1', '/'], query: '', lands: '/' },
  { opened: ['/playlist/1'], query: 'plan_id=p1', lands: '/pricing?plan_id=p1' },
  { opened: ['/console?plan_id=p1', '/playlist/1'], query: '', lands: '/console?plan_id=p1' },
])('who opens $opened and signs in with "$query" lands on $lands, once', ({ opened, query, lands }) => {
  for (const path of opened) keepDestination(path);
  expect(getPostLoginDestination(new URLSearchParams(query))).toBe(lands);
  // The first call has emptied both storages, so a second sign-in without a plan lands on the home
  // page.
  expect(getPostLoginDestination(new URLSearchParams())).toBe('/');
});
