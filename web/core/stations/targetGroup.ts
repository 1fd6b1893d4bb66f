import type { Served } from '../tracks/trackTypes';
import type { AgeBand, TargetGroup } from './stationTypes';

const AGE_BANDS: { band: AgeBand; from: number; to: number }[] = [
  { band: '18-24', from: 18, to: 24 },
  { band: '25-34', from: 25, to: 34 },
  { band: '35-49', from: 35, to: 49 },
  { band: '50-64', from: 50, to: 64 },
  { band: '65-80', from: 65, to: 80 },
];
const OLDEST = AGE_BANDS.length - 1;

/** From this age on, the end of a range means "and older". */
const OPEN_END = 50;

export const AGE_GROUP_OPTIONS = AGE_BANDS.map(({ band }, index) => ({
  value: band,
  label: rangeLabel(index, index),
}));

function rangeLabel(first: number, last: number) {
  const from = AGE_BANDS[first]?.from;
  return last === OLDEST ? `${from}+` : `${from}–${AGE_BANDS[last]?.to}`;
}

/** Older records have an age range instead of age groups. */
export function targetAgeGroups(group: Served<Pick<TargetGroup, 'ageGroup' | 'ageRange'>>): AgeBand[] {
  if (group.ageGroup?.length) return group.ageGroup;
  const range: Partial<TargetGroup['ageRange']> = group.ageRange ?? {};
  if (typeof range.end !== 'number') return [];
  const start = range.start || 0;
  const end = range.end >= OPEN_END ? Infinity : range.end;
  return AGE_BANDS.filter(({ from, to }) => from < end && to >= start).map(({ band }) => band);
}

/** Adjacent age groups are joined: "18–34, 50+". */
export function formatAgeGroups(bands: readonly string[]) {
  const labels: string[] = [];
  let first = -1;
  AGE_BANDS.forEach(({ band }, index) => {
    if (!bands.includes(band)) return;
    if (first < 0) first = index;
    const next = AGE_BANDS[index + 1];
    if (next && bands.includes(next.band)) return;
    labels.push(rangeLabel(first, index));
    first = -1;
  });
  return labels.join(', ');
}
