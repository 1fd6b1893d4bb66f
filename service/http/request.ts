import type { IncomingHttpHeaders } from 'node:http';
import type { RunningWorld, Person } from '../runningWorld';
import type { Id } from '../records';
import type { Upload, World } from '../world';
import type { Body } from './fields';
import { refuse } from './refusal';

/** The parts of a request that the routes get. */
export interface OpenRequest {
  param: (name: string) => string; // a parameter in the path, such as "id" of "/zones/:id"
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  body: Body;
  files: Map<string, Upload>;
  live: RunningWorld;
  world: World;
  now: number; // the world's time in milliseconds
}

/** A request of a signed-in user. */
export type SignedInRequest = OpenRequest & Person;

/** Handlers return the response's body; undefined becomes `{}`. */
export type Routes = Record<string, (request: SignedInRequest) => unknown>;
export type OpenRoutes = Record<string, (request: OpenRequest) => unknown>;

export const findOr404 = <T>(records: Map<Id, T>, id: Id, kind: string): T =>
  records.get(id) ?? refuse(404, `There is no ${kind} "${id}".`);

/** Reads a number from the query. */
export const readNumber = (query: URLSearchParams, name: string, otherwise: number) =>
  Number(query.get(name) ?? otherwise);

/** Returns the part of a list that `page` (from 1) and `limit` select. Without `limit`, returns the whole list. */
export function pageOf<T>(query: URLSearchParams, items: T[], limitName = 'limit') {
  const limit = readNumber(query, limitName, Infinity);
  const page = Math.max(1, readNumber(query, 'page', 1));
  return limit === Infinity ? items : items.slice((page - 1) * limit, page * limit);
}

/** Reads a date from the query, in milliseconds. */
export function readTime(query: URLSearchParams, name: string, otherwise: number) {
  const value = query.get(name);
  return value === null ? otherwise : Date.parse(value);
}
