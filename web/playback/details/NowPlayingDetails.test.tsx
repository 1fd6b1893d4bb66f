// @vitest-environment happy-dom
import { render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it } from 'vitest';
import { createTestStore } from '../../core/store/testStore';
import { startTexts } from '../../texts/language';
import { playerSlice } from '../state/playerSlice';
import { NowPlayingDetails } from './NowPlayingDetails';

// The test finds the button by its English name, so the texts must be set up before rendering.
startTexts();

it('the panel can be closed after the music has ended', () => {
  const { store } = createTestStore({
    playerReducer: playerSlice.reducer,
    state: { ui: { detailsCollapsed: false } },
  });
  render(
    <Provider store={store}>
      <NowPlayingDetails />
    </Provider>,
  );
  // `getByRole` throws if the panel has no such button, so this line also checks that the empty
  // panel offers one.
  screen.getByRole('button', { name: 'Close' }).click();
  expect(store.getState().ui.detailsCollapsed).toBe(true);
});
