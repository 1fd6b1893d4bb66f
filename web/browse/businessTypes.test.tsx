// @vitest-environment happy-dom
import { cleanup, renderHook, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { createTestStore, refuse, type Answers } from '../core/store/testStore';
import { useBusinessTypes, useSubBusinessTypes } from './businessTypes';

afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * Each test gets a store of its own, so stored types and sent requests don't carry over from one
 * test to the next.
 */
const setUp = (answers: Answers) => {
  const made = createTestStore({ answers });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={made.store}>{children}</Provider>
  );
  return { ...made, wrapper };
};

it('lists each business type once, without the misspelt one', async () => {
  // "bar" comes twice and has to be listed once, in its first position.
  const names = ['bar', 'fintess_studio_max', 'fitness_studio_max', 'bar'];
  const { wrapper } = setUp({ 'GET /enums/businessTypesv2': names.map(name => ({ name, image: '' })) });
  const { result } = renderHook(useBusinessTypes, { wrapper });
  // The hook has to report loading from the first render, before the request has ended. Otherwise
  // an empty list would look like a final result.
  expect(result.current).toEqual({ businessTypes: [], loading: true });
  await waitFor(() => expect(result.current.loading).toBe(false));
  expect(result.current.businessTypes.map(({ name }) => name)).toEqual(['bar', 'fitness_studio_max']);
});

it('loads the sub-business types once, and logs a failure', async () => {
  // Both console methods are replaced to keep the output quiet, but only the calls of `warn` are
  // checked.
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // "bar" gets an answer and any other type an error, so one hook can be taken through success,
  // failure and a return to stored data.
  const { wrapper, sentTo } = setUp({
    'GET /sub-business-types': ({ query }: { query: URLSearchParams }) =>
      query.get('businessType') === 'bar' ? [{ id: '1', key: 'pub', translations: {} }] : refuse(500),
  });
  const { result, rerender } = renderHook(useSubBusinessTypes, { wrapper, initialProps: 'bar' });
  expect(result.current.loading).toBe(true);
  await waitFor(() => expect(result.current.loading).toBe(false));
  expect(result.current.subBusinessTypes).toMatchObject([{ key: 'pub' }]);

  rerender('gym');
  // The sub-types of "bar" must not show up under "gym", not even for the first render after the
  // change.
  expect(result.current).toEqual({ subBusinessTypes: [], loading: true });
  await waitFor(() => expect(result.current.loading).toBe(false));
  expect(warn.mock.calls[0]?.[0]).toBe('Failed to fetch sub business types from API:');

  // "bar" is still in the store, so it is shown without loading, even though "gym" was the last
  // request to end.
  rerender('bar');
  expect(result.current).toMatchObject({ subBusinessTypes: [{ key: 'pub' }], loading: false });
  // One request for "bar" and one for "gym"; going back to "bar" sent none.
  expect(sentTo('GET /sub-business-types')).toHaveLength(2);
  log.mockRestore();
  warn.mockRestore();
});
