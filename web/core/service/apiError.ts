type ApiFailure = {
  method: string;
  path: string;
  /** Missing when the service gave no answer. */
  status?: number;
  data?: unknown;
  headers?: Headers;
};

/**
 * A refused or unanswered request. Consoles, the log file and the crash reporter print every
 * enumerable field, so the answer's body and headers are readable but not enumerable, and the
 * request's own are not kept at all.
 */
export class ApiError extends Error {
  override readonly name = 'ApiError';
  readonly method: string;
  readonly path: string;
  readonly status?: number;
  /** The answer's body. */
  declare readonly data: unknown;
  declare readonly headers: Headers;
  /** The service's own word for what went wrong. */
  declare readonly code: string | undefined;
  /** The service's own sentence, where it gave one. The message without it is ours and for logs only. */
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

/** Also of a failure that came back from a rejected operation. */
export const getErrorStatus = (error: unknown) => (error instanceof ApiError ? error.status : undefined);

/** What the service itself says about the failure; screens have a sentence of their own for all others. */
export const getErrorReason = (error: unknown) => (error instanceof ApiError ? error.reason : undefined);

/** The answer's `error` alone: in it some endpoints tell the user what was wrong. */
export const getErrorText = (error: unknown) =>
  error instanceof ApiError ? readText(error.data, 'error')?.trim() || undefined : undefined;
