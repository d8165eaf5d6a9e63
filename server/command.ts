import * as v from 'valibot';
import { Json } from './json';
import { Refusal } from './Refusal';

export interface Caller {
  uid: string;
  /** Books a row of `bytes` to the caller's address, less the row that it replaces. Refuses when that has had its share. */
  claimRoom(bytes: number, replacedBytes?: number): void;
}

export interface Command {
  /** In bytes. */
  largestBody: number;
  /** Carries the command out, and answers the fields of its result. */
  run(caller: Caller, body: string): Promise<object>;
}

/** Enough for a few ids, or for a list of ranks. */
export const SMALL_BODY = 1500;

/** A command that runs only on data of the right shape. */
export function command<Schema extends v.GenericSchema>(
  schema: Schema,
  run: (caller: Caller, data: v.InferOutput<Schema>) => Promise<object> | object,
  largestBody = SMALL_BODY,
): Command {
  const bodySchema = v.pipe(Json, schema);
  return {
    largestBody,
    async run(caller, body) {
      const { success, output, issues } = v.safeParse(bodySchema, body, { abortEarly: true });
      // The fault's own message would repeat what was sent.
      if (!success) throw new Refusal(`Malformed ${v.getDotPath(issues[0]) ?? 'request'}`, 400);
      return run(caller, output);
    },
  };
}
