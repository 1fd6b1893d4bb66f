import type { IncomingMessage } from 'node:http';
import https, { type RequestOptions } from 'node:https';
import { hostConfig } from '../config';
import { loggedUrl } from '../log';
import { isHttpsUrl } from './ids';

const REQUEST_TIMEOUT_MS = 30_000;

type OpenOptions = Pick<RequestOptions, 'method' | 'headers' | 'signal'> & {
  body?: string;
  timeoutMessage: string;
};

/** Resolves when the response headers arrive. Doesn't follow redirects. */
export function openRequest(url: string, { body, timeoutMessage, ...options }: OpenOptions) {
  return new Promise<IncomingMessage>((resolve, reject) => {
    // A new connection for each request: a server may close a reused one at any moment, and a track would be missing.
    const request = https.request(url, { ...options, agent: false, timeout: REQUEST_TIMEOUT_MS });
    let answer: IncomingMessage | undefined;
    request.on('response', response => {
      answer = response;
      const isPage = response.headers['content-type']?.startsWith('text/html');
      // Firewalls and proxies may respond with an HTML page, which would be saved as a track.
      if (response.statusCode === 200 && isPage) response.destroy(new Error('A page came in place of data'));
      else resolve(response);
    });
    request.on('timeout', () => (answer ?? request).destroy(new Error(timeoutMessage)));
    request.on('error', reject);
    request.end(body);
  });
}

const TEMPORARY_ERRORS = [401, 408, 429];

/** A retry would get the same response. */
export const isPermanentError = (status = 0) =>
  status >= 400 && status < 500 && !TEMPORARY_ERRORS.includes(status);

function isAllowedApiBase(value: string) {
  if (!isHttpsUrl(value)) return false;
  const { hostname } = new URL(value);
  const domain = hostConfig.SERVICE_DOMAIN;
  return hostname === domain || hostname.endsWith(`.${domain}`);
}

/** Returns the service's base URL. Empty if the page names another server, which must not get the access token. */
export function resolveApiBase({ apiBase }: { apiBase?: string }): string {
  const candidate = apiBase || hostConfig.OFFLINE_API_URL || hostConfig.API_URL;
  if (isAllowedApiBase(candidate)) return candidate.replace(/\/$/, '');
  if (candidate) debugLog('Rejected non-allowlisted apiBase');
  return '';
}

type ServiceRequest = { method?: string; authToken?: string; json?: unknown; signal?: AbortSignal };
type ServiceAnswer = { statusCode: number | undefined; body: string };

/** Resolves to null after a network error or timeout. Never rejects. */
export async function request(
  url: string,
  { method = 'GET', authToken, json, signal }: ServiceRequest = {},
): Promise<ServiceAnswer | null> {
  if (!isHttpsUrl(url)) return null;
  try {
    const response = await openRequest(url, {
      method,
      signal,
      headers: {
        ...(authToken && { Authorization: `Bearer ${authToken}` }),
        ...(json !== undefined && { 'Content-Type': 'application/json' }),
      },
      body: json === undefined ? undefined : JSON.stringify(json),
      timeoutMessage: 'Request timed out',
    });
    response.setEncoding('utf8');
    let body = '';
    for await (const text of response) body += text;
    return { statusCode: response.statusCode, body };
  } catch (error) {
    if (signal?.aborted) return null;
    const reason = error instanceof Error ? error.message : error;
    console.error(`Offline API request failed (${method} ${loggedUrl(url)}):`, reason);
    return null;
  }
}

export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

const isDebugging = ['1', 'true', 'yes'].includes(
  process.env.OFFLINE_MANAGER_DEBUG || process.env.DEBUG_OFFLINE_MANAGER || '',
);

export function debugLog(...values: unknown[]) {
  if (isDebugging) console.log('[offlineManager:debug]', ...values);
}
