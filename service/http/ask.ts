import type { IncomingHttpHeaders } from 'node:http';
import type { Live, Person } from '../live';
import type { Id } from '../records';
import type { Upload, World } from '../world';
import type { Body } from './fields';
import { refuse } from './refusal';

/** A request as the endpoints see it. */
export interface OpenAsk {
  param: (name: string) => string; // of the address: "/zones/:id"
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  body: Body;
  files: Map<string, Upload>;
  live: Live;
  world: World;
  now: number; // the world's time in milliseconds
}

/** The same from somebody who is signed in. */
export type Ask = OpenAsk & Person;

/** What a handler returns is the body of the answer; nothing becomes `{}`. */
export type Routes = Record<string, (ask: Ask) => unknown>;
export type OpenRoutes = Record<string, (ask: OpenAsk) => unknown>;

export const one = <T>(records: Map<Id, T>, id: Id, kind: string): T =>
  records.get(id) ?? refuse(404, `There is no ${kind} "${id}".`);

/** A number from the query. */
export const count = (query: URLSearchParams, name: string, otherwise: number) =>
  Number(query.get(name) ?? otherwise);

/** Part of a list by `page` (from 1) and `limit`; without `limit` the whole list. */
export function pageOf<T>(query: URLSearchParams, items: T[], limitName = 'limit') {
  const limit = count(query, limitName, Infinity);
  const page = Math.max(1, count(query, 'page', 1));
  return limit === Infinity ? items : items.slice((page - 1) * limit, page * limit);
}

/** A date of the query in milliseconds. */
export function time(query: URLSearchParams, name: string, otherwise: number) {
  const value = query.get(name);
  return value === null ? otherwise : Date.parse(value);
}
