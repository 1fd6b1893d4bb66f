import type { OpenRequest } from './request';
import { isRecord, like, oneOf, text, type Body, type Read } from './fields';
import { refuse } from './refusal';
import { readQuery } from './requestLog';

/** Fields of a request. Names that end with "?" are optional. With "*", unknown fields are allowed. */
type Form = Record<string, Read<unknown>>;

/**
 * What a request may contain. If there are several forms, one of them must match. A PATCH may contain any part of its
 * form.
 */
export interface Expected {
  query?: Form | Form[];
  body?: Form | Form[];
  file?: string; // the field name of an uploaded file
  type?: string; // content type of the body; missing = JSON
}

type FindFaults = (value: Body) => string[];

function compare(form: Form, isPart = false): FindFaults {
  const { '*': others, ...named } = form;
  const fields = new Map(
    Object.entries(named).map(([key, read]) => [
      key.replace(/\?$/, ''),
      { read, isOptional: isPart || key.endsWith('?') },
    ]),
  );
  return value => {
    const faults: string[] = [];
    if (!others) for (const name in value) if (!fields.has(name)) faults.push(`"${name}" is unknown`);
    for (const [name, { read, isOptional }] of fields) {
      if (value[name] === undefined) {
        if (!isOptional) faults.push(`"${name}" is missing`);
      } else if (read(value[name]) === undefined) faults.push(`"${name}" has a value that doesn't fit`);
    }
    return faults;
  };
}

type Values<F extends Form> = {
  [K in keyof F as K extends '*' | `${string}?` ? never : K]: Exclude<ReturnType<F[K]>, undefined>;
} & { [K in keyof F as K extends `${infer Name}?` ? Name : never]?: Exclude<ReturnType<F[K]>, undefined> };

/** Reads an object that matches this form. */
export function exactly<F extends Form>(form: F): Read<Values<F>> {
  const findFaults = compare(form);
  return value => (isRecord(value) && findFaults(value).length === 0 ? (value as Values<F>) : undefined);
}

/** If no form matches, returns the faults of the closest one. */
function compareAll(forms: Form | Form[] = {}, isPart = false): FindFaults {
  const [first, ...others] = [forms].flat().map(form => compare(form, isPart));
  return value => {
    let closest = first?.(value) ?? [];
    for (const findFaults of others) {
      if (closest.length === 0) break;
      const faults = findFaults(value);
      if (faults.length < closest.length) closest = faults;
    }
    return closest;
  };
}

/** The page's own headers. They are optional, because the desktop host doesn't send them. */
const findInHeaders = compare({
  'x-app-platform?': like(/^[a-z]+$/),
  'x-app-version?': like(/^\d+\.\d+\.\d+$/),
  'x-platform?': oneOf('ios', 'android', 'macos', 'windows', 'linux', 'web', 'unknown'),
  '*': text,
});

/** Creates the check for a request. It refuses everything that isn't listed in requests.ts. */
export function makeStrict(key: string, { query, body, file, type = 'application/json' }: Expected) {
  const findInQuery = compareAll(query);
  const findInBody = compareAll(body, key.startsWith('PATCH'));
  return (request: OpenRequest) => {
    const faults = [
      ...findInQuery(readQuery(request.query)),
      ...findInBody(request.body),
      ...findInHeaders(request.headers),
    ];
    const files = [...request.files.keys()].join();
    if (files !== (file ?? '')) faults.push(`the upload "${files}" is not "${file ?? ''}"`);
    if (Object.keys(request.body).length && !request.headers['content-type']?.startsWith(type))
      faults.push(`the body is no ${type}`);
    if (faults.length) refuse(400, `${key} is not asked like this: ${faults.join(', ')}.`);
  };
}
