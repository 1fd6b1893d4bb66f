import type { Location } from '../../core/locations/locationTypes';

/** All in pixels. */
export const CARD_WIDTH = 190;
const CARD_GAP = 30;
const EDGE = 40;
const CARD_TOP = 124;
const BUS_TOP = 98;
const ZONE_STEP = 38;

type Zones = Pick<Location, 'zones'>;

/** The company on top, its locations beside each other, zones below theirs. */
export function shapeAcross(locations: readonly Zones[]) {
  const count = locations.length;
  const lefts = locations.map((_, at) => EDGE + at * (CARD_WIDTH + CARD_GAP));
  const centres = lefts.map(left => left + CARD_WIDTH / 2);
  const first = centres[0] ?? 0;
  const last = centres[count - 1] ?? first;
  const middle = (first + last) / 2;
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

const ROW_GAP = 14;
const TRUNK_LEFT = 356;
const NODE_LEFT = 374;
const NODE_RIGHT = 634;
const ZONES_LEFT = 758;

/** The company at the left, its locations below each other, zones beside theirs. */
export function shapeDown(locations: readonly Zones[]) {
  let top = 0;
  const rows = locations.map(({ zones }) => {
    const places = Math.max(1, zones.length);
    const height = Math.max(46, 40 * places + 8 * (places - 1));
    const row = { top, height, centre: top + height / 2 };
    top += height + ROW_GAP;
    return row;
  });
  const trunk = rows.length > 1 ? `M${TRUNK_LEFT} ${rows[0]?.centre}V${rows.at(-1)?.centre}` : '';
  return {
    height: Math.max(98, top - ROW_GAP),
    rows,
    solid: [
      `M260 76H${TRUNK_LEFT}${trunk}`,
      ...rows.map(({ centre }) => `M${TRUNK_LEFT} ${centre}H${NODE_LEFT}`),
    ].join(''),
    dashed: rows.map(({ centre }) => `M${NODE_RIGHT} ${centre}H${ZONES_LEFT}`).join(''),
  };
}
