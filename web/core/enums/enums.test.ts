import { expect, it } from 'vitest';
import { createTestStore, type FakeRequest } from '../store/testStore';
import { fetchSubBusinessTypes } from './enumsOperations';

it('knows the kinds of all business types, whichever were asked for first', async () => {
  const served = { bar: ['wine-bar'], hotel: ['hostel', 'resort'] };
  const { store, sentTo } = createTestStore({
    answers: {
      'GET /sub-business-types': ({ query }: FakeRequest) => {
        const type = query.get('businessType');
        const keys = type === 'bar' || type === 'hotel' ? served[type] : Object.values(served).flat();
        return keys.map(key => ({ id: key, key, translations: {} }));
      },
    },
  });
  const known = () => store.getState().enums.subBusinessTypes.map(({ key }) => key);
  await store.dispatch(fetchSubBusinessTypes('hotel'));
  await store.dispatch(fetchSubBusinessTypes());
  expect(known()).toEqual(['hostel', 'resort', 'wine-bar']);
  await store.dispatch(fetchSubBusinessTypes('bar'));
  await store.dispatch(fetchSubBusinessTypes());
  expect(known()).toEqual(['hostel', 'resort', 'wine-bar']);
  expect(sentTo('GET /sub-business-types')).toHaveLength(3);
});
