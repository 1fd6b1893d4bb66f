// @vitest-environment happy-dom
import { act, render } from '@testing-library/react';
import { expect, it } from 'vitest';
import { resizeWindow } from './resizeWindow';
import { showWidthToStyles, useIsUpTo } from './windowWidth';

function Sides() {
  return useIsUpTo('drawers') ? 'drawers' : 'panels';
}

it('tells styles and components how far the window reaches', () => {
  resizeWindow(1201);
  // Called only once: the attribute must follow all later widths by itself.
  showWidthToStyles();
  const { container } = render(<Sides />);
  // The pairs 1201/1200 and 901/900 stand on both sides of a limit, which itself still counts as
  // up to. Ending with 1000 after 768 proves that names also go away when the window widens.
  const seen = [1201, 1200, 901, 900, 768, 1000].map(width => {
    act(() => resizeWindow(width));
    return [width, document.documentElement.dataset.upTo, container.textContent];
  });
  expect(seen).toEqual([
    [1201, '', 'panels'],
    [1200, 'smallCards', 'panels'],
    [901, 'narrowSidebar narrowForms smallCards', 'panels'],
    [900, 'drawers narrowSidebar narrowForms smallCards', 'drawers'],
    [768, 'phone drawers narrowSidebar narrowForms smallCards', 'drawers'],
    [1000, 'smallCards', 'panels'],
  ]);
});
