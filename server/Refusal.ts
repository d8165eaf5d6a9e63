/** A request that is understood and not allowed. Its message goes back to the caller. */
export class Refusal extends Error {}
