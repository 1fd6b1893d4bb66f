/*
 * Pins the sizes and line paths of the horizontal diagram for two locations, one of them without
 * zones.
 */
import { expect, it } from 'vitest';
import { testZone } from '../zoneTesting';
import { layOutDiagram } from './diagramShape';

const withZones = (count: number) => ({
  zones: Array.from({ length: count }, (_, at) => testZone(String(at))),
});

it('centres the company above its locations', () => {
  // The cards have their centres at 135 and 355, so the company's is at 245. Two zones give a
  // height of 280 + 2 * 38 = 356.
  const { width, height, companyLeft, solid, dashed } = layOutDiagram([withZones(2), withZones(0)]);
  expect({ width, height, companyLeft }).toEqual({ width: 490, height: 356, companyLeft: 150 });
  expect(solid).toBe('M245 68V98M135 98H355M135 98V124M355 98V124');
  expect(dashed).toBe('M135 164V224');
});
