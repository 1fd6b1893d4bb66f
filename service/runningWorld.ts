import { makeDice, type Dice } from './random';
import type { Id, User } from './records';
import { Sessions, type TokenLifetimes } from './http/sessions';
import { makeId, type Account, type World } from './world';
import { makeWorld } from './worlds';

/** A world with its clock, its random numbers and its sessions. */
export interface RunningWorld {
  world: World;
  now: () => number; // the world's time in milliseconds
  moveClock: (to: number) => void; // sets the time from which the clock continues
  newId: () => Id;
  dice: Dice;
  sessions: Sessions;
  checkouts: Map<Id, { userId: Id; planId: string }>; // payments that have been started
  portals: Map<Id, Id>; // the user of each billing portal
  answers?: 'sparse'; // 'sparse' leaves out optional fields: see http/sparse.ts
}

interface LiveOptions extends TokenLifetimes {
  world?: 'demo' | 'empty' | 'large';
  seed?: number;
  now?: number;
  answers?: 'sparse';
}

// The start is rounded down to 10 minutes, so that two worlds created one after the other are equal.
const START_STEP_MS = 10 * 60_000;

// Larger than the numbers in seeded ids, so that new ids are unique.
const FIRST_NEW_NUMBER = 0x1000_0000;

export function startWorld({
  world: kind = 'demo',
  seed = 1,
  now,
  answers,
  ...lifetimes
}: LiveOptions = {}): RunningWorld {
  const begun = Date.now();
  const startsAt = now ?? begun - (begun % START_STEP_MS);
  const world = makeWorld({ world: kind, seed, now: startsAt });
  let number = FIRST_NEW_NUMBER;
  let ahead = (now ?? begun) - begun;
  const clock = () => Date.now() + ahead;
  return {
    world,
    now: clock,
    moveClock: to => {
      ahead = to - Date.now();
    },
    newId: () => makeId(clock(), number++),
    dice: makeDice(seed),
    sessions: new Sessions(lifetimes),
    checkouts: new Map(),
    portals: new Map(),
    answers,
  };
}

/** The two records of a user: the one that the API returns, and the rest. */
export interface Person {
  me: User;
  account: Account;
}

export function findPerson(world: World, id: Id | undefined): Person | undefined {
  const me = id === undefined ? undefined : world.users.get(id);
  const account = me && world.accounts.get(me.id);
  return me && account && { me, account };
}
