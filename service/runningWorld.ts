import { makeDice, type Dice } from './random';
import type { Id, User } from './records';
import { Sessions, type TokenLifetimes } from './http/sessions';
import { makeId, type Account, type World } from './world';
import { makeWorld } from './worlds';

/** A world that runs: with its clock, its dice and who is signed in. */
export interface RunningWorld {
  world: World;
  now: () => number; // the world's time in milliseconds
  moveClock: (to: number) => void; // it runs on from there
  newId: () => Id;
  dice: Dice;
  sessions: Sessions;
  checkouts: Map<Id, { userId: Id; planId: string }>; // plans being paid for
  portals: Map<Id, Id>; // users who look at their invoices
  answers?: 'sparse'; // told as poorly as readers have to bear
}

interface LiveOptions extends TokenLifetimes {
  world?: 'demo' | 'empty' | 'large';
  seed?: number;
  now?: number;
  answers?: 'sparse';
}

// Seeded dates count back from here, so that two worlds made one after the other are equal.
const START_STEP_MS = 10 * 60_000;

// Seeded ids of the same second have smaller numbers.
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

/** A user with the half that the user's own record doesn't show. */
export interface Person {
  me: User;
  account: Account;
}

export function findPerson(world: World, id: Id | undefined): Person | undefined {
  const me = id === undefined ? undefined : world.users.get(id);
  const account = me && world.accounts.get(me.id);
  return me && account && { me, account };
}
