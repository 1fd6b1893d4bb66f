// @vitest-environment happy-dom
import { fireEvent, render } from '@testing-library/react';
import { expect, it } from 'vitest';
import { fitMapToLocations } from './mapView';
import { WorldMap } from './WorldMap';

const texts = { zoomIn: 'Zoom in', zoomOut: 'Zoom out' };
/**
 * The view is computed anew for each render, so the test shows that equal places count as the same
 * view.
 */
const viewOf = (lat: number) => fitMapToLocations([{ company_address: { lat, lng: 9 } }]);

it('stays where it was dragged until other places are chosen', () => {
  // A factor of 1 makes a screen pixel equal to a map unit, so dragging by 60 pixels has to move
  // the map by 60.
  Object.assign(SVGSVGElement.prototype, { getScreenCTM: () => ({ a: 1 }) });
  const { container, rerender } = render(<WorldMap view={viewOf(50)} pins={[]} texts={texts} />);
  const place = () => container.querySelector('g')?.getAttribute('transform');
  const svg = container.querySelector('svg');
  if (svg) fireEvent.pointerMove(svg, { buttons: 1, movementX: 60, movementY: 0 });
  rerender(<WorldMap view={viewOf(50)} pins={[]} texts={texts} />);
  // At zoom 1, the part of the offset that centres the map is 0, which leaves the dragged 60.
  expect(place()).toBe('translate(60 0) scale(1)');
  rerender(<WorldMap view={viewOf(40)} pins={[]} texts={texts} />);
  expect(place()).toBe('translate(0 0) scale(1)');
});
