import type { Mood } from '../../core/enums/enumTypes';
import { toggled } from '../../kit/lists/toggled';

// The service stores the tempo of a station as one BPM range. In the form, the user selects up to three adjacent moods
// instead. Each mood has a BPM range of its own.

const MAX_MOODS = 3;

/** Returns the moods that have a BPM range. */
export const offerMoods = (moods: readonly Mood[]) => moods.filter(({ bpmRange }) => bpmRange.length > 0);

export const selectedMoodIndices = (moods: readonly Mood[], names: readonly string[]) =>
  names.map(name => moods.findIndex(mood => mood.name === name)).filter(at => at >= 0);

/** Whether a click on the mood would extend the selection. */
export function isMoodAdjacent(selected: readonly number[], at: number): boolean {
  return (
    !selected.includes(at) && selected.length < MAX_MOODS && selected.some(each => Math.abs(each - at) === 1)
  );
}

/** Returns the names that are selected after a click on the mood with the index `at`. */
export function toggleMood(moods: readonly Mood[], names: readonly string[], at: number): string[] {
  const selected = selectedMoodIndices(moods, names);
  const hasNeighbour = selected.some(each => Math.abs(each - at) === 1);
  let next = [at];
  if (hasNeighbour && selected.length < MAX_MOODS) {
    next = toggled(selected, at);
  }
  return next.toSorted((a, b) => a - b).flatMap(each => moods[each]?.name ?? []);
}

type Range = readonly [min: number, max: number];

/** Returns the names of all moods whose range is within that of the station. */
export const moodsFromStationRange = (moods: readonly Mood[], [min, max]: Range) =>
  moods.filter(({ bpmRange: [from = 0, to = 0] }) => from >= min && to <= max).map(({ name }) => name);

export function bpmRangeFromMoods(moods: readonly Mood[], names: readonly string[]): [number, number] {
  const ranges = names.map(name => moods.find(mood => mood.name === name)?.bpmRange ?? []);
  return [Math.min(...ranges.map(([min = 0]) => min)), Math.max(...ranges.map(([, max = 0]) => max))];
}

const isPair = (range: unknown): range is Range =>
  Array.isArray(range) && range.length === 2 && range.every(end => typeof end === 'number');

/** Returns up to three moods that overlap a suggested range, which may be invalid. */
export function moodsForBpmRange(moods: readonly Mood[], range: unknown): string[] {
  if (!isPair(range)) return [];
  const [min, max] = range;
  return moods
    .filter(({ bpmRange }) => isPair(bpmRange) && bpmRange[1] >= min && bpmRange[0] <= max)
    .slice(0, MAX_MOODS)
    .map(({ name }) => name);
}
