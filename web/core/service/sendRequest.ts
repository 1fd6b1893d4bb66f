import { AppConfig } from '../config';
import { ApiError } from './apiError';
import { trackRequest } from './network';
import { TIMEOUT_MS } from './timeouts';

type ParamValue = string | number | boolean | null | undefined;
export type Params = Record<string, ParamValue | readonly ParamValue[]>;

export type RequestDetails = {
  method: string;
  /** Below the service's base address. */
  path: string;
  params?: Params;
  body?: unknown;
  headers?: Record<string, string>;
  signal?: AbortSignal;
  /** The service has much to do for it. Uploads may take long anyway. */
  isLongWork?: boolean;
};

/**
 * One request to the service as it stands: gives the answer's record, or throws an `ApiError`. A success without one,
 * be it empty or a mere "OK", gives undefined.
 */
export async function sendRequest({
  method,
  path,
  params,
  body,
  headers,
  signal,
  isLongWork,
}: RequestDetails) {
  const isForm = body instanceof FormData || body instanceof URLSearchParams;
  const isJson = body !== undefined && !isForm;
  const isLong = isLongWork || body instanceof FormData;
  const timeout = createTimeoutSignal(isLong ? TIMEOUT_MS.longWork : TIMEOUT_MS.request, signal);
  let response: Response;
  let text: string;
  try {
    const request = fetch(AppConfig.API_URL + path + toQuery(params), {
      method,
      headers: {
        Accept: 'application/json',
        ...(isJson && { 'Content-Type': 'application/json' }),
        ...headers,
      },
      body: isJson ? JSON.stringify(body) : isForm ? body : undefined,
      credentials: 'omit',
      // A kept answer would outlive its session, and a request would wait for another to the same address.
      cache: 'no-store',
      signal: timeout.signal,
    });
    response = await trackRequest(request, signal);
    text = await response.text();
  } catch (error) {
    // A request that its caller gave up is no failure of the service.
    if (signal?.aborted) throw error;
    throw new ApiError({ method, path });
  } finally {
    timeout.clear();
  }
  // A web page comes from somebody on the way, such as a proxy or the guest network of a hotel. Whatever its status
  // says, the service has said nothing.
  if (text.trimStart().startsWith('<')) throw new ApiError({ method, path });
  const data = parseBody(text);
  if (response.ok) return data;
  throw new ApiError({ method, path, status: response.status, data, headers: response.headers });
}

/** A signal for a request that ends with its caller's, and with our patience. */
function createTimeoutSignal(ms: number, signal: AbortSignal | undefined) {
  const controller = new AbortController();
  const abort = () => controller.abort(signal?.reason);
  const timer = setTimeout(abort, ms);
  // A signal may live for as long as the page.
  signal?.addEventListener('abort', abort, { signal: controller.signal });
  if (signal?.aborted) abort();
  const clear = () => {
    clearTimeout(timer);
    controller.abort();
  };
  return { signal: controller.signal, clear };
}

function toQuery(params: Params = {}): string {
  const query = new URLSearchParams();
  for (const [name, value] of Object.entries(params)) {
    const values = Array.isArray(value) ? value : [value];
    const key = Array.isArray(value) ? `${name}[]` : name;
    for (const each of values) if (each !== undefined && each !== null) query.append(key, String(each));
  }
  return query.size > 0 ? `?${query}` : '';
}

function parseBody(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
