/*
 * Computes the sizes, card positions and SVG line paths of the horizontal diagram from the number
 * of locations and their zones. Cards stand 220 pixels apart, and the company is centred between
 * the first and the last.
 */
import type { Location } from '../../core/locations/locationTypes';

/** All in pixels. */
export const CARD_WIDTH = 190;
const CARD_GAP = 30;
const EDGE = 40;
const CARD_TOP = 124;
const BUS_TOP = 98;
const ZONE_STEP = 38;

type Zones = Pick<Location, 'zones'>;

/** The horizontal layout: the company on top, its locations side by side below, zones below their location. */
export function layOutDiagram(locations: readonly Zones[]) {
  const count = locations.length;
  const lefts = locations.map((_, at) => EDGE + at * (CARD_WIDTH + CARD_GAP));
  const centres = lefts.map(left => left + CARD_WIDTH / 2);
  // The fallbacks keep NaN out of the paths when there are no locations.
  const first = centres[0] ?? 0;
  const last = centres[count - 1] ?? first;
  const middle = (first + last) / 2;
  // The 0 covers an empty list, for which `Math.max` would give -Infinity.
  const mostZones = Math.max(0, ...locations.map(({ zones }) => zones.length));
  return {
    width: count * CARD_WIDTH + (count - 1) * CARD_GAP + 2 * EDGE,
    height: Math.max(320, 280 + ZONE_STEP * mostZones),
    companyLeft: middle - CARD_WIDTH / 2,
    lefts,
    solid: [
      `M${middle} 68V${BUS_TOP}M${first} ${BUS_TOP}H${last}`,
      ...centres.map(centre => `M${centre} ${BUS_TOP}V${CARD_TOP}`),
    ].join(''),
    dashed: locations
      .map(({ zones }, at) =>
        zones.length > 0 ? `M${centres[at]} 164V${186 + ZONE_STEP * (zones.length - 1)}` : '',
      )
      .join(''),
  };
}
