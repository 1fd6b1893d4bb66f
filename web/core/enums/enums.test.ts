import { expect, it } from 'vitest';
import { createTestStore, type FakeRequest } from '../store/testStore';
import {
  fetchBusinessTypes,
  fetchGenresTypes,
  fetchMoodsTypes,
  fetchSubBusinessTypes,
} from './enumsOperations';

it('collects the types below all business types, in whatever order they are requested', async () => {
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

it('leaves out unusable records, and fills the missing fields of others', async () => {
  const { store } = createTestStore({
    answers: {
      'GET /enums/mood': [{ name: 'Calm', bpmRange: [0, 45] }, { name: 'Any' }, { bpmRange: [45, 65] }],
      'GET /enums/genreV2': [{ name: 'pop', imageJpg: null }, { imageJpg: 'x.jpg' }],
      'GET /enums/businessTypesv2': [{ name: 'bar', image: null }, {}],
      'GET /sub-business-types': [{ key: 'pub' }, { id: '2' }],
    },
  });
  await Promise.all([
    store.dispatch(fetchMoodsTypes()),
    store.dispatch(fetchGenresTypes()),
    store.dispatch(fetchBusinessTypes()),
    store.dispatch(fetchSubBusinessTypes()),
  ]);
  expect(store.getState().enums).toMatchObject({
    moods: [{ name: 'Calm' }],
    genres: [{ id: 'pop', img: '' }],
    businessTypes: [{ name: 'bar', image: '' }],
    subBusinessTypes: [{ id: 'pub', key: 'pub', translations: {} }],
  });
});
