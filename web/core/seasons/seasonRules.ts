import type { Season } from './seasonTypes';

const DAY_MS = 86_400_000;

function daysUntilNearestStart({ startsOn }: Season, today: Date): number {
  const { month, day } = startsOn ?? {};
  const isDate = (value: number | undefined, max: number): value is number =>
    typeof value === 'number' && value >= 1 && value <= max;
  if (!isDate(month, 12) || !isDate(day, 31)) return Infinity;
  // Calendar days, so that neither the hour nor a change of clocks counts.
  const year = today.getFullYear();
  const now = Date.UTC(year, today.getMonth(), today.getDate());
  const distances = [year - 1, year, year + 1].map(start => Math.abs(Date.UTC(start, month - 1, day) - now));
  return Math.min(...distances) / DAY_MS;
}

/** The season whose start is nearest comes first, whether it lies ahead or behind. */
export const sortSeasonsByProximity = (seasons: Season[], today = new Date()): Season[] =>
  seasons
    .map(season => ({ season, distance: daysUntilNearestStart(season, today) }))
    // Two without a start keep their order: their difference is no number.
    .sort((a, b) => a.distance - b.distance || 0)
    .map(({ season }) => season);
