import type { Season } from './seasonTypes';

const DAY_MS = 86_400_000;

function daysUntilNearestStart({ startsOn }: Season, today: Date): number {
  const { month, day } = startsOn ?? {};
  const isDate = (value: number | undefined, max: number): value is number =>
    typeof value === 'number' && value >= 1 && value <= max;
  if (!isDate(month, 12) || !isDate(day, 31)) return Infinity;
  // Whole days, so that the time of day and daylight saving don't matter.
  const year = today.getFullYear();
  const now = Date.UTC(year, today.getMonth(), today.getDate());
  const distances = [year - 1, year, year + 1].map(start => Math.abs(Date.UTC(start, month - 1, day) - now));
  return Math.min(...distances) / DAY_MS;
}

/** The season with the nearest start comes first, in the past or future. */
export const sortSeasonsByProximity = (seasons: Season[], today = new Date()): Season[] =>
  seasons
    .map(season => ({ season, distance: daysUntilNearestStart(season, today) }))
    // The distance of a season without a start is infinite. The difference of two such distances is NaN: `|| 0` keeps
    // the order.
    .sort((a, b) => a.distance - b.distance || 0)
    .map(({ season }) => season);
