/*
 * Turns the addresses of places into a map view: scale, centre and rotation. Coordinates are read
 * first, places without a usable pair are dropped, and the larger span of the rest sets the scale.
 */
import type { CompanyAddress } from '../../core/locations/addressTypes';

export type MapView = { scale: number; center: [number, number]; rotate: [number, number, number] };

export const MAP_WIDTH = 800;
export const MAP_HEIGHT = 500;

/**
 * Degrees added to each span, so that a single place doesn't lead to a division by zero.
 */
const MARGIN = 2;
const MIN_SCALE = 100;
const MAX_SCALE = 3000;

type Place = { company_address?: CompanyAddress };

const readDegrees = (value: unknown) => {
  // A blank text stays a text and is refused below; `Number('')` would turn it into 0, a valid
  // coordinate.
  const degrees = typeof value === 'string' && value.trim() ? Number(value) : value;
  return typeof degrees === 'number' && Number.isFinite(degrees) ? degrees : undefined;
};

/** Returns longitude and latitude, which the service sends as numbers or strings. */
export function readCoordinates({ company_address }: Place): [number, number] | undefined {
  const lat = readDegrees(company_address?.lat);
  const lng = readDegrees(company_address?.lng);
  // Compares with `undefined`, because 0 degrees is valid. Longitude comes first, as in `center`.
  return lat === undefined || lng === undefined ? undefined : [lng, lat];
}

/** Shows all places that have coordinates, or the world. */
export function fitMapToLocations(locations: readonly Place[]): MapView {
  const points = locations.map(readCoordinates).filter(point => point !== undefined);
  if (points.length === 0) return { scale: 120, center: [0, 20], rotate: [0, 0, 0] };
  const spanOf = (axis: 0 | 1) => {
    const degrees = points.map(point => point[axis]);
    const [least, most] = [Math.min(...degrees), Math.max(...degrees)];
    return { span: most - least + MARGIN, middle: (least + most) / 2 };
  };
  const [lng, lat] = [spanOf(0), spanOf(1)];
  // Longitudes 0 to 10 give a span of 12 and a scale of about 1333. One place has a span of 2 and
  // gets 8000, which is cut to 3000.
  const scale = (MAP_WIDTH / Math.max(lng.span, lat.span)) * 20;
  return {
    scale: Math.min(MAX_SCALE, Math.max(MIN_SCALE, scale)),
    center: [lng.middle - 0.1 * lng.span, lat.middle],
    rotate: [0, 0, 0],
  };
}
