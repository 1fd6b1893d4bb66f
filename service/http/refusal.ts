/** Thrown to end a request with an error status. Clients read `message`, `error` or `code` of the body. */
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
