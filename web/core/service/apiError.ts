type ApiFailure = {
  method: string;
  path: string;
  /** Undefined after a network error or timeout. */
  status?: number;
  data?: unknown;
  headers?: Headers;
};

/**
 * A failed request. The console, the log file and the crash reporter print all enumerable fields. So the response's
 * body and headers are not enumerable, and those of the request aren't stored at all.
 */
export class ApiError extends Error {
  override readonly name = 'ApiError';
  readonly method: string;
  readonly path: string;
  readonly status?: number;
  /** The response's body. */
  declare readonly data: unknown;
  declare readonly headers: Headers;
  /** The service's error code. */
  declare readonly code: string | undefined;
  /** The service's explanation, if it gave one. `message` may be a default text, and is only meant for logs. */
  declare readonly reason: string | undefined;

  constructor({ method, path, status, data, headers = new Headers() }: ApiFailure) {
    const reason = readText(data, 'message');
    super(reason ?? readText(data, 'error') ?? plainMessage(status));
    this.method = method;
    this.path = path;
    this.status = status;
    const hidden = { data, headers, reason, code: readText(data, 'code') };
    for (const [key, value] of Object.entries(hidden)) Object.defineProperty(this, key, { value });
  }
}

function plainMessage(status: number | undefined): string {
  return status === undefined ? 'The service gave no answer' : `The service answered ${status}`;
}

function readText(data: unknown, key: string): string | undefined {
  if (typeof data !== 'object' || data === null) return undefined;
  const value: unknown = Reflect.get(data, key);
  return typeof value === 'string' && value !== '' ? value : undefined;
}

/** Also works with the `error` of a rejected operation. */
export const getErrorStatus = (error: unknown) => (error instanceof ApiError ? error.status : undefined);

/** The service's explanation. If there is none, the caller shows its own text. */
export const getErrorReason = (error: unknown) => (error instanceof ApiError ? error.reason : undefined);

/** The field `error` of the response, in which some endpoints explain the failure to the user. */
export const getErrorText = (error: unknown) =>
  error instanceof ApiError ? readText(error.data, 'error')?.trim() || undefined : undefined;
