// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { resizeWindow } from '../screen/testWindow';
import { getAvailableGridWidth } from './gridSizing';
import { setGridWidthCorrection } from './layoutSignal';

/** A page with 20 px of padding on each side of the grid. */
function makeLayout(layoutWidth: number, pageWidth: number) {
  document.body.innerHTML = '<div id="app-layout-group"><div id="center"><p></p></div></div>';
  const widths: Record<string, number> = { 'app-layout-group': layoutWidth, center: pageWidth };
  // happy-dom measures nothing, so widths come from the id. An element that isn't listed, such as
  // the grid's `p`, gets the page width minus both paddings.
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockImplementation(function (this: HTMLElement) {
    return widths[this.id] ?? pageWidth - 40;
  });
  return document.querySelector('p');
}

afterEach(() => {
  document.body.innerHTML = '';
  // The correction outlives a test, so it must be reset or it would change later results.
  setGridWidthCorrection(0);
});

// Without a panel the page fills the space beside the sidebar: 1006 - 40 = 966. With a panel the
// page is only 700 px wide, but the result must stay 966. On a phone it is 359 - 40 = 319.
it.each([
  { name: 'with a right-hand panel', windowWidth: 1280, layout: 1264, page: 700, available: 966 },
  { name: 'without one', windowWidth: 1280, layout: 1264, page: 1006, available: 966 },
  { name: 'beside the narrow sidebar', windowWidth: 940, layout: 924, page: 831, available: 791 },
  { name: 'on a phone', windowWidth: 375, layout: 359, page: 359, available: 319 },
])('gives a page $name $available pixels', ({ windowWidth, layout, page, available }) => {
  resizeWindow(windowWidth);
  expect(getAvailableGridWidth(makeLayout(layout, page))).toBe(available);
});

it('uses the correction when there is no layout to measure', () => {
  setGridWidthCorrection(-300);
  // The new element is not in the document, so the given 600 is used, and the correction is
  // subtracted: 600 + 300 = 900.
  expect(getAvailableGridWidth(document.createElement('p'), 600)).toBe(900);
});
