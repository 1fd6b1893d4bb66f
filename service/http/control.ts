import type { OpenRequest } from './request';
import { readNumber } from './request';
import { allOf, filled, isRecord, number, oneOf, someOf, type Body, type Read } from './fields';
import { refuse } from './refusal';
import type { RequestLog } from './requestLog';
import type { Rules } from './rules';
import { startWorld, type RunningWorld } from '../runningWorld';
import { FILES_ORIGIN, type World } from '../world';

export interface ServiceState {
  live: RunningWorld;
  log: RequestLog;
  rules: Rules;
}

type ControlRoutes = Record<string, (service: ServiceState, request: OpenRequest) => unknown>;

const TOKEN_LIFETIMES = { accessSeconds: number, refreshSeconds: number };
const readDate: Read<number> = value => {
  const milliseconds = typeof value === 'string' ? Date.parse(value) : NaN;
  return Number.isNaN(milliseconds) ? undefined : milliseconds;
};

async function reset(service: ServiceState, { body }: OpenRequest) {
  const options = someOf(body, {
    world: oneOf('demo', 'empty', 'large'),
    seed: number,
    now: readDate,
    answers: oneOf('sparse'),
    ...TOKEN_LIFETIMES,
  });
  service.live = startWorld(options);
  await service.rules.clear();
  service.log.clear();
}

function openSession({ live }: ServiceState, { body }: OpenRequest) {
  const { user } = allOf(body, { user: filled });
  const account = [...live.world.accounts.values()].find(({ seed }) => seed === user);
  const found = live.world.users.get(account?.id ?? user);
  if (!found) return refuse(404, `This world has no user "${user}".`);
  return live.sessions.open(found, someOf(body, TOKEN_LIFETIMES));
}

/** `startsAt` and `uploads` contain no records. */
const isCollection = (world: World, name: string): name is Exclude<keyof World, 'startsAt' | 'uploads'> =>
  Object.hasOwn(world, name) && name !== 'startsAt' && name !== 'uploads';

function readCollection({ live }: ServiceState, name: string): unknown[] {
  if (!isCollection(live.world, name)) return refuse(404, `The world has no collection "${name}".`);
  return [...live.world[name].values()];
}

const hasId = (record: unknown, id: string): record is Body =>
  isRecord(record) && [record.id, record._id].includes(id);

export const controlRoutes: ControlRoutes = {
  'POST /control/reset': reset,
  'POST /control/clock': ({ live }, { body }) => live.moveClock(allOf(body, { now: readDate }).now),
  'POST /control/session': openSession,
  'GET /control/requests': ({ log }, { query }) => log.after(readNumber(query, 'after', 0)),
  'POST /control/rules': ({ rules }, { body }) => rules.add(body),
  'DELETE /control/rules': ({ rules }) => rules.clear(),
  'POST /control/release': async ({ rules }, { body }) => ({
    released: await rules.release(allOf(body, { hold: filled }).hold),
  }),
  'GET /control/state/:collection': (service, { param }) => readCollection(service, param('collection')),
  'PATCH /control/state/:collection/:id': (service, { param, body }) => {
    const record = readCollection(service, param('collection')).find(record => hasId(record, param('id')));
    if (!isRecord(record)) return refuse(404, `"${param('collection')}" has no record "${param('id')}".`);
    Object.assign(record, body);
    // Browsers cache track files for minutes even with `no-store`, so a new duration needs a new URL.
    if (param('collection') === 'tracks' && 'duration' in body)
      record.file = `${FILES_ORIGIN}/audio/${param('id')}.wav?duration=${String(body.duration)}`;
    return record;
  },
};
