import type { OpenAsk } from './ask';
import { count } from './ask';
import { allOf, filled, isRecord, number, oneOf, someOf, type Body, type Read } from './fields';
import { refuse } from './refusal';
import type { RequestLog } from './requestLog';
import type { Rules } from './rules';
import { startLive, type Live } from '../live';
import { FILES, type World } from '../world';

export interface Controlled {
  live: Live;
  log: RequestLog;
  rules: Rules;
}

type ControlRoutes = Record<string, (service: Controlled, ask: OpenAsk) => unknown>;

const LIVES = { accessSeconds: number, refreshSeconds: number };
const readDate: Read<number> = value => {
  const milliseconds = typeof value === 'string' ? Date.parse(value) : NaN;
  return Number.isNaN(milliseconds) ? undefined : milliseconds;
};

async function reset(service: Controlled, { body }: OpenAsk) {
  const options = someOf(body, {
    world: oneOf('demo', 'empty', 'large'),
    seed: number,
    now: readDate,
    answers: oneOf('sparse'),
    ...LIVES,
  });
  service.live = startLive(options);
  await service.rules.clear();
  service.log.clear();
}

function openSession({ live }: Controlled, { body }: OpenAsk) {
  const { user } = allOf(body, { user: filled });
  const account = [...live.world.accounts.values()].find(({ seed }) => seed === user);
  const found = live.world.users.get(account?.id ?? user);
  if (!found) return refuse(404, `This world has no user "${user}".`);
  return live.sessions.open(found, someOf(body, LIVES));
}

/** Uploaded pictures are no records. */
const isCollection = (world: World, name: string): name is Exclude<keyof World, 'startsAt' | 'uploads'> =>
  Object.hasOwn(world, name) && name !== 'startsAt' && name !== 'uploads';

function readCollection({ live }: Controlled, name: string): unknown[] {
  if (!isCollection(live.world, name)) return refuse(404, `The world has no collection "${name}".`);
  return [...live.world[name].values()];
}

const hasId = (record: unknown, id: string): record is Body =>
  isRecord(record) && [record.id, record._id].includes(id);

export const controlRoutes: ControlRoutes = {
  'POST /control/reset': reset,
  'POST /control/clock': ({ live }, { body }) => live.moveClock(allOf(body, { now: readDate }).now),
  'POST /control/session': openSession,
  'GET /control/requests': ({ log }, { query }) => log.after(count(query, 'after', 0)),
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
    // Browsers keep a sound for minutes whatever they are told: one of another length needs another address.
    if (param('collection') === 'tracks' && 'duration' in body)
      record.file = `${FILES}/audio/${param('id')}.wav?duration=${String(body.duration)}`;
    return record;
  },
};
