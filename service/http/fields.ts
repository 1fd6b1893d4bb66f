/*
 * Turns values of unknown type into typed ones or rejects them. A reader returns the fitting
 * value, or undefined as its only sign of failure, and functions such as `list` and `orNull` build
 * larger readers from smaller ones. `someOf` runs one reader per field and refuses with 400 what
 * doesn't fit; `allOf` builds on it and also refuses missing fields.
 */
import { refuse } from './refusal';

/** Returns the value if it has the right type, otherwise undefined. */
export type Read<T> = (value: unknown) => T | undefined;
type Shape = Record<string, Read<unknown>>;
type Values<S extends Shape> = { [K in keyof S]: Exclude<ReturnType<S[K]>, undefined> };

export type Body = Record<string, unknown>;

export const text: Read<string> = value => (typeof value === 'string' ? value : undefined);
/**
 * Pass patterns without the `g` or `y` flag: with one, `test` would remember its position and the
 * next call could fail.
 */
export const like =
  (pattern: RegExp): Read<string> =>
  value =>
    typeof value === 'string' && pattern.test(value) ? value : undefined;
export const filled = like(/\S/);
/**
 * Returns the trimmed address, so " a@b " becomes "a@b".
 */
export const email: Read<string> = value =>
  typeof value === 'string' && /^\S+@\S+$/.test(value.trim()) ? value.trim() : undefined;
export const number: Read<number> = value =>
  typeof value === 'number' && Number.isFinite(value) ? value : undefined;
/**
 * Both limits are included: `whole(1, 5)` takes 1 and 5, but neither 0 nor 2.5.
 */
export const whole =
  (lowest = 0, highest = Infinity): Read<number> =>
  value =>
    typeof value === 'number' && Number.isInteger(value) && value >= lowest && value <= highest
      ? value
      : undefined;
export const boolean: Read<boolean> = value => (typeof value === 'boolean' ? value : undefined);
export const record: Read<Body> = value => (isRecord(value) ? value : undefined);

/** An object whose values are all strings. */
export const texts: Read<Record<string, string>> = value =>
  isRecord(value) && Object.values(value).every(item => typeof item === 'string')
    ? (value as Record<string, string>)
    : undefined;

export const oneOf =
  <const T>(...choices: T[]): Read<T> =>
  value =>
    choices.find(choice => choice === value);

export const orNull =
  <T>(read: Read<T>): Read<T | null> =>
  value =>
    value === null ? null : read(value);

export const list =
  <T>(read: Read<T>, lowest = 0, highest = Infinity): Read<T[]> =>
  value => {
    if (!Array.isArray(value) || value.length < lowest || value.length > highest) return undefined;
    // One unfit item spoils the whole list: `list(text)` keeps 1 of 2 items of `["a", 3]`, so the
    // lengths differ.
    const items = value.map(read).filter(item => item !== undefined);
    return items.length === value.length ? items : undefined;
  };

export const isRecord = (value: unknown): value is Body =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Reads the given fields, and leaves out those that `body` lacks. Null counts as missing, unless a field allows it. */
export function someOf<S extends Shape>(body: Body, fields: S): Partial<Values<S>> {
  const found: Body = {};
  for (const [name, read] of Object.entries(fields)) {
    const value = read(body[name]);
    if (value !== undefined) found[name] = value;
    else if (body[name] !== undefined && body[name] !== null)
      refuse(400, `"${name}" has a value that doesn't fit.`);
  }
  return found as Partial<Values<S>>;
}

/**
 * Wrong values have already been refused by `someOf`. The check is for the key, so a null that
 * `orNull` let through counts as present.
 */
export function allOf<S extends Shape>(body: Body, fields: S): Values<S> {
  const found = someOf(body, fields);
  for (const name of Object.keys(fields)) if (!(name in found)) refuse(400, `"${name}" is missing.`);
  return found as Values<S>;
}
