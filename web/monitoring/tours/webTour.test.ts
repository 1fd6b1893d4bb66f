/*
 * Runs the forward callbacks of the tour's steps in order against a test store, and checks which
 * panels are open at the end.
 */
import { expect, it } from 'vitest';
import { createTestStore } from '../../core/store/testStore';
import { uiActions } from '../../core/ui/uiActions';
import { buildWebTour } from './webTour';

it('the menu is expanded again after the tour', () => {
  const { store } = createTestStore();
  store.dispatch(uiActions.openLibrary());
  const steps = buildWebTour({
    say: key => key,
    dispatch: store.dispatch,
    isNarrow: false,
    hasTrack: true,
    hasQueue: true,
    mayAddLocations: true,
    openLocations() {},
    openZone() {},
  });
  // The last callback here that changes a panel is that of the zones section, which calls
  // closePanel.
  for (const { beforeNext } of steps) beforeNext?.();
  expect(store.getState().ui).toMatchObject({ libraryCollapsed: false, zonesCollapsed: true });
});
