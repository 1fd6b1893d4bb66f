// @vitest-environment happy-dom
import { act, render } from '@testing-library/react';
import { expect, it, onTestFinished } from 'vitest';
import { resizeWindow } from './testWindow';
import { showWidthToStyles, useIsWindowUpTo } from './windowWidth';

function Sides() {
  return useIsWindowUpTo('drawers') ? 'drawers' : 'panels';
}

// 900 still counts as "drawers" because `max-width` includes its limit; 901 is the first width
// beyond it.
it.each([
  { width: 901, sides: 'panels' },
  { width: 900, sides: 'drawers' },
  { width: 390, sides: 'drawers' },
])('styles and components use the same width names in a window of $width pixels', ({ width, sides }) => {
  // Starts wide, so that the narrow cases reach both the styles and the component through `change`
  // events and not through their first reading.
  resizeWindow(1400);
  onTestFinished(showWidthToStyles());
  const { container } = render(<Sides />);
  act(() => resizeWindow(width));
  expect(container.textContent).toBe(sides);
  expect(document.querySelector(":root[data-up-to~='drawers']") !== null).toBe(sides === 'drawers');
});
