import { expect } from 'vitest';
import type { Id, TokenData } from '../records';
import type { RunningService } from '../main';
import type { SeedName } from '../world';

type Json = Record<string, unknown>;
// Tests may read any field of a response without a type check.
// oxlint-disable-next-line typescript/no-explicit-any
type Answer = any;

/** Sends requests to a running service, as the application does. */
export class Client {
  constructor(
    private readonly origin: string,
    readonly session?: TokenData,
  ) {}

  async ask(method: string, path: string, body?: Json | FormData | URLSearchParams) {
    const isPlain = body === undefined || body instanceof FormData || body instanceof URLSearchParams;
    const answer = await fetch(`${this.origin}/api${path}`, {
      method,
      headers: {
        ...(this.session && { Authorization: `Bearer ${this.session.token}` }),
        ...(!isPlain && { 'Content-Type': 'application/json' }),
      },
      body: isPlain ? body : JSON.stringify(body),
    });
    return { status: answer.status, body: (await answer.json()) as Answer };
  }

  private async succeed(method: string, path: string, body?: Json | FormData | URLSearchParams) {
    const answer = await this.ask(method, path, body);
    expect(answer, `${method} ${path}`).toMatchObject({ status: 200 });
    return answer.body;
  }

  get = (path: string) => this.succeed('GET', path);
  post = (path: string, body?: Json | FormData | URLSearchParams) => this.succeed('POST', path, body);
  put = (path: string, body: Json) => this.succeed('PUT', path, body);
  patch = (path: string, body: Json) => this.succeed('PATCH', path, body);
  delete = (path: string) => this.succeed('DELETE', path);
}

/** The service under test, with its control channel. */
export class TestedService {
  constructor(readonly running: RunningService) {}

  async control(method: string, path: string, body?: Json): Promise<Answer> {
    const answer = await fetch(`${this.running.origin}/control${path}`, {
      method,
      body: body && JSON.stringify(body),
    });
    const content = await answer.json();
    expect(answer.ok, JSON.stringify(content)).toBe(true);
    return content;
  }

  guest = () => new Client(this.running.origin);
  with = (session: TokenData) => new Client(this.running.origin, session);
  as = async (user: SeedName | Id) => this.with(await this.control('POST', '/session', { user }));
  records = (collection: string) => this.control('GET', `/state/${collection}`);
  change = (collection: string, id: string, fields: Json) =>
    this.control('PATCH', `/state/${collection}/${id}`, fields);
}

/**
 * Tests by request, such as "GET /locations". Each checks the response, what the service refuses and what it changes.
 */
export type Cases = Record<string, (service: TestedService) => Promise<void>>;

/** Expects a list with at least one entry, all of the same shape. */
export function expectEach(list: unknown, shape: object) {
  expect(Array.isArray(list) && list.length).toBeTruthy();
  for (const item of list as unknown[]) expect(item).toMatchObject(shape);
}

export function picture(field: string, type = 'image/png', size = 100) {
  const signature = type === 'image/png' ? [0x89, 0x50, 0x4e, 0x47] : [0x47, 0x49, 0x46, 0x38];
  const bytes = new Uint8Array(size);
  bytes.set(signature);
  const form = new FormData();
  form.append(field, new Blob([bytes], { type }), 'picture');
  return form;
}
