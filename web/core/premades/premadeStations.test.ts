import { expect, it, vi } from 'vitest';
import { createTestStore, refuse } from '../store/testStore';
import { expandBusinessTypeGroup, fetchStationsGroupedByBusinessType } from './premadeStationsOperations';
import { premadeStationsActions } from './premadeStationsSlice';

const { collapseBusinessTypeGroup } = premadeStationsActions;

const subType = (key: string) => ({ id: key, key, translations: {} });

function openStore() {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { store, ...service } = createTestStore({
    answers: {
      'GET /pre-mades/stations': ({ query }) => {
        const name = query.get('subBusinessType') ?? query.get('businessType');
        if (name === 'gym') return refuse(500);
        return name === 'spa' || name === 'quiet' ? [] : [{ id: `${name} station` }];
      },
      'GET /sub-business-types': [subType('wine'), subType('quiet')],
    },
    state: { enums: { businessTypes: ['bar', 'spa', 'gym'].map(name => ({ name, image: '' })) } },
  });
  return { ...service, store, readGroups: () => store.getState().premadeStations.groups };
}

it('shows a row for each business type with stations, and logs those that failed to load', async () => {
  const { store, readGroups } = openStore();
  await store.dispatch(fetchStationsGroupedByBusinessType());
  expect(Object.keys(readGroups())).toEqual(['bar']);
  expect(console.error).toHaveBeenCalledWith('Error fetching stations for gym:', expect.anything());
});

it('loads the rows of an expanded row only once', async () => {
  const { store, requests, readGroups } = openStore();
  await store.dispatch(fetchStationsGroupedByBusinessType());
  await store.dispatch(expandBusinessTypeGroup('bar'));
  const asked = requests.length;
  store.dispatch(collapseBusinessTypeGroup('bar'));
  expect(readGroups().bar?.expanded).toBe(false);
  await store.dispatch(expandBusinessTypeGroup('bar'));
  expect(requests).toHaveLength(asked);
  expect(readGroups().bar).toMatchObject({
    expanded: true,
    loadingSubBusinessTypes: false,
    subBusinessTypes: [{ key: 'wine' }, { key: 'quiet' }],
  });
  expect(Object.keys(readGroups().bar?.subBusinessTypeGroups ?? {})).toEqual(['wine']);
});
