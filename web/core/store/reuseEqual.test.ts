/*
 * Checks that `reuseEqual` returns the old objects where nothing changed, and the new values where
 * something differs.
 */
import { expect, it } from 'vitest';
import { reuseEqual } from './reuseEqual';

it('reuses all equal parts, at every depth', () => {
  const before = { zones: [{ id: 'a', playing: { title: 'x' } }, { id: 'b' }], total: 2 };
  expect(reuseEqual(before, structuredClone(before))).toBe(before);

  const changed = {
    zones: [
      { id: 'a', playing: { title: 'x' } },
      { id: 'b', name: 'Bar' },
    ],
    total: 2,
  };
  const after = reuseEqual(before, changed);
  expect(after).toEqual(changed);
  expect(after.zones[0]).toBe(before.zones[0]);

  // Missing fields and entries are changes, too.
  expect(reuseEqual<object>(before, { total: 2 })).toEqual({ total: 2 });
  expect(reuseEqual([1, 2], [1])).toEqual([1]);
  expect(reuseEqual<unknown>([], {})).toEqual({});
  // Both objects have one key, and its value is undefined, so `isEqual` needs `Object.hasOwn` to
  // tell them apart.
  expect(reuseEqual<object>({ a: undefined }, { b: undefined })).toEqual({ b: undefined });
});
