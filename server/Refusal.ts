/** A request that is not carried out. Its message goes back to the caller. */
export class Refusal extends Error {
  /** With 200 the request was sound, and the rules say no. */
  constructor(
    reason: string,
    readonly status: 200 | 400 | 401 | 404 | 413 | 415 | 429 | 500 | 503 = 200,
  ) {
    super(reason);
  }
}

export function refuseUnless(isAllowed: unknown, reason: string, status?: Refusal['status']): asserts isAllowed {
  if (!isAllowed) throw new Refusal(reason, status);
}
