/** Ends a request with a status and a body that callers read: `message`, `error` or `code`. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly body: object,
  ) {
    super(`Refused with ${status}`);
  }
}

export function refuse(status: number, message: string): never {
  throw new Refusal(status, { message });
}
