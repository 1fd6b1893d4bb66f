/*
 * Sets up and reads pages of rows for tests. `draw` creates a store with a signed-in user and a
 * zone, sets the address and renders the content inside store and router. `readRows` then turns
 * the document into short lines of text, which tests compare with the rows they expect.
 */
import { render } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import type { To } from 'react-router';
import type { User } from '../../core/auth/authTypes';
import { pageHistory } from '../../core/pages/pageHistory';
import { TestRouter } from '../../core/pages/TestRouter';
import type { RootState } from '../../core/store/rootState';
import { createTestStore, type Answers } from '../../core/store/testStore';
import type { Zone } from '../../core/zones/zoneTypes';
import { playerSlice } from '../../playback/state/playerSlice';

// Helpers for tests of pages that consist of rows of cards.

export const anna: User = {
  id: 'u1',
  email: 'anna@cafe.example',
  first_name: 'Anna',
  last_name: 'Berg',
  role: 'location',
};

/**
 * Authorizes nothing by itself. Tests spread it and add the lists of ids that should be visible.
 */
export const zone: Zone = { _id: 'z1', id: 'z1', name: 'Shop', active: true, isStreaming: false };

/**
 * Lets a test give only the slices, and within them only the fields, that it needs.
 */
type State = { [K in keyof RootState]?: Partial<RootState[K]> };

export function draw(
  content: ReactNode,
  { auth, ...state }: State = {},
  answers: Answers = {},
  address: To = '/',
  /** The state of the history entry. */
  kept?: unknown,
) {
  // `auth` is merged field by field with the defaults, so a test can replace the user and keep the
  // permissions. Any other slice replaces its default as a whole: a test that passes `zones` has
  // to repeat the current zone.
  const made = createTestStore({
    playerReducer: playerSlice.reducer,
    state: {
      auth: { user: anna, canHandlePreMadeStations: true, canHandlePreMadePlaylists: true, ...auth },
      zones: { zones: [zone], currentZone: zone, loading: false },
      ...state,
    },
    answers,
  });
  // Set before rendering, so that the first render already happens at this address.
  pageHistory.replace(address, kept);
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={made.store}>
      <TestRouter>{children}</TestRouter>
    </Provider>
  );
  // Returns the store next to the queries of Testing Library, so that tests can check the state
  // after a click.
  return { ...made, ...render(content, { wrapper }) };
}

/** Returns a line for each row: its title and the names of its cards. "…" stands for skeletons. */
export const readRows = () =>
  [...document.querySelectorAll('section')].map(section => {
    // The texts come in document order, so an eyebrow above the title gives "by your brand /
    // Shared with you".
    const texts = [...section.querySelectorAll('.playlist-section-eyebrow, h2')].map(
      each => each.textContent,
    );
    const cards = [...section.querySelectorAll('.playlist-card-open')].map(each =>
      each.getAttribute('aria-label'),
    );
    // However many skeletons a row has, they become a single "…", so tests don't depend on their
    // number.
    const skeletons = section.querySelectorAll('.grid-card-skeleton').length > 0 ? ['…'] : [];
    // A row without cards or skeletons, such as one with an error, ends after the colon and a
    // space.
    return `${texts.join(' / ')}: ${[...cards, ...skeletons].join(', ')}`;
  });
