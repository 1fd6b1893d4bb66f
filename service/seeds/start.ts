import { BUSINESS_TYPES, GENRES, MOODS, PLANS, seasonsAt, SUB_BUSINESS_TYPES } from '../data/kinds';
import { makeDice, type Dice } from '../random';
import type { Id, Iso, Track } from '../records';
import { makeId, type World, type WorldOptions } from '../world';

/** The service's data (`world`) while they are being generated, and helpers to generate them. */
export interface Seeds {
  world: World;
  tracksByGenre: Map<string, Track[]>;
  dice: Dice;
  /** Returns ids and creation date for a new record. Each record is a little newer than the one before. */
  newRecord(): { _id: Id; id: Id; createdAt: Iso };
}

// Date of the first seeded record, so early that the records that users create always come after the seeded ones.
const FIRST_RECORD_AT = Date.UTC(2023, 1, 6, 8);
const STEP_MS = 45 * 60_000;

export function startSeeds({ seed, now }: WorldOptions): Seeds {
  const world: World = {
    startsAt: now,
    users: new Map(),
    accounts: new Map(),
    locations: new Map(),
    invitations: new Map(),
    zones: new Map(),
    devices: new Map(),
    tracks: new Map(),
    outsideTitles: new Map(),
    playlists: new Map(),
    stations: new Map(),
    schedules: new Map(),
    timeslots: new Map(),
    premadeStations: new Map(),
    premadePlaylists: new Map(),
    plays: [],
    events: [],
    imports: new Map(),
    offline: [],
    trackReports: [],
    alerts: new Map(),
    guides: new Map(),
    billing: new Map(),
    moods: structuredClone(MOODS),
    genres: structuredClone(GENRES),
    businessTypes: structuredClone(BUSINESS_TYPES),
    subBusinessTypes: structuredClone(SUB_BUSINESS_TYPES),
    seasons: seasonsAt(now),
    plans: structuredClone(PLANS),
    uploads: new Map(),
  };
  let made = 0;
  return {
    world,
    tracksByGenre: new Map(),
    dice: makeDice(seed),
    newRecord() {
      const at = FIRST_RECORD_AT + made * STEP_MS;
      const id = makeId(at, ++made);
      return { _id: id, id, createdAt: new Date(at).toISOString() };
    },
  };
}

/** An ISO date, `minutes` before the start of the world. */
export const minutesAgo = ({ world }: Seeds, minutes: number): Iso =>
  new Date(world.startsAt - minutes * 60_000).toISOString();
