import type { IncomingHttpHeaders } from 'node:http';

interface LoggedRequest {
  n: number; // counts from 1
  at: number; // real time in milliseconds
  method: string;
  path: string; // without "/api"
  query: Record<string, string | string[]>; // "genres[]" is a list
  headers: IncomingHttpHeaders;
  body?: unknown;
  status: number; // 0 = no response yet, or dropped
  user?: string; // the seed name, such as "location", or else the user's id
}

// The log is limited, because a page may poll for weeks.
const MAX_REQUESTS = 20_000;

export class RequestLog {
  private last = 0;
  private requests: LoggedRequest[] = [];

  add(request: Omit<LoggedRequest, 'n' | 'at' | 'status'>) {
    const entry: LoggedRequest = { n: ++this.last, at: Date.now(), status: 0, ...request };
    this.requests.push(entry);
    if (this.requests.length > MAX_REQUESTS * 1.1) this.requests = this.requests.slice(-MAX_REQUESTS);
    return entry;
  }

  after = (n: number) => ({ last: this.last, requests: this.requests.filter(request => request.n > n) });

  clear() {
    this.last = 0;
    this.requests = [];
  }
}

export function readQuery(query: URLSearchParams): LoggedRequest['query'] {
  const names = [...new Set(query.keys())];
  return Object.fromEntries(
    names.map(name => [name, name.endsWith('[]') ? query.getAll(name) : (query.get(name) ?? '')]),
  );
}
