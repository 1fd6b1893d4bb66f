import { describe, expect, it } from 'vitest';
import { selectZonesModalActions, selectZonesModalSlice } from '../modals/selectZonesModalSlice';
import type { RootState } from '../store/rootState';
import { uiActions } from './uiActions';
import { selectIsLibraryCollapsed, selectIsRightPanelOpen } from './uiSelectors';
import { uiSlice } from './uiSlice';

const first = uiSlice.getInitialState();
const { reducer } = uiSlice;

const openPanels = (state: typeof first) =>
  [
    !state.libraryCollapsed && 'library',
    !state.queueCollapsed && 'queue',
    !state.zonesCollapsed && 'zones',
    !state.detailsCollapsed && 'details',
    state.aiAssistantOpen && 'assistant',
  ].filter(Boolean);

describe('panels', () => {
  it.each([
    { from: ['openLibrary', 'openZones'], last: 'openQueue', open: ['queue'] },
    { from: ['openQueue'], last: 'toggleQueue', open: [] },
    { from: ['openZones'], last: 'toggleLibrary', open: ['library'] },
    { from: ['openAiAssistant'], last: 'toggleLibrary', open: ['library', 'assistant'] },
    { from: ['openLibrary', 'openAiAssistant'], last: 'toggleLibrary', open: ['assistant'] },
    { from: ['openLibrary'], last: 'toggleAiAssistant', open: ['library', 'assistant'] },
    { from: ['openAiAssistant'], last: 'toggleDetails', open: ['details'] },
    { from: ['openZones'], last: 'openAiAssistant', open: ['assistant'] },
  ] as const)('$from, then $last leaves $open', ({ from, last, open }) => {
    const state = [...from, last].reduce((held, name) => reducer(held, uiActions[name]()), first);
    expect(openPanels(state)).toEqual(open);
  });

  it('only count as open if they can be shown', () => {
    const stateOf = (ui: typeof first, user: object | null = null) =>
      ({ ui, auth: { user } }) as unknown as RootState;
    // The assistant is not configured here.
    expect(selectIsRightPanelOpen(stateOf({ ...first, aiAssistantOpen: true }))).toBe(false);
    expect(selectIsRightPanelOpen(stateOf({ ...first, zonesCollapsed: false }))).toBe(true);
    expect([selectIsLibraryCollapsed(stateOf(first)), selectIsLibraryCollapsed(stateOf(first, {}))]).toEqual([
      false,
      true,
    ]);
  });
});

it('shows only one sign-in prompt at a time', () => {
  const prompts = ({ loginButtonOpen, loginTooltipOpen, loginModalItem }: typeof first) => [
    loginButtonOpen,
    loginTooltipOpen,
    loginModalItem,
  ];
  let state = reducer(first, uiActions.openLoginTooltip());
  state = reducer(state, uiActions.openLoginModal('cover.jpg'));
  expect(prompts(state)).toEqual([false, false, 'cover.jpg']);
  expect(prompts(reducer(state, uiActions.openLoginButton()))).toEqual([true, false, null]);
});

it('uses the id of media without a name, and keeps them while the dialog closes', () => {
  const { reducer: reduce } = selectZonesModalSlice;
  const opened = reduce(
    undefined,
    selectZonesModalActions.open({ id: 's1', type: 'station', name: '  ', coverImage: ' ' }),
  );
  const media = { id: 's1', type: 'station', name: 's1', coverImage: null };
  expect(opened).toEqual({ open: true, media });
  expect(reduce(opened, selectZonesModalActions.close())).toEqual({ open: false, media });
});
